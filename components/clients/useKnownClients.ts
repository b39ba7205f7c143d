import { useEffect } from 'react';
import { loadClients } from '#core/services/clients.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

const { compare } = new Intl.Collator();

/** The company's clients. They are asked for when the page came without any. */
export function useKnownClients() {
  const { state, setItem } = useAppContext();
  const { clients } = state;
  const { data, isLoading, failure, reload } = useRequest(clients.length === 0 ? 'clients' : undefined, () =>
    loadClients(),
  );
  useEffect(() => {
    if (data)
      setItem(
        'clients',
        data.clients.toSorted((one, other) => compare(one.name, other.name)),
      );
  }, [data, setItem]);
  return { clients, isLoading: clients.length === 0 && isLoading, failure, reload };
}
