import { addAmounts, readAmount, roundToCents } from '#core/lib/money.ts';
import type { InvoicePayment } from '#core/records/invoice.ts';

/** What an invoice got of a client's payment. */
export type Part = Pick<InvoicePayment, 'id' | 'amount'>;

/** A part that is being corrected, with its amount as it is typed. */
export interface EditedPart {
  readonly id: InvoicePayment['id'];
  readonly typed: string;
}

/** The amount of a part as its field begins. */
export const amountText = (part: Part | undefined): string => (part?.amount ?? 0).toFixed(2);

/** In dollars; NaN where the payment's amount can't be read. Received is always applied plus free. */
export interface ReceiptSums {
  readonly received: number;
  readonly applied: number;
  readonly free: number;
}

/** How we write a whole sum ourselves. All else stands there as it was typed. */
const WRITTEN = /^-?\d+\.\d\d$/;

/** What a payment comes to, given its whole sum as the form holds it. */
export function sumReceipt(whole: string, parts: readonly Part[], edited?: EditedPart): ReceiptSums {
  const received = whole === '' ? 0 : WRITTEN.test(whole) ? Number(whole) : NaN;
  const applied = addAmounts(parts.map((part) => (part.id === edited?.id ? typedAmount(edited, part) : part.amount)));
  return { received, applied, free: roundToCents(received - applied) };
}

/** While it can't be read, the part is what it was. */
function typedAmount({ typed }: EditedPart, { amount }: Part): number | null {
  const read = readAmount(typed) ?? 0;
  return Number.isNaN(read) ? amount : read;
}

/** The part that makes a payment a refund: the money went back to the client by way of its invoice. */
export const findRefund = <Of extends Part>({ received }: ReceiptSums, parts: readonly Of[]): Of | undefined =>
  received < 0 ? parts.find(({ amount }) => (amount ?? 0) < 0) : undefined;

/** The whole sum, given what is typed as the free part of it. */
export function wholeOf(typedFree: string, applied: number): string {
  const free = readAmount(typedFree);
  if (free === undefined) return applied === 0 ? '' : applied.toFixed(2);
  return Number.isNaN(free) || roundToCents(free) !== free ? typedFree : addAmounts([free, applied]).toFixed(2);
}

/** The free part as its field shows it, unless it was just typed there. */
export function freeText(whole: string, { free, applied }: ReceiptSums): string {
  if (whole === '' && applied === 0) return '';
  return Number.isNaN(free) ? whole : free.toFixed(2);
}

/** Whether a part may be typed so: nobody can apply more than there is. What was too much already may become less. */
export function fits(whole: string, parts: readonly Part[], from: EditedPart, to: EditedPart): boolean {
  const free = sumReceipt(whole, parts, to).free;
  return !(free < 0 && free < sumReceipt(whole, parts, from).free);
}

/** What to apply to an invoice: all that remains to be paid, at most what is free. */
export function proposedAmount(remaining: number, free: number): string {
  return Number.isNaN(free) ? '' : Math.max(0, Math.min(remaining, free)).toFixed(2);
}

/** Whether so much may be typed as the next part. */
export function isFree(from: string, to: string, free: number): boolean {
  const wanted = readAmount(to) ?? 0;
  return !(wanted > Math.max(0, free) && wanted > (readAmount(from) ?? 0));
}
