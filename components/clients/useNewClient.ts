import { useContext, useState } from 'react';
import { createOnce } from '#core/api/createOnce.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import type { Client } from '#core/records/client.ts';
import { createClient, loadClients, type NewClient } from '#core/services/clients.ts';
import { upsert } from '#core/store/lists.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

/** Creates a client once, though the answer to a try may be lost. */
const createClientOnce = () =>
  createOnce(
    (client: NewClient) => createClient(client),
    async (sent, wanted) => {
      if (wanted.name !== sent.name) return undefined;
      const answer = await loadClients({ force: true });
      if (!answer.success) return answer;
      const client = answer.clients.find(({ id }) => id === sent.id);
      return client && { success: true, clients: client };
    },
  );

/** For a `ClientPicker` that makes a client of a typed name. `onCreated` gets it once the store has it. */
export function useNewClient(onCreated: (client: Client) => void) {
  const store = useContext(StoreContext)!;
  const [create] = useState(createClientOnce);
  const [isCreating, setIsCreating] = useState(false);

  async function createNamed(name: string): Promise<void> {
    if (isCreating) return;
    setIsCreating(true);
    const { answer } = await create({ id: makeUuid(), name });
    setIsCreating(false);
    if (!answer.success) return toastFailure(answer, 'The client was not created.');
    store.setItemFn('clients', (clients) => upsert(clients, answer.clients));
    onCreated(answer.clients);
  }
  return { createClient: createNamed, isCreating };
}
