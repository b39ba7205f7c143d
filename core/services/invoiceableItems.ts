import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { Amount } from '../records/amount.ts';
import type { Expense } from '../records/expense.ts';
import { type InvoiceableItem, invoiceableItem } from '../records/invoice.ts';
import type { Project } from '../records/project.ts';
import { amount, list, neededNumber, record } from '../records/record.ts';

/** Amounts may be texts as typed. */
interface ItemForm extends Pick<InvoiceableItem, 'description' | 'date'> {
  readonly invoice_amount: Amount;
  readonly paid_amount: Amount;
}

export interface NewInvoiceableItem extends ItemForm, Pick<InvoiceableItem, 'portion' | 'recurring_item_id' | 'month'> {
  /** An empty text when the item belongs to no project. */
  readonly project_id: Project['id'];
  /** An empty text when the item was made from no expense. */
  readonly expense_id: Expense['id'] | '';
}

/** An expense of which a part can still be billed. */
export interface BillableExpense extends Pick<Expense, 'id' | 'notes'> {
  readonly date: string;
  readonly remaining: number | null;
}

export function getInvoiceableItems(signal?: AbortSignal) {
  return api.expecting({ invoiceable_items: list(invoiceableItem) }).get('invoiceable_items', {}, signal);
}

/** The server answers with a list: the new item is its first element. */
export function addInvoiceableItem(item: NewInvoiceableItem) {
  return api.expecting({ 0: invoiceableItem }).post('invoiceable_items', { item }, jsonBody);
}

/** Of one project, or of all. */
export function getBillableExpenses(projectId?: Project['id'], signal?: AbortSignal) {
  return api
    .expecting({ expenses: list(record<BillableExpense>({ id: neededNumber, date: '', remaining: amount })) })
    .get('invoiceable_items/billable-expenses', projectId ? { project_id: projectId } : {}, signal);
}

export function updateInvoiceableItem(item: ItemForm & Pick<InvoiceableItem, 'id'>) {
  return api
    .expecting({ invoiceable_items: invoiceableItem })
    .put(apiPath`invoiceable_items/${item.id}`, item, jsonBody);
}

export function deleteInvoiceableItem(id: InvoiceableItem['id']) {
  return api.delete(apiPath`invoiceable_items/${id}`);
}
