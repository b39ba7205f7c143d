import { groupBy } from '#core/lib/groupBy.ts';
import type { Client } from '#core/records/client.ts';
import type { BilledClient } from './sortClients.ts';

interface PayerGroup {
  readonly id: Client['id'];
  /** Of the client that pays. */
  readonly name: string;
  readonly payer: BilledClient | undefined;
  /** Whose invoices it pays, in their order. */
  readonly paidFor: readonly BilledClient[];
}

interface GroupedClients {
  /** By name. */
  readonly groups: readonly PayerGroup[];
  /** All others, in their order. */
  readonly others: readonly BilledClient[];
}

/** Parts the clients that pay for others, together with those, from the ones that pay for themselves alone. */
export function groupByPayer(clients: readonly BilledClient[]): GroupedClients {
  const paidFor = groupBy(
    clients.filter(({ client }) => client.billable_client_id),
    ({ client }) => client.billable_client_id!,
  );
  const byId = new Map(clients.map((one) => [one.client.id, one]));
  const groups = Array.from(paidFor, ([id, members]): PayerGroup => {
    const payer = byId.get(id);
    return {
      id,
      name: payer?.client.name || `Client #${id}`,
      payer: payer?.client.billable_client_id ? undefined : payer, // it stands below the one that pays for it
      paidFor: members,
    };
  });
  return {
    groups: groups.sort((a, b) => a.name.localeCompare(b.name)),
    others: clients.filter(({ client }) => !client.billable_client_id && !paidFor.has(client.id)),
  };
}
