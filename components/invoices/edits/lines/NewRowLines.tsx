/*
 * Lists the new rows of the open document with their prices, which are shared out over all rows in
 * one go.
 */
import { lineAmount } from '#core/lib/invoices/lineAmount.ts';
import { shareCents } from '#core/lib/money.ts';
import { useInvoice } from '../../document/invoiceContext.ts';
import { NewRowLine } from './NewRowLine.tsx';

/** Rows that aren't lines of the invoice yet. */
export function NewRowLines() {
  const { newRows } = useInvoice();
  const prices = shareCents(newRows.map(lineAmount));
  // Names follow position, keys don't: once the first is removed, “New row 2” becomes “New row 1”
  // but keeps its state.
  return newRows.map((row, at) => <NewRowLine key={row.id} row={row} name={`New row ${at + 1}`} price={prices[at]!} />);
}
