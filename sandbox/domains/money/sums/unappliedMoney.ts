import { groupBy } from '#core/lib/groupBy.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { Call } from '../../../call.ts';
import { companyInvoices } from '../../invoices/invoiceRecord.ts';

/**
 * Gives what a client has paid without owing less for it: what came in, also from those who bill through it, less what
 * invoices got of it. A voided invoice doesn't count, since nobody has to pay it: that money is there for the next one.
 */
export function unappliedMoney(call: Pick<Call, 'records' | 'me'>): (clientId: string) => number {
  const { records, me } = call;
  const counting = new Set(companyInvoices(call).flatMap((row) => (row.status === 'voided' ? [] : row.invoice_id)));
  const applied = records.invoicePayments.filter((part) => counting.has(part.invoice_id));
  const partsOf = groupBy(applied, (part) => part.client_payment_id);
  const received = groupBy(
    records.clientPayments.filter((row) => row.company_id === me.company_id),
    (row) => row.client_id,
  );
  const payersFor = (clientId: string) =>
    records.clients.filter((row) => row.id === clientId || row.billable_client_id === clientId);
  return (clientId) =>
    addAmounts(
      payersFor(clientId)
        .flatMap((row) => received.get(row.id) ?? [])
        .flatMap(({ id, amount }) => [amount, ...(partsOf.get(id) ?? []).map((part) => -part.amount)]),
    );
}
