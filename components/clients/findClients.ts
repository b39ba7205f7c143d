import { ACTIVE_CLIENT_STATUSES } from '#core/lib/clientStatuses.ts';
import { foldText } from '#core/lib/foldText.ts';
import type { Client } from '#core/records/client.ts';

/** The clients with `search` in their name; blanks around it don't count, or a client would be offered a second time. */
export function findClients<C extends Pick<Client, 'name' | 'status'>>(
  clients: readonly C[],
  search: string,
  onlyCurrent: boolean,
): readonly C[] {
  const sought = foldText(search.trim());
  return clients.filter(
    ({ name, status }) =>
      name && foldText(name).includes(sought) && (!onlyCurrent || ACTIVE_CLIENT_STATUSES.has(status)),
  );
}

/** The name of the client to offer for a search: none when a listed one has it already. */
export function newClientName(search: string, listed: readonly Pick<Client, 'name'>[]): string {
  const typed = search.trim();
  const sought = typed.toLowerCase();
  return typed && listed.some(({ name }) => name.toLowerCase() === sought) ? '' : typed;
}
