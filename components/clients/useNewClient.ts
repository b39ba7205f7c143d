import { useContext, useRef, useState } from 'react';
import { createClientOnce } from '#core/clients/createClientOnce.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import type { Client } from '#core/records/client.ts';
import { upsert } from '#core/store/lists.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

/** For a `ClientPicker` that makes a client of a typed name. `onCreated` gets it once the store has it. */
export function useNewClient(onCreated: (client: Client) => void) {
  const store = useContext(StoreContext)!;
  const [create] = useState(() => createClientOnce());
  const [isCreating, setIsCreating] = useState(false);
  /** The same name is tried for the same client. */
  const tried = useRef({ id: '', name: '' });

  async function createNamed(name: string): Promise<void> {
    if (isCreating) return;
    setIsCreating(true);
    if (tried.current.name !== name) tried.current = { id: makeUuid(), name };
    const { outcome, answer } = await create(tried.current);
    if (outcome === 'done') tried.current = { id: '', name: '' };
    setIsCreating(false);
    if (!answer.success) return toastFailure(answer, 'The client was not created.');
    store.setItemFn('clients', (clients) => upsert(clients, answer.clients));
    onCreated(answer.clients);
  }
  return { createClient: createNamed, isCreating };
}
