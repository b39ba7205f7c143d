import { listed } from '#core/lib/listed.ts';
import type { Invoice } from '#core/records/invoice.ts';
import { type BilledWork, foreignClients, type Payer } from './foreignClients.ts';
import { becomesSent, type InvoiceQuestion } from './useInvoiceGuard.ts';

/** What to ask before time, or a row without any, goes on an invoice; nothing where nobody could be surprised. */
export function timeQuestion(
  invoice: Invoice,
  work: readonly BilledWork[],
  clients: readonly Payer[],
): InvoiceQuestion | undefined {
  const { invoice_id, client, status, total_locked, is_locked } = invoice;
  if (is_locked || status === 'voided') return undefined; // the server takes nothing for it, and says so
  const others = foreignClients(work, invoice, clients);
  const isForeign = others.length > 0;
  if (!isForeign && !total_locked && status !== 'paid') return undefined;
  return {
    title: `Add to ${isForeign ? `an invoice of ${client?.name ?? 'another client'}` : `invoice #${invoice_id}`}?`,
    message: [
      ...(isForeign ? [`This is time for ${listed(others)}.`] : []),
      ...(status === 'paid' ? [`The invoice ${becomesSent(invoice)}.`] : []),
    ].join(' '),
    confirmLabel: 'Add',
    danger: isForeign,
  };
}
