import { type Id, sameId } from '#core/lib/sameId.ts';
import type { Client } from '#core/records/client.ts';
import { useSelect } from '#core/store/useAppContext.ts';

/** One of the clients that the person can see, by its id. */
export const useClient = (clientId: Id | null | undefined): Client | undefined =>
  useSelect('clients', (clients) => clients.find(({ id }) => sameId(id, clientId)));
