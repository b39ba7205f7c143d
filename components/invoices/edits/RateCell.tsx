import type { InvoiceLine } from '#core/records/invoice.ts';

/** Dollars an hour. */
export function RateCell({ line }: { readonly line: InvoiceLine }) {
  return <>{line.client_rate}</>;
}
