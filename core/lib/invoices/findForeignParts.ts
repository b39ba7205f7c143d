import type { ClientPayment, InvoicePayment } from '../../records/invoice.ts';
import { listed } from '../listed.ts';

/** Why a payment can't become this client's: parts of it are on invoices that the client neither gets nor pays for. */
export function findForeignParts(
  parts: readonly Pick<InvoicePayment, 'invoice_id' | 'client'>[],
  { id, name }: Pick<NonNullable<ClientPayment['client']>, 'id' | 'name'>,
): string | undefined {
  const foreign = parts.filter(({ client }) => client && client.id !== id && client.billable_client_id !== id);
  if (foreign.length === 0) return undefined;
  const numbers = [...new Set(foreign.map(({ invoice_id }) => invoice_id))];
  return numbers.length === 1
    ? `A part of this payment is on invoice ${numbers[0]!}, which ${name} neither gets nor pays for. Delete that part first.`
    : `Parts of this payment are on invoices ${listed(numbers)}, which ${name} neither gets nor pays for. Delete these parts first.`;
}
