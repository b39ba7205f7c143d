/*
 * Makes the demo's client payments and the parts of them that were applied to invoices. Each part
 * copies its type, check number, day and author from the client payment it belongs to, so those
 * are built first. The invoices meant are those of demoInvoices.ts, found by number.
 */
import type { Days } from '../../daysFrom.ts';
import { AGENCY, clientId, who } from '../../demoIds.ts';
import { invoiceNumber } from './demoInvoices.ts';
import type { ClientPaymentRow, InvoicePaymentRow, PaymentRecords } from './paymentRecords.ts';

export function demoPayments(days: Days): PaymentRecords {
  const lastYear = Number(days.day(0).slice(0, 4)) - 1;
  // The defaults describe a check. What is passed in "more" comes last, so it can turn the payment
  // into another type.
  const from = (id: number, client: number | null, amount: number, date: string, more: Partial<ClientPaymentRow>) => ({
    id,
    company_id: AGENCY,
    client_id: client === null ? null : clientId(client),
    amount,
    type: 'check' as const,
    check_no: null,
    fee: null,
    payment_date: date,
    payment_note: null,
    company_user_id: who.mara,
    created_at: `${date} 15:40:00`,
    ...more,
  });
  const clientPayments: ClientPaymentRow[] = [
    // Applied whole, to two invoices.
    from(1, 1, 1838.5, days.inMonth(-1, 20), { check_no: '10482' }),
    // In part.
    from(2, 2, 800, days.inMonth(-1, 24), { type: 'ach', check_no: 'ACH-55120' }),
    // More was applied than came in.
    from(3, 4, 900, `${lastYear}-12-18`, { check_no: '2207' }),
    // Nobody knows yet who sent it.
    from(4, null, 250, days.day(-4), { type: 'zelle', payment_note: 'No name and no invoice number' }),
  ];

  const applied = (id: number, client_payment_id: number, number: string, amount: number): InvoicePaymentRow => {
    // The id has to be in the list above: for an unknown one there is no row to read from, and
    // this throws.
    const { type, check_no, payment_date, company_user_id, created_at } = clientPayments.find(
      (row) => row.id === client_payment_id,
    )!;
    return {
      id,
      invoice_id: invoiceNumber(number),
      amount,
      type,
      check_no,
      check_date: payment_date,
      fee: null,
      note: null,
      company_user_id,
      created_at,
      client_payment_id,
    };
  };

  // Payment 1 is used up by 1548.50 + 290. Payment 2 keeps 200 of its 800, payment 3 is exceeded
  // by 60 (960 of 900), and payment 4 is applied to nothing.
  const invoicePayments = [
    applied(1, 1, '1004', 1548.5),
    applied(2, 1, '1006', 290),
    applied(3, 2, '1003', 600),
    applied(4, 3, '1011', 960),
  ];

  // The length is the last id only while the ids count up from 1 without a gap.
  return {
    clientPayments,
    invoicePayments,
    lastPayments: [
      { kind: 'clientPayments', last_id: clientPayments.length },
      { kind: 'invoicePayments', last_id: invoicePayments.length },
    ],
  };
}
