import { addAmounts } from '#core/lib/money.ts';
import type { ClientPayment } from '#core/records/invoice.ts';
import { invoiceNumber } from './invoice.ts';
import { ME } from './person.ts';

/** A check for $1,000, with the `parts` of it that invoice 1004 got. */
export function sampleClientPayment(fields: Partial<ClientPayment> = {}, ...parts: readonly number[]): ClientPayment {
  const payment = { type: 'check', check_no: '10482', fee: null, company_user_id: ME } as const;
  const created_at = '2026-03-10 12:00:00';
  const invoice_id = invoiceNumber('1004');
  return {
    ...payment,
    id: 1,
    client: { id: 'c1', name: 'Kestrel Outdoors', color: null, client_company_id: null },
    amount: '1000.00',
    payment_date: '2026-03-09',
    payment_note: null,
    invoice_payments: parts.map((amount, at) => ({
      ...payment,
      id: at + 1,
      invoice_id,
      amount,
      client: null,
      check_date: '2026-03-09',
      note: null,
      created_at,
      client_payment_id: fields.id ?? 1,
      invoice: { invoice_id },
    })),
    invoice_payments_sum_amount: addAmounts(parts),
    created_at,
    ...fields,
  };
}
