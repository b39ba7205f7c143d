/*
 * Answers the owners' requests about charges that no tracked time stands for: it lists, adds,
 * changes and deletes the waiting ones, and tells how much of each expense is still to be billed.
 * Adding and changing both read their form through `fieldsOf` and pass `refuseBeyondExpense`
 * before any row is written. A change or a deletion starts from `waitingItem` and calls
 * `keepFormerLines` first, so that a voided invoice keeps the lines it had. Rows leave as records
 * through `itemRecord`.
 */
import type { InvoiceableItem } from '#core/records/invoice.ts';
import { type Call, found, invalid, type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { day, dollars, line, month as readMonth, orNone, readFields } from '../../sentFields.ts';
import { todayOf } from '../../zones.ts';
import { billingOfExpense, ownPortion, portionOf } from '../money/billingOfExpense.ts';
import { companyExpense, mayPayBack } from '../money/expenseRecord.ts';
import { expensesIn } from '../money/expensesIn.ts';
import { lineOfExpense } from '../money/lineOfExpense.ts';
import { ALWAYS } from '../money/moneyPeriod.ts';
import { isCost } from '../money/sums/sumCosts.ts';
import { monthOfCharge, ownMonth } from './chargedMonths.ts';
import { waitingItems } from './companyItems.ts';
import type { InvoiceItemRow } from './invoiceRecords.ts';
import { itemPlaces } from './itemPlaces.ts';
import { keepFormerLines } from './keepFormerLines.ts';
import { newItem } from './newItem.ts';
import { everyRecurring } from './recurringItems.ts';

const FORM = { invoice_amount: dollars, paid_amount: dollars, date: day, description: line };

/** What is billed and is no tracked time, as long as it waits for an invoice. */
export const invoiceableItems: Routes = {
  'GET invoiceable_items': {
    for: 'owners',
    answer(call) {
      // One lookup serves the whole list. The default of `itemRecord` would build its maps of
      // projects and expenses again for each row.
      const placeOf = itemPlaces(call);
      return { invoiceable_items: waitingItems(call).map((row) => itemRecord(row, call, placeOf)) };
    },
  },

  // What no item bills yet of the company's expenses, or of those of one project.
  'GET invoiceable_items/billable-expenses': {
    for: 'owners',
    answer(call) {
      const { project_id } = call.sent;
      // `remaining` is the unclaimed cost, so an expense with nothing left of it drops out. An
      // empty or unsent `project_id` keeps the expenses of all projects.
      const expenses = expensesIn(ALWAYS, call)
        .filter((row) => !project_id || row.project_id === project_id)
        .filter(isCost)
        .map((row) => ({ ...row, remaining: billingOfExpense(row, call.records).unclaimedCost }))
        .filter(({ remaining }) => remaining > 0);
      return {
        expenses: expenses.map((row) => ({
          id: row.id,
          date: row.report_at.slice(0, 10),
          remaining: row.remaining,
          notes: lineOfExpense(row),
        })),
      };
    },
  },

  'POST invoiceable_items': {
    for: 'owners',
    needs: ['item'],
    answer(call) {
      const item = call.sent.item as Readonly<Record<string, unknown>>;
      const fields = fieldsOf(item, call);
      const expense = item.expense_id ? companyExpense(item.expense_id, call) : undefined;
      // One that bills a client's expense without a project has none either, also when a deleted one comes back.
      const project_id = expense && !item.project_id ? expense.project_id : ownProject(item.project_id, call);
      // Checked against the project settled above: the one that was sent, or the expense's own if
      // none was.
      if (expense && !mayPayBack(expense, project_id)) {
        throw invalid({ expense_id: ['This expense belongs to another project.'] });
      }
      // A portion counts only together with an expense, so one that is sent without an expense is
      // ignored.
      const its = { ...chargeFrom(item, call), ...(expense && portionFrom(item)) };
      // With one hour, `amount` is the whole price of the item.
      const row = { ...fields, ...its, hours: 1, project_id, expense_id: expense?.id ?? null };
      refuseBeyondExpense(row, undefined, call);
      return [itemRecord(newItem(row, call.records), call)];
    },
  },

  'PUT invoiceable_items/<id>': {
    for: 'owners',
    answer(call) {
      const row = waitingItem(call);
      // The month and portion of the old row come first, and the form's fields are laid over them.
      // An item of 2 hours at 50 is shown as 100, so the amount sent back is a whole price too and
      // `hours` has to become 1.
      const fields = { ...ownMonth(row), ...ownPortion(row), ...fieldsOf(call.sent, call), hours: 1 };
      refuseBeyondExpense({ ...row, ...fields }, row, call);
      // Has to run before `change`: the voided invoice's lines are taken from the records as they
      // stand, and would otherwise show the new values.
      keepFormerLines([row], call.records);
      return { invoiceable_items: itemRecord(change(call.records.invoiceItems, row, fields), call) };
    },
  },

  'DELETE invoiceable_items/<id>': {
    for: 'owners',
    answer(call) {
      const item = waitingItem(call);
      keepFormerLines([item], call.records);
      call.records.invoiceItems = call.records.invoiceItems.filter((row) => row !== item);
      return {};
    },
  },
};

/** Also a deleted one: its items still wait, and one that was deleted by mistake comes back. */
const ownProject = (id: unknown, { records, me }: Call): string =>
  found(
    records.projects.find((row) => row.id === id && row.owner_company_id === me.company_id),
    'Project',
  ).id;

/**
 * The id in the path is text and is turned into a number to match. An item that no longer waits is
 * refused like one that doesn't exist.
 */
function waitingItem(call: Call): InvoiceItemRow {
  return found(
    waitingItems(call).find(({ id }) => id === Number(call.path.id)),
    'Item',
  );
}

function itemRecord(row: InvoiceItemRow, call: Call, placeOf = itemPlaces(call)): InvoiceableItem {
  // The project comes from `placeOf`, not from the row, since a waiting item follows its expense.
  // The client is told only where there is no project.
  const { project_id, client_id } = placeOf(row);
  return {
    id: row.id,
    project_id: project_id ?? '',
    ...(!project_id && { client_id }),
    description: row.description,
    invoice_amount: row.amount * row.hours,
    paid_amount: row.paid_amount,
    date: row.date,
    expense_id: row.expense_id,
    ...(row.expense_id !== null && row.portion !== undefined && { portion: row.portion }),
    ...(row.recurring_item_id && { recurring_item_id: row.recurring_item_id, month: monthOfCharge(row) }),
  };
}

function fieldsOf(sent: Readonly<Record<string, unknown>>, call: Call) {
  // What isn't sent gets a default, also on a change: nothing paid, today's date, an empty
  // description. An unsent amount counts as 0 and is refused.
  const { invoice_amount: amount = 0, paid_amount = 0, date, description } = readFields(FORM, sent);
  if (amount === 0) throw invalid({ invoice_amount: ['Enter an amount above 0.'] });
  return { amount, paid_amount, date: date ?? todayOf(call), description: description ?? '' };
}

/** A deleted charge that comes back is still that of its month. */
function chargeFrom(item: Readonly<Record<string, unknown>>, call: Call) {
  const { month = null } = readFields({ month: readMonth }, item);
  // Without a `recurring_item_id`, `Number` gives NaN, which equals no id. The item then comes
  // back as a plain one, as it does without a month.
  const recurring = everyRecurring(call).find(({ id }) => id === Number(item.recurring_item_id));
  return recurring && month ? { recurring_item_id: recurring.id, month } : {};
}

/** So does one whose price was changed: it still uses up the same portion of its expense. */
function portionFrom(item: Readonly<Record<string, unknown>>) {
  const { portion } = readFields({ portion: orNone(dollars) }, item);
  return portion ? { portion } : {};
}

/** Nothing uses up more of an expense than what is left. `former` is the item as it was. */
function refuseBeyondExpense(
  item: Pick<InvoiceItemRow, 'expense_id' | 'paid_amount' | 'portion' | 'amount' | 'hours'>,
  former: InvoiceItemRow | undefined,
  { records }: Call,
): void {
  const expense = records.expenses.find(({ id }) => id === item.expense_id);
  if (!expense) return;
  // On a change the item's former self is left out, or its own share would count against it.
  const others = records.invoiceItems.filter((row) => row !== former);
  const { unclaimed, unclaimedCost } = billingOfExpense(expense, { ...records, invoiceItems: others });
  // An item with a paid amount is measured against the unclaimed cost, others against all that is
  // unclaimed. What the item used before stays allowed: with 30 unclaimed and a former portion of
  // 50, `left` is 50, so 50 passes and 51 is refused.
  const left = Math.max(item.paid_amount ? unclaimedCost : unclaimed, former ? portionOf(former) : 0);
  if (portionOf(item) <= left) return;
  throw invalid({ paid_amount: [`Only $${left.toFixed(2)} of this expense is left to bill.`] });
}
