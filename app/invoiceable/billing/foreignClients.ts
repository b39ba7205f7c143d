import { sameId } from '#core/lib/sameId.ts';
import type { Client } from '#core/records/client.ts';
import type { Invoice } from '#core/records/invoice.ts';
import type { ChosenTime } from './billedTime.ts';

type Payer = Pick<Client, 'id' | 'name' | 'billable_client_id'>;

/** The names of the clients whose time is chosen although another client gets the invoice, and pays for itself. */
export function foreignClients(
  { timers, groups }: ChosenTime,
  { to_client_id }: Pick<Invoice, 'to_client_id'>,
  clients: readonly Payer[],
): readonly string[] {
  const payerOf = (id: string) => clients.find((client) => sameId(client.id, id))?.billable_client_id || id;
  const names = new Map<string, string>();
  for (const { client_id: id, client_name } of [...timers, ...groups]) {
    if (!id || sameId(id, to_client_id) || sameId(payerOf(id), payerOf(to_client_id))) continue;
    names.set(id, client_name ?? 'another client');
  }
  return [...names.values()];
}
