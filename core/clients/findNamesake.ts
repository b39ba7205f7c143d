import { foldText } from '../lib/foldText.ts';
import type { Client } from '../records/client.ts';
import { loadClients } from '../services/clients.ts';

/**
 * Another client of that name, as the server has them now: invoices would go to either. None while it doesn't answer. `id` is
 * the client that is meant, which an unanswered try may have made.
 */
export async function findNamesake(name: string, id: Client['id'] | null): Promise<Client | undefined> {
  const answer = await loadClients({ force: true });
  if (!answer.success) return undefined;
  const sought = foldName(name);
  return answer.clients.find((client) => client.id !== id && foldName(client.name) === sought);
}

/** Two spaces look like one. */
const foldName = (name: string) => foldText(name.trim().replace(/\s+/g, ' '));
