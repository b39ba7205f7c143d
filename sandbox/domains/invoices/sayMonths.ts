import { readDay } from '#core/lib/time.ts';
import { monthOfCharge } from './chargedMonths.ts';
import type { InvoiceItemRow } from './invoiceRecords.ts';

/** What some items say on an invoice: of a recurring item with several months there, each that reads alike names its own. */
export function sayMonths(
  items: readonly InvoiceItemRow[],
  present: readonly InvoiceItemRow[],
): readonly (readonly [row: InvoiceItemRow, description: string])[] {
  const all = [...present, ...items];
  return items.map((row) => {
    const { recurring_item_id, description } = row;
    const month = monthOfCharge(row);
    const isAlike = (other: InvoiceItemRow) =>
      other.recurring_item_id === recurring_item_id &&
      other.description === description &&
      monthOfCharge(other) !== month;
    if (recurring_item_id === null || !all.some(isAlike)) return [row, description];
    const name = readDay(`${month}-01`)!.format('MMMM YYYY');
    return [row, description ? `${description}, ${name}` : name];
  });
}
