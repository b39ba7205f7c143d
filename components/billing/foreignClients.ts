import { sameId } from '#core/lib/sameId.ts';
import type { Client } from '#core/records/client.ts';
import type { Invoice } from '#core/records/invoice.ts';

export type Payer = Pick<Client, 'id' | 'name' | 'billable_client_id'>;

/** Time or a contract, as far as it tells for whom it is. */
export interface BilledWork {
  readonly client_id: string | null;
  readonly client_name?: string | null;
}

/** The names of the clients whose time is chosen although another client gets the invoice, and pays for itself. */
export function foreignClients(
  work: readonly BilledWork[],
  { to_client_id }: Pick<Invoice, 'to_client_id'>,
  clients: readonly Payer[],
): readonly string[] {
  const find = (id: string) => clients.find((client) => sameId(client.id, id));
  const payerOf = (id: string) => find(id)?.billable_client_id || id;
  const names = new Map<string, string>();
  for (const { client_id: id, client_name } of work) {
    if (!id || sameId(id, to_client_id) || sameId(payerOf(id), payerOf(to_client_id))) continue;
    names.set(id, client_name ?? find(id)?.name ?? 'another client');
  }
  return [...names.values()];
}
