/*
 * Gathers what waits to be billed in a period and turns it into one entry per client. Time,
 * expenses and recurring charges are each collected once for the whole call, keyed by client, and
 * then looked up for every visible client. Clients for whom nothing waits drop out. Those left
 * keep their rows beside a preview whose counts and sums are drawn from the same rows.
 */
import { groupBy } from '#core/lib/groupBy.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { BatchPreviewClient } from '#core/records/batchInvoice.ts';
import type { Call } from '../../call.ts';
import type { ClientRow } from '../company/clientRecords.ts';
import { visibleClients } from '../company/clients.ts';
import { monthOfCharge } from './chargedMonths.ts';
import { draftTotal } from './draftTotal.ts';
import { itemPlaces } from './itemPlaces.ts';
import { expensesToAdd, type ItemToAdd, recurringToAdd } from './itemsToAdd.ts';
import { nextNumber } from './nextNumber.ts';
import { type BillingPeriod, type TimeToBill, timeToBill } from './timeToBill.ts';
import { timeToCheck } from './timeToCheck.ts';

export interface ClientToBill {
  readonly client: ClientRow;
  readonly time: TimeToBill;
  readonly expenses: readonly ItemToAdd[];
  readonly recurring: readonly ItemToAdd[];
  /** The same as answers carry it. */
  readonly preview: BatchPreviewClient;
}

/**
 * Stands in for clients without time, so that the steps below can read both lists without a check.
 */
const NO_TIME: TimeToBill = { timers: [], contracts: [] };

/** All that waits for an invoice in a period, for each client whose work it is. */
export function periodToBill(period: BillingPeriod, call: Call): ClientToBill[] {
  const { records } = call;
  const times = timeToBill(period, call);
  const placeOf = itemPlaces(call);
  // An item goes to the client of its place. If that client is not among the visible ones, its
  // group is never looked up and the item stays out.
  const byClient = (items: readonly ItemToAdd[]) => groupBy(items, (item) => placeOf(item).client_id);
  const expensesOf = byClient(expensesToAdd(period.to, call));
  const recurringOf = byClient(recurringToAdd(period, call));
  const projects = new Map(records.projects.map((row) => [row.id, row]));
  // Only a forecast: no number is reserved here, so an invoice made in the meantime shifts them
  // all.
  const first = Number(nextNumber(records));
  return visibleClients(call)
    .map((client) => {
      const time = times.get(client.id) ?? NO_TIME;
      return { client, time, expenses: expensesOf.get(client.id) ?? [], recurring: recurringOf.get(client.id) ?? [] };
    })
    .filter(({ time, ...items }) => [time.timers, time.contracts, items.expenses, items.recurring].some(isFilled))
    .map((bill, place) => {
      // The place is counted after the filter, so the numbers have no gaps: if the first is 120,
      // three clients with work get 120, 121 and 122.
      const { client, time, expenses, recurring } = bill;
      const timer_amount = draftTotal(time, records);
      const preview = {
        client_id: client.id,
        client_name: client.name,
        client_status: client.status,
        billable_client_name: records.clients.find(({ id }) => id === client.billable_client_id)?.name ?? null,
        timer_count: time.timers.length,
        timer_amount,
        ...timeToCheck(time.timers, records),
        total_amount: addAmounts([timer_amount, ...[...expenses, ...recurring].map(({ amount }) => amount)]),
        next_invoice_id: String(first + place) as BatchPreviewClient['next_invoice_id'],
        expenses: expenses.map(({ id, date, description, amount, expense_id }) => ({
          id,
          report_at: date,
          notes: description,
          source: records.expenses.find((row) => row.id === expense_id)?.quickbooks_expense_id ? 'qb' : null,
          amount,
        })),
        recurring_items: Array.from(
          groupBy(recurring, (row) => row.recurring_item_id!),
          ([id, charges]) => {
            // The last charge speaks for its group. Its description is used only when the
            // recurring item itself has none to offer.
            const { project_id, description } = charges.at(-1)!;
            return {
              id,
              project_name: projects.get(project_id!)?.name ?? null,
              // Charges that wait may name their month.
              description: records.recurringItems.find((row) => row.id === id)?.description ?? description,
              months: [...new Set(charges.map(monthOfCharge))].sort(),
              amount: addAmounts(charges.map(({ amount }) => amount)),
            };
          },
        ),
      };
      return { ...bill, preview };
    });
}

const isFilled = (rows: readonly unknown[]) => rows.length > 0;
