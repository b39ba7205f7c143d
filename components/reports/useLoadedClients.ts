import { useEffect } from 'react';
import { byName } from '#core/lib/byName.ts';
import { loadClients } from '#core/services/clients.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/** Has the clients that a report names in the store, by name. */
export function useLoadedClients(): void {
  const { setItem } = useAppContext();
  const { data } = useRequest('clients', () => loadClients());
  useEffect(() => {
    if (data) setItem('clients', data.clients.toSorted(byName));
  }, [data, setItem]);
}
