import type { InvoiceLine } from '#core/records/invoice.ts';

/** What was done. */
export function DescriptionCell({ line }: { readonly line: InvoiceLine }) {
  return <>{line.invoice_notes}</>;
}
