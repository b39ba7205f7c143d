import { useContext, useMemo } from 'react';
import { clientEdits } from '#core/clients/clientEdits.ts';
import { byName } from '#core/lib/byName.ts';
import type { Client } from '#core/records/client.ts';
import { withoutStandIns } from '#core/records/record.ts';
import { loadAllClients } from '#core/services/clients.ts';
import { takeLoaded } from '#core/store/takeLoaded.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/**
 * The company's clients with all that owners keep about them. Other pages load them without their people and the senders
 * that are watched, so what the store has is laid over what was loaded here. None until that has come.
 */
export function useAllClients() {
  const store = useContext(StoreContext)!;
  const live = useSelect('clients', (clients) => clients);
  const { data, failure, reload } = useRequest('all clients', async (signal) => {
    const before = store.now().clients;
    const withLater = clientEdits.beginLoad();
    const answer = await loadAllClients(signal);
    if (!answer.success || signal.aborted) return answer;
    const loaded = answer.clients.map((client) => withLater(client.id, client)).toSorted(byName);
    store.setItemFn('clients', (now) => takeLoaded(loaded, now, before));
    return { ...answer, clients: loaded };
  });
  useRefetchOnReturn(() => void reload());
  const clients = useMemo(() => {
    if (!data) return undefined;
    const whole = new Map(data.clients.map((client) => [client.id, client]));
    const complete = (client: Client): Client => {
      const known = whole.get(client.id); // not of one that was made since
      return known ? { ...known, ...withoutStandIns(client) } : client;
    };
    return live.map(complete).toSorted(byName);
  }, [data, live]);
  return { clients, failure, reload };
}
