/*
 * Prices all lines of a group in one call and hands each row the price at its own index, so the
 * prices must keep the order of the lines.
 */
import { useMemo } from 'react';
import { linePrices } from '#core/lib/invoices/linePrices.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { LineRow } from './LineRow.tsx';

/** Lines that are summed up together. */
export function LineRows({ lines }: { readonly lines: readonly InvoiceLine[] }) {
  const prices = useMemo(() => linePrices(lines), [lines]);
  return lines.map((line, place) => <LineRow key={line.id} line={line} price={prices[place]!} />);
}
