import { addAmounts } from '#core/lib/money.ts';
import type { BatchPreview, BatchPreviewClient } from '#core/records/batchInvoice.ts';

export type ItemList = 'expenses' | 'recurring_items';
type ClientId = BatchPreviewClient['client_id'];

/** What is to be billed of a preview. */
export interface BatchChoice {
  readonly clients: ReadonlySet<ClientId>;
  /** Ids of what stays out, whichever client it is for. */
  readonly leftOut: Readonly<Record<ItemList, ReadonlySet<number>>>;
}

type Clients = BatchPreview['clients'];

/**
 * Those with an amount. Who is archived may be billed on by mistake, and time without a rate for nothing: they are chosen
 * one by one.
 */
const proposed = (clients: Clients) =>
  new Set(
    clients
      .filter(({ total_amount, client_status, unrated_hours }) => {
        return (total_amount ?? 0) > 0 && client_status !== 'archived' && !unrated_hours;
      })
      .map(({ client_id }) => client_id),
  );

export const firstChoice = (clients: Clients): BatchChoice => ({
  clients: proposed(clients),
  leftOut: { expenses: new Set(), recurring_items: new Set() },
});

/** What was chosen of the list before, as far as it is still there and what speaks for or against it is the same. */
export function keepChoice(choice: BatchChoice, before: Clients, clients: Clients): BatchChoice {
  const known = new Set(before.map(({ client_id }) => client_id));
  const [former, fresh] = [proposed(before), proposed(clients)];
  const isAsBefore = (id: ClientId) => known.has(id) && former.has(id) === fresh.has(id);
  const isChosen = (id: ClientId) => (isAsBefore(id) ? choice.clients : fresh).has(id);
  return { ...choice, clients: new Set(clients.flatMap(({ client_id: id }) => (isChosen(id) ? [id] : []))) };
}

/** The one box for all chooses what is proposed. */
export const chooseAll = (choice: BatchChoice, clients: Clients, isChosen: boolean): BatchChoice => ({
  ...choice,
  clients: isChosen ? proposed(clients) : new Set(),
});

export function chooseClients(choice: BatchChoice, ids: readonly ClientId[], isChosen: boolean): BatchChoice {
  return { ...choice, clients: toggled(choice.clients, ids, isChosen) };
}

export function chooseItem(choice: BatchChoice, list: ItemList, id: number, isChosen: boolean): BatchChoice {
  return { ...choice, leftOut: { ...choice.leftOut, [list]: toggled(choice.leftOut[list], [id], !isChosen) } };
}

function toggled<Id>(ids: ReadonlySet<Id>, changed: readonly Id[], isIn: boolean): ReadonlySet<Id> {
  const next = new Set(ids);
  for (const id of changed) next[isIn ? 'add' : 'delete'](id);
  return next;
}

/** A client with what is chosen of its expenses and recurring items. */
export function chosenPart(client: BatchPreviewClient, { leftOut }: Pick<BatchChoice, 'leftOut'>): BatchPreviewClient {
  return {
    ...client,
    expenses: client.expenses.filter(({ id }) => !leftOut.expenses.has(id)),
    recurring_items: client.recurring_items.filter(({ id }) => !leftOut.recurring_items.has(id)),
  };
}

export const sumOf = (items: readonly { readonly amount: number | null }[]) =>
  addAmounts(items.map(({ amount }) => amount));

/** What a client's time, expenses and recurring items come to. */
export const clientTotal = ({ timer_amount, expenses, recurring_items }: BatchPreviewClient) =>
  addAmounts([timer_amount, sumOf(expenses), sumOf(recurring_items)]);
