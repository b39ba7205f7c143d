import { useCallback, useEffect, useState } from 'react';
import { useLocation } from 'react-router';
import type { ClientTab } from '#components/clientEditor/EditClientModal.tsx';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';
import type { Client } from '#core/records/client.ts';

const TABS: readonly string[] = ['snapshot', 'details', 'projects', 'contracts'] satisfies ClientTab[];

interface Opened {
  readonly id: Client['id'];
  readonly tab?: ClientTab | undefined;
}

/**
 * The client whose editor is open. Other pages lead there by the address, "/clients?client_id=…&tab=contracts", which is
 * read once the clients are there. A link to one that isn't there gives its place as `lostPlace`.
 */
export function useOpenedClient(clients: readonly Client[] | undefined) {
  const { search } = useLocation();
  const [opened, setOpened] = useState<Opened>();
  const [lostPlace, setLostPlace] = useState<string>();
  const [followed, setFollowed] = useState<string>();

  const query = new URLSearchParams(search);
  const asked = query.get('client_id') ?? undefined;
  const link = clients && asked && search;
  if (clients && link !== followed) {
    setFollowed(link);
    const id = clients.find((client) => String(client.id) === asked)?.id;
    const tab = TABS.find((name) => name === query.get('tab')) as ClientTab | undefined;
    if (id !== undefined) setOpened({ id, tab });
    else if (link) setLostPlace(`/clients${link}`);
  }
  useEffect(() => {
    if (!link) return;
    replaceQuery((next) => {
      next.delete('client_id');
      next.delete('tab');
    });
  }, [link]);

  return {
    client: opened && clients?.find(({ id }) => id === opened.id),
    tab: opened?.tab,
    open: useCallback(({ id }: Pick<Client, 'id'>) => setOpened({ id }), []),
    close: useCallback(() => setOpened(undefined), []),
    lostPlace,
    forgetLost: useCallback(() => setLostPlace(undefined), []),
  };
}
