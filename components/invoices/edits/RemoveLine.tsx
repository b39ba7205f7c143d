import type { InvoiceLine } from '#core/records/invoice.ts';

/** Takes a line off the invoice. */
export function RemoveLine(_: { readonly line: InvoiceLine }) {
  return null;
}
