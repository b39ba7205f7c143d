import type { ContractOwner } from '#components/contracts/contractOwner.ts';
import { clientGroups, type ListedClient, NO_ID } from '#core/contracts/clientGroups.ts';
import { byName } from '#core/lib/byName.ts';
import { ACTIVE_CLIENT_STATUSES } from '#core/lib/clientStatuses.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Client } from '#core/records/client.ts';
import type { Contract } from '#core/records/contract.ts';

export type OfferedClient = Pick<ListedClient, 'id' | 'name'>;

/** Who is offered a new contract: those who have one in the list, else all active clients. */
export function offeredClients(contracts: readonly Contract[], clients: readonly Client[]): readonly OfferedClient[] {
  if (contracts.length > 0) return clientGroups(contracts).filter(({ id }) => id !== NO_ID);
  return clients.filter(({ status }) => ACTIVE_CLIENT_STATUSES.has(status)).toSorted(byName);
}

/** With the client whose new contract is being written, though the list has changed since. */
export function withWritten(
  offered: readonly OfferedClient[],
  { clientId }: ContractOwner,
  clients: readonly Client[],
): readonly OfferedClient[] {
  const written = clients.find(({ id }) => sameId(id, clientId));
  return written && !offered.some(({ id }) => sameId(id, clientId)) ? [...offered, written] : offered;
}
