import type { InvoiceLine } from '#core/records/invoice.ts';

/** Whether a line is billed. */
export function BillableBox(_: { readonly line: InvoiceLine }) {
  return null;
}
