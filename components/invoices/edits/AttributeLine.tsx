import type { InvoiceLine } from '#core/records/invoice.ts';

/** Leads a line to the task that it belongs to. */
export function AttributeLine(_: { readonly line: InvoiceLine }) {
  return null;
}
