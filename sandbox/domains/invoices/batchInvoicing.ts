/*
 * Answers two routes: one previews what a period would bill each client, the other turns the
 * chosen part of it into invoices. Both work the bills out anew from the records. The preview is
 * remembered for each owner and period, and creation compares its fresh bills with it before it
 * writes anything. After that, the items are taken, an invoice is made for each client, everything
 * is put on the invoices in one go, and totals and alerts are read from the changed records.
 */
import { isEqualObject } from '#core/lib/equality.ts';
import { groupBy } from '#core/lib/groupBy.ts';
import { listed } from '#core/lib/listed.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { BatchPreviewClient, FullyAmortizedAlert } from '#core/records/batchInvoice.ts';
import { type Call, invalid, Refusal, type Routes } from '../../call.ts';
import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import { day, readFields } from '../../sentFields.ts';
import { visibleClients } from '../company/clients.ts';
import { companyToday } from '../contracts/contracts.ts';
import { expenseRecord } from '../money/expenseRecord.ts';
import { putOnInvoices } from './addToInvoice.ts';
import type { InvoiceItemRow } from './invoiceRecords.ts';
import type { ItemToAdd } from './itemsToAdd.ts';
import { keepFormerLines } from './keepFormerLines.ts';
import { newInvoice } from './newInvoice.ts';
import { newItem } from './newItem.ts';
import { nextNumber } from './nextNumber.ts';
import { type ClientToBill, periodToBill } from './periodToBill.ts';
import { companyRecurring } from './recurringItems.ts';
import { timersBeside } from './timersBeside.ts';
import type { BillingPeriod } from './timeToBill.ts';

/** What each owner was shown last of a period: what has changed since isn't billed unseen. A restart forgets it. */
const shown = new WeakMap<Records, ReadonlyMap<string, readonly BatchPreviewClient[]>>();
/**
 * Another owner or other days make another key, so neither replaces what was shown here.
 */
const keyOf = ({ me }: Call, { from, to }: BillingPeriod) => [me.id, from, to].join(' ');

/** Bills a whole period at once, one invoice for each client. */
export const batchInvoicing: Routes = {
  'GET invoices/batch/preview': {
    for: 'owners',
    answer(call) {
      const { records } = call;
      const period = readPeriod(call);
      const bills = periodToBill(period, call);
      const clients = bills.map(({ preview }) => preview);
      // Copies the former map and sets one entry, so that previews of other periods and owners
      // stay.
      shown.set(records, new Map(shown.get(records)).set(keyOf(call, period), clients));
      const listed = bills.flatMap(({ time }) => time.timers);
      return {
        ...period,
        next_invoice_id_start: nextNumber(records),
        clients,
        ...timersBeside(period, listed, call),
      };
    },
  },

  // All of them, or none.
  'POST invoices/batch/create': {
    for: 'owners',
    needs: ['client_ids'],
    answer(call) {
      const { records, sent } = call;
      const period = readPeriod(call);
      // Takes a single id as well as a list.
      const ids = new Set([sent.client_ids].flat().map(String));
      // A client with nothing left to bill has no bill and is missing here; the comparison of
      // sizes in refuseChanged notices that.
      const bills = periodToBill(period, call).filter(({ client }) => ids.has(client.id));
      const chosen = bills.map((bill) => ({ ...bill, ...chosenItems(bill, call) }));
      // This and the next check come before the first write, which is why a refusal leaves no
      // invoice behind.
      refuseChanged(ids, chosen, shown.get(records)?.get(keyOf(call, period)), call);
      const empty = chosen.find(({ time, items }) => time.timers.length + time.contracts.length + items.length === 0);
      if (empty) throw new Refusal(422, `Nothing is chosen for ${empty.client.name}. Choose something, or skip them.`);

      const terms = { start_date: period.from || null, end_date: period.to };
      // This map writes to the records: it takes the items and makes the invoices, which are
      // numbered in the order of the bills.
      const additions = chosen.map(({ client, time, items }) => ({
        ...time,
        items: items.map((item) => takeItem(item, records)),
        invoice_id: newInvoice(client, terms, call).invoice_id,
      }));
      putOnInvoices(additions, call);
      const made = new Set(additions.map(({ invoice_id }) => invoice_id));
      // Read after everything was put on the invoices, because only then do the rows have their
      // final totals.
      const totals = records.invoices.filter((row) => made.has(row.invoice_id)).map(({ total }) => total);
      return {
        totals: { invoices_created: made.size, total_amount: addAmounts(totals) },
        fully_amortized_alerts: paidBack(
          additions.flatMap(({ items }) => items),
          call,
        ),
      };
    },
  },
};

