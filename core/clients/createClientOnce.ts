import { changedSince } from '../api/changedSince.ts';
import { createOnce, type Unanswered } from '../api/createOnce.ts';
import { createClient, loadClients, type NewClient, updateClient } from '../services/clients.ts';

/**
 * Gives what creates one client, however often somebody has to try: it keeps its id, by which an unanswered try is found.
 * What was changed in the form since that try follows.
 */
export const createClientOnce = (unanswered?: Unanswered<NewClient>) =>
  createOnce(
    (client: NewClient) => createClient(client),
    async (sent, wanted) => {
      if (wanted.id !== sent.id) return undefined; // another client is meant
      const answer = await loadClients({ force: true });
      if (!answer.success) return answer;
      const client = answer.clients.find(({ id }) => id === sent.id);
      if (!client) return undefined;
      const changes = changedSince(sent, wanted);
      return Object.keys(changes).length > 0 ? updateClient(client.id, changes) : { success: true, clients: client };
    },
    unanswered,
  );
