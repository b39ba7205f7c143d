import { generateUniqueHexId } from '#core/lib/equality.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { InvoicePayment } from '#core/records/invoice.ts';

type Transaction = Pick<InvoicePayment, 'type' | 'client' | 'invoice_id' | 'check_no'>;

/** The same for payments of one invoice that came in by the same transaction. */
export const transactionKey = ({ type, client, invoice_id, check_no }: Transaction): string =>
  generateUniqueHexId([type ?? 'check', client ?? {}, invoice_id, check_no || null]);

/** What an invoice already got by such a transaction, as far as this page knows. */
export const paidBefore = (known: readonly InvoicePayment[], transaction: Transaction): number =>
  addAmounts(known.filter((one) => transactionKey(one) === transactionKey(transaction)).map(({ amount }) => amount));
