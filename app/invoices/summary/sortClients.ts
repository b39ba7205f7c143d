/*
 * Sorts the clients of the summary, either by a choice from the select or by a clicked head.
 * Choices have a fixed direction, names from A and figures from the largest, while a head brings
 * its own. The figures compared are those of the chosen year, so the order can differ from year to
 * year. The given array is never changed.
 */
import { addAmounts } from '#core/lib/money.ts';
import type { InvoiceStatus } from '#core/records/invoice.ts';
import type { ClientInvoices } from '#core/records/invoiceReport.ts';
import type { SortDirection } from '#core/records/sortDirection.ts';
import type { YearFigures } from './yearFigures.ts';

export interface BilledClient extends Pick<ClientInvoices, 'client'> {
  readonly figures: YearFigures;
}

/** What the list "Sort By:" offers, the best first. */
export const CHOICES = {
  most_owed: 'Most owed',
  most_open_invoices: 'Most open invoices',
  name: 'Name',
  most_profit: 'Most profit',
  most_earned: 'Most earned',
} as const;

/**
 * Taken from the list above, so an entry added there must also get its figure in `WORTH`, or the
 * types no longer fit.
 */
export type SortChoice = keyof typeof CHOICES;
/**
 * Apart from the name, each is also a key of `YearFigures`, which is how the sorting finds its
 * figure.
 */
export type SortedHead = 'name' | 'profit' | InvoiceStatus;

export type ClientOrder =
  | { readonly choice: SortChoice }
  | { readonly head: SortedHead; readonly direction: SortDirection };

/**
 * What a choice compares, the larger first. With 900 open and 50 sent, a client owes 950.
 */
const WORTH: Readonly<Record<Exclude<SortChoice, 'name'>, (figures: YearFigures) => number>> = {
  most_owed: ({ open, sent }) => addAmounts([open.amount, sent.amount]),
  most_open_invoices: ({ open }) => open.count,
  most_profit: ({ profit }) => profit,
  most_earned: ({ paid }) => paid.amount,
};

/** Equal ones keep their order. */
export function sortClients(clients: readonly BilledClient[], order: ClientOrder | undefined): readonly BilledClient[] {
  if (!order) return clients;
  if ('choice' in order) {
    if (order.choice === 'name') return clients.toSorted(byName);
    const worth = WORTH[order.choice];
    return clients.toSorted((a, b) => worth(b.figures) - worth(a.figures));
  }
  const { head, direction } = order;
  const sign = direction === 'asc' ? 1 : -1;
  // Must come before the figures are read, as they have no entry for the name.
  if (head === 'name') return clients.toSorted((a, b) => sign * byName(a, b));
  // Clients that have nothing in the column come last, whichever way it is sorted.
  const isNone = ({ figures }: BilledClient) => (head === 'profit' ? figures.profit : figures[head].count) === 0;
  // A loss is a value like any other: -5 sorts below 10, and only exactly 0 counts as none.
  const amount = ({ figures }: BilledClient) => (head === 'profit' ? figures.profit : figures[head].amount);
  // The first difference decides when just one of the two has nothing; otherwise it is 0 and the
  // amounts decide. With 900, 150.5 and none, up gives 150.5, 900, none and down gives 900, 150.5,
  // none.
  return clients.toSorted((a, b) => Number(isNone(a)) - Number(isNone(b)) || sign * (amount(a) - amount(b)));
}

const byName = (a: BilledClient, b: BilledClient) => a.client.name.localeCompare(b.client.name);
