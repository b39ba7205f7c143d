import { api } from '../api/ApiClient.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { Amount } from '../records/amount.ts';
import type { Expense } from '../records/expense.ts';
import { type RecurringItem, recurringItem } from '../records/invoice.ts';
import type { Project } from '../records/project.ts';
import { list } from '../records/record.ts';

interface ItemForm {
  /** Empty for none. */
  readonly project_id: Project['id'];
  readonly description: string;
  /** May be a text as typed. */
  readonly cost: Amount;
}

export interface NewRecurringItem extends ItemForm {
  /** Of the deleted one that comes back: the server knows for which months it was charged. */
  readonly id?: RecurringItem['id'];
  readonly amortizes_expense_id: Expense['id'] | '';
  readonly linked_expense_id: Expense['id'] | '';
  /** It is, unless told. */
  readonly is_active?: 0 | 1;
}

export function getRecurringItems(signal?: AbortSignal) {
  return api.expecting({ recurring_items: list(recurringItem) }).get('recurring_items', {}, signal);
}

export function storeRecurringItems(item: NewRecurringItem) {
  return api.expecting({ recurring_items: recurringItem }).post('store_recurring_items', { is_active: 1, ...item });
}

export function updateRecurringItem(item: ItemForm & Pick<RecurringItem, 'id'>) {
  return api.expecting({ recurring_items: recurringItem }).put(apiPath`update_recurring_items/${item.id}`, item);
}

export function deleteRecurringItem(id: RecurringItem['id']) {
  return api.put(apiPath`delete_recurring_items/${id}`);
}

/** Adds an entry for each of the items to what waits for an invoice. */
export function addRecurringItemTimers(chosen: { readonly recurring_item_ids: readonly RecurringItem['id'][] }) {
  return api.post('recurring_items/add_timers', chosen);
}
