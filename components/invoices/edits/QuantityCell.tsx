import type { InvoiceLine } from '#core/records/invoice.ts';

/** Hours. */
export function QuantityCell({ line }: { readonly line: InvoiceLine }) {
  return <>{line.time}</>;
}
