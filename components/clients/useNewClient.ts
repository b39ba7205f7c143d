import { useContext, useRef, useState } from 'react';
import { createClientOnce } from '#core/clients/createClientOnce.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import type { Client } from '#core/records/client.ts';
import { upsert } from '#core/store/lists.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { confirmNamesake } from './confirmNamesake.ts';

/**
 * For a `ClientPicker` that makes a client of a typed name. It is chosen once the store has it, unless the person has
 * chosen another one meanwhile.
 */
export function useNewClient(chosenId: Client['id'], choose: (client: Client) => void) {
  const store = useContext(StoreContext)!;
  const [create] = useState(() => createClientOnce());
  const [isCreating, setIsCreating] = useState(false);
  /** The same name is tried for the same client. */
  const tried = useRef({ id: '', name: '' });

  const chosen = useSteadyCallback(() => chosenId);
  const underWay = useRef<Promise<Client | 'refused' | undefined>>(undefined);

  async function createNamed(name: string): Promise<Client | 'refused' | undefined> {
    const before = chosen();
    setIsCreating(true);
    if (tried.current.name !== name) tried.current = { id: makeUuid(), name };
    if (!(await confirmNamesake(name, tried.current.id))) {
      setIsCreating(false);
      return undefined;
    }
    const { outcome, answer } = await create(tried.current);
    if (outcome === 'done') tried.current = { id: '', name: '' };
    setIsCreating(false);
    const isWanted = chosen() === before;
    if (!answer.success) {
      toastFailure(answer, 'The client was not created.');
      return isWanted ? 'refused' : undefined;
    }
    store.setItemFn('clients', (clients) => upsert(clients, answer.clients));
    if (!isWanted) return undefined;
    choose(answer.clients);
    return answer.clients;
  }

  return {
    isCreating,
    createClient(name: string): void {
      underWay.current ??= createNamed(name).finally(() => (underWay.current = undefined));
    },
    /** The client that is being created, if it is still wanted: whoever saves its form has to wait for it, or to stop. */
    whenCreated: async () => underWay.current,
  };
}
