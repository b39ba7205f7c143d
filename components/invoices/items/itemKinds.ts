/*
 * Puts two services, whose answers and fields differ, behind one interface, so that listing,
 * deleting and bringing back an item can be written once. Each kind turns a successful answer into
 * `items` and hands a failure on as it is. `termsOf` and `create` belong together: what the first
 * draws from a deleted item is what the second sends to make it again. `change` edits the list
 * that the store holds for that kind.
 */
import type { InvoiceableItem, RecurringItem } from '#core/records/invoice.ts';
import type { ServiceResult } from '#core/records/result.ts';
import {
  addInvoiceableItem,
  deleteInvoiceableItem,
  getInvoiceableItems,
  type NewInvoiceableItem,
} from '#core/services/invoiceableItems.ts';
import {
  deleteRecurringItem,
  getRecurringItems,
  type NewRecurringItem,
  storeRecurringItems,
} from '#core/services/recurringItems.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import type { Newest } from '#ui/forms/useCorrection.ts';

type Items<Item> = ServiceResult<{ readonly items: readonly Item[] }>;

/** What is done in the same way with items of both kinds. */
export interface ItemKind<Item extends { readonly id: number }, Terms extends object> {
  readonly list: (signal?: AbortSignal) => Promise<Items<Item>>;
  /** Answers with the new one alone. `former` is the deleted one that it brings back. */
  readonly create: (terms: Terms, former?: Item['id']) => Promise<Items<Item>>;
  readonly remove: (id: Item['id']) => Promise<ServiceResult>;
  /** Of an item that exists. */
  readonly termsOf: (item: Item) => Terms;
  readonly change: (store: AppStore, edit: (items: readonly Item[]) => readonly Item[]) => void;
}

export const RECURRING: ItemKind<RecurringItem, NewRecurringItem> = {
  async list(signal) {
    const answer = await getRecurringItems(signal);
    return answer.success ? { success: true, items: answer.recurring_items } : answer;
  },
  async create(terms, former) {
    // Without `former` the spread adds nothing, so a new item is sent with no `id`; with a
    // `former` of 12, `id: 12` goes along.
    const answer = await storeRecurringItems({ ...terms, ...(former && { id: former }) });
    // Here `recurring_items` is a single record despite its name. It is wrapped, since
    // `deleteItem` reads `items[0]` whatever the kind.
    return answer.success ? { success: true, items: [answer.recurring_items] } : answer;
  },
  remove: deleteRecurringItem,
  // Turns a stored item into what the service takes: a `cost` of null becomes 0, a missing link
  // becomes an empty string, and `is_active` becomes 1 or 0.
  termsOf: ({ project_id, description, cost, amortizes_expense_id, linked_expense_id, is_active }) => ({
    project_id,
    description,
    cost: cost ?? 0,
    amortizes_expense_id: amortizes_expense_id ?? '',
    linked_expense_id: linked_expense_id ?? '',
    is_active: is_active ? 1 : 0,
  }),
  change: (store, edit) => store.setItemFn('recurringItems', edit),
};

export const SINGLE: ItemKind<InvoiceableItem, NewInvoiceableItem> = {
  async list(signal) {
    const answer = await getInvoiceableItems(signal);
    return answer.success ? { success: true, items: answer.invoiceable_items } : answer;
  },
  // Takes no `former`: an item of this kind comes back under the id that the answer gives it.
  async create(terms) {
    const answer = await addInvoiceableItem(terms);
    return answer.success ? { success: true, items: [answer[0]] } : answer;
  },
  remove: deleteInvoiceableItem,
  // `recurring_item_id` and `month` go together or not at all: an item with the first but no month
  // sends neither. Of what `amounts` gathers, only the two named below are sent.
  termsOf: ({ project_id, description, date, expense_id, portion, recurring_item_id, month, ...amounts }) => ({
    project_id,
    description,
    invoice_amount: amounts.invoice_amount ?? 0,
    paid_amount: amounts.paid_amount ?? 0,
    date,
    expense_id: expense_id ?? '',
    ...(portion && { portion }),
    ...(recurring_item_id && month && { recurring_item_id, month }),
  }),
  change: (store, edit) => store.setItemFn('invoiceItems', edit),
};

export async function loadItem<Item extends { readonly id: number }, Form>(
  { list }: Pick<ItemKind<Item, never>, 'list'>,
  id: Item['id'],
  toForm: (item: Item) => Form,
): Promise<Newest<Form>> {
  const answer = await list(new AbortController().signal); // not an older answer
  if (!answer.success) return answer;
  const found = answer.items.find((item) => item.id === id);
  // An item that has left the list is no failure: `newest` is then undefined.
  return { success: true, newest: found && toForm(found) };
}
