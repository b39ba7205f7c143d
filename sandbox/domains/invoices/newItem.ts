/*
 * Builds a billable row from the given fields and a set of defaults, appends it to the list it is
 * handed and returns it.
 */
import { nextId } from '../../rows.ts';
import type { InvoiceItemRow, InvoiceRecords } from './invoiceRecords.ts';
import { FIRST_ITEM } from './lineIds.ts';

/** Something billable, which waits for an invoice unless it has one. */
export function newItem(
  fields: Pick<InvoiceItemRow, 'description' | 'amount' | 'date'> & Partial<Omit<InvoiceItemRow, 'id'>>,
  { invoiceItems }: Pick<InvoiceRecords, 'invoiceItems'>,
): InvoiceItemRow {
  // The given fields are spread last, so they win over these defaults.
  const row: InvoiceItemRow = {
    id: Math.max(FIRST_ITEM + 1, nextId(invoiceItems)),
    invoice_id: null,
    project_id: null,
    task_id: null,
    hours: 1,
    is_billable: true,
    paid_amount: null,
    expense_id: null,
    recurring_item_id: null,
    ...fields,
  };
  invoiceItems.push(row);
  return row;
}
