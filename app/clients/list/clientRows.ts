import { matchesSearch } from '#core/clients/matchesSearch.ts';
import { clientGroups, type ListedProject } from '#core/contracts/clientGroups.ts';
import { flattenContractGroups } from '#core/contracts/flattenContractGroups.ts';
import { ACTIVE_CLIENT_STATUSES, INACTIVE_CLIENT_STATUSES } from '#core/lib/clientStatuses.ts';
import type { Client } from '#core/records/client.ts';
import type { Contract } from '#core/records/contract.ts';

export interface ClientFilters {
  /** As typed. */
  readonly search: string;
  readonly includesInactive: boolean;
}

/** A contract of a client, or the client alone. */
export interface ClientRow {
  readonly id: string;
  readonly client: Client;
  /** None for a client without contracts in the month. */
  readonly contract: Contract | undefined;
  /** None for a contract of the client itself. */
  readonly project: ListedProject | null;
  /** Where the client's name stands. */
  readonly isFirst: boolean;
  /** Who gets the invoices, where that is another client. */
  readonly billsTo: string | undefined;
}

/** Whether the list shows a client. */
export function isListed(client: Client, { search, includesInactive }: ClientFilters): boolean {
  const { status } = client;
  const isShown = ACTIVE_CLIENT_STATUSES.has(status) || (includesInactive && INACTIVE_CLIENT_STATUSES.has(status));
  return isShown && matchesSearch(client, search);
}

/** Clients in their order, each with its own contracts and those of its projects. */
export function clientRows(
  clients: readonly Client[],
  contracts: readonly Contract[],
  filters: ClientFilters,
): readonly ClientRow[] {
  const groups = new Map(clientGroups(contracts).map((group) => [group.id, group]));
  const names = new Map(clients.map(({ id, name }) => [id, name]));
  return clients
    .filter((client) => isListed(client, filters))
    .flatMap((client): readonly ClientRow[] => {
      const group = groups.get(client.id);
      const billsTo = client.billable_client_id === client.id ? undefined : names.get(client.billable_client_id ?? '');
      if (!group) return [{ id: client.id, client, contract: undefined, project: null, isFirst: true, billsTo }];
      return flattenContractGroups([group]).map(({ id, contract, project, showClient }) => {
        return { id, client, contract, project, isFirst: showClient, billsTo };
      });
    });
}
