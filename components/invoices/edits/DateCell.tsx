import type { InvoiceLine } from '#core/records/invoice.ts';

/** The day of a line. */
export function DateCell({ line }: { readonly line: InvoiceLine }) {
  return <>{line.report_at}</>;
}
