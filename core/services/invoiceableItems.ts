import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { exactAmounts } from '../lib/exactAmounts.ts';
import type { Amount } from '../records/amount.ts';
import type { Expense } from '../records/expense.ts';
import type { InvoiceableItem } from '../records/invoice.ts';
import type { Project } from '../records/project.ts';

/** Amounts may be texts as typed. */
interface ItemForm extends Pick<InvoiceableItem, 'description' | 'date'> {
  readonly invoice_amount: Amount;
  readonly paid_amount: Amount;
}

export interface NewInvoiceableItem extends ItemForm {
  /** Empty for none, as the next one. */
  readonly project_id: Project['id'];
  readonly expense_id: Expense['id'] | '';
}

/** An expense of which a part can still be billed. */
export interface BillableExpense extends Pick<Expense, 'id' | 'notes'> {
  readonly date: string;
  readonly remaining: number;
}

export function getInvoiceableItems(signal?: AbortSignal) {
  return api.get<{ invoiceable_items: InvoiceableItem[] }>('invoiceable_items', {}, signal).then(exactAmounts);
}

/** The server answers with a list: the new item is its first element. */
export function addInvoiceableItem(item: NewInvoiceableItem) {
  return api.post<{ 0: InvoiceableItem }>('invoiceable_items', { item }, jsonBody).then(exactAmounts);
}

/** Of one project, or of all. */
export function getBillableExpenses(projectId?: Project['id']) {
  return api
    .get<{ expenses: BillableExpense[] }>(
      'invoiceable_items/billable-expenses',
      projectId ? { project_id: projectId } : {},
    )
    .then(exactAmounts);
}

export function updateInvoiceableItem(item: ItemForm & Pick<InvoiceableItem, 'id'>) {
  return api
    .put<{ invoiceable_items: InvoiceableItem }>(apiPath`invoiceable_items/${item.id}`, item, jsonBody)
    .then(exactAmounts);
}

export function deleteInvoiceableItem(id: InvoiceableItem['id']) {
  return api.delete(apiPath`invoiceable_items/${id}`);
}
