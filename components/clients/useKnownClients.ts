/*
 * Hands out the store's clients; while there are none it loads them, sorts them by name and puts
 * them into the store, from where they reach the caller.
 */
import { useEffect } from 'react';
import { byName } from '#core/lib/byName.ts';
import { loadClients } from '#core/services/clients.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/** The company's clients. They are asked for when the page came without any. */
export function useKnownClients() {
  const { state, setItem } = useAppContext();
  const { clients } = state;
  const { data, isLoading, failure, reload } = useRequest(clients.length === 0 ? 'clients' : undefined, () =>
    loadClients(),
  );
  useEffect(() => {
    if (data) setItem('clients', data.clients.toSorted(byName));
  }, [data, setItem]);
  // With clients in the store, a request under way doesn't count as loading.
  return { clients, isLoading: clients.length === 0 && isLoading, failure, reload };
}
