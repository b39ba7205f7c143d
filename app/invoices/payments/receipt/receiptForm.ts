import { findMoneyError, NO_AMOUNT, readAmount } from '#core/lib/money.ts';
import { dayIn } from '#core/lib/time.ts';
import type { Client } from '#core/records/client.ts';
import type { ClientPayment, PaymentMethod } from '#core/records/invoice.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';
import type { ReceiptSums } from './receiptMoney.ts';

/** Money received from a client, as it is typed. */
export interface ReceiptForm {
  /** Empty while nobody has chosen one. */
  readonly client_id: Client['id'];
  readonly type: PaymentMethod;
  /** The whole sum, though its field shows what is free of it: it stays the same whatever becomes of the parts. */
  readonly amount: string;
  readonly check_no: string;
  readonly fee: string;
  /** "YYYY-MM-DD". */
  readonly payment_date: string;
  readonly payment_note: string;
}

export const RECEIPT_PARTS: readonly FormPart<ReceiptForm>[] = [
  { label: 'Client', fields: ['client_id'], words: () => '' },
  { label: 'Payment Type', fields: ['type'] },
  { label: 'Received', fields: ['amount'] },
  { label: 'Number', fields: ['check_no'] },
  { label: 'Fee', fields: ['fee'] },
  { label: 'Date', fields: ['payment_date'] },
  { label: 'Payment Note', fields: ['payment_note'] },
];
export const RECEIPT_MONEY = { amount: 'clientRate', fee: 'clientRate' } as const;

export const toReceiptForm = (payment?: ClientPayment): ReceiptForm => ({
  client_id: payment?.client?.id ?? '',
  type: payment?.type ?? 'check',
  amount: payment ? Number(payment.amount ?? 0).toFixed(2) : '',
  check_no: payment?.check_no ?? '',
  fee: payment?.fee ? String(payment.fee) : '',
  payment_date: payment ? (payment.payment_date?.slice(0, 10) ?? '') : dayIn(0),
  payment_note: payment?.payment_note && payment.payment_note !== '0' ? payment.payment_note : '',
});

/** What is wrong with what is free. A payment of which too much was applied long ago can still be corrected. */
export function findFreeError({ received, free }: ReceiptSums, leastFree: number): string | undefined {
  if (free >= Math.min(0, leastFree)) return undefined;
  return received >= 0 ? 'More is applied than was received.' : NO_AMOUNT;
}

/** What is wrong with an amount that an invoice is to get of what is free. */
export function findPartError(typed: string, free: number): string | undefined {
  const amount = readAmount(typed);
  const wrong = amount === undefined ? NO_AMOUNT : findMoneyError(typed);
  if (wrong) return wrong;
  if (amount === 0) return 'Enter an amount above 0.';
  return amount! > free ? 'This is more than is still free.' : undefined;
}