function readPeriod(call: Call): BillingPeriod {
  const { from, to } = readFields({ from: day, to: day }, call.sent);
  // Without a first day the period is open at its start. The empty text sorts before any day, so
  // it passes the check below, and the invoice gets null for it.
  const period = { from: from ?? '', to: to ?? companyToday(call) };
  if (period.from > period.to) throw invalid({ from: ['The period ends before it begins.'] });
  return period;
}

interface ChosenItems {
  readonly items: readonly ItemToAdd[];
  /** Whether some are no longer there to bill. */
  readonly isMissing: boolean;
}

/**
 * Reads the choice for one client from what was sent: 7, "7" and [7] all give the set of 7, and a
 * client without an entry gets an empty set.
 */
const idsOf = (byClient: unknown, client: string) =>
  new Set([(byClient as Readonly<Record<string, unknown>> | undefined)?.[client] ?? []].flat().map(Number));

function chosenItems({ client, expenses, recurring }: ClientToBill, { sent }: Call): ChosenItems {
  const expenseIds = idsOf(sent.expense_ids_by_client, client.id);
  const recurringIds = idsOf(sent.recurring_ids_by_client, client.id);
  const months = groupBy(recurring, (row) => row.recurring_item_id!); // billed together
  const chosenExpenses = expenses.filter(({ id }) => expenseIds.has(id));
  // One chosen id brings all waiting months of its item, so an item with three open months adds
  // three.
  const chosenMonths = [...recurringIds].flatMap((id) => months.get(id) ?? []);
  return {
    items: [...chosenExpenses, ...chosenMonths],
    isMissing: chosenExpenses.length < expenseIds.size || [...recurringIds].some((id) => !months.has(id)),
  };
}

/** Another owner may have billed a part of it, or somebody has corrected their time. */
function refuseChanged(
  ids: ReadonlySet<string>,
  chosen: readonly (ClientToBill & ChosenItems)[],
  former: readonly BatchPreviewClient[] | undefined,
  call: Call,
): void {
  // Neither its number nor who has reviewed the time changes what is billed.
  const billOf = (client: BatchPreviewClient | undefined) =>
    client && { ...client, next_invoice_id: undefined, unreviewed_count: undefined };
  // With no remembered preview, only missing items count as a change. If there is one that doesn't
  // list this client, the bills differ and the client is refused.
  const isAsShown = ({ preview, isMissing }: (typeof chosen)[number]) => {
    const before = former?.find(({ client_id }) => client_id === preview.client_id);
    return !isMissing && (!former || isEqualObject(billOf(preview), billOf(before)));
  };
  const same = new Set(chosen.filter(isAsShown).map(({ client }) => client.id));
  // Ids without a bill aren't among the chosen. With three ids sent and one of them already
  // billed, 2 isn't 3 and the whole batch is refused.
  if (same.size === ids.size) return;
  // An id that isn't among the visible clients has no name to give, so the message may have to
  // stay general.
  const names = visibleClients(call).flatMap(({ id, name }) => (ids.has(id) && !same.has(id) ? [name] : []));
  const what = names.length > 0 ? `What waits for ${listed(names)}` : 'Some of this';
  throw new Refusal(409, `${what} has changed or was billed meanwhile. No invoice was created.`);
}

/**
 * An item that already waits in the records is changed in place, after its former line was kept.
 * One that isn't there yet, found by no id, is made new.
 */
function takeItem({ id, ...item }: ItemToAdd, records: Records): InvoiceItemRow {
  const { amount } = item;
  const waiting = records.invoiceItems.find((row) => row.id === id);
  if (!waiting) return newItem(item, records);
  keepFormerLines([waiting], records);
  return change(records.invoiceItems, waiting, { amount, hours: 1 });
}

/** The recurring items whose expense has been billed in full by now. */
function paidBack(items: readonly InvoiceItemRow[], call: Call): FullyAmortizedAlert[] {
  const { records } = call;
  // Items without an expense leave an empty value in this set, which does no harm since an expense
  // must be found first.
  const billed = new Set(items.map(({ expense_id }) => expense_id));
  return companyRecurring(call).flatMap(({ id, description, amortizes_expense_id, is_active }) => {
    const expense = records.expenses.find((row) => row.id === amortizes_expense_id);
    // Leaves out inactive items and expenses that this batch didn't touch, so an expense paid back
    // earlier isn't announced again.
    if (!is_active || !expense || !billed.has(expense.id)) return [];
    // Works from the records as they are after billing, so the amounts of this batch are meant to
    // be in them before this is called.
    const { fully_amortized, amortized_amount, notes, bank_description } = expenseRecord(expense, records);
    if (!fully_amortized) return [];
    return {
      recurring_item_id: id,
      recurring_description: description,
      amortized_amount,
      expense_cost: expense.expense,
      expense_notes: notes ?? bank_description,
    };
  });
}
