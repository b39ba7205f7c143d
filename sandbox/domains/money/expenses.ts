/*
 * Lists the company's expenses for its owners and adds those entered by hand. A listing narrows
 * the rows by period and filter, sorts them and cuts out a page; the totals cover what matches on
 * any page, while the category counts ignore period and filter. A new expense is put together from
 * the sent fields and pushed to the shared records, where the next listing finds it. Both routes
 * shape their rows with expenseRecord.
 */
import { foldText } from '#core/lib/foldText.ts';
import { groupBy } from '#core/lib/groupBy.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { ExpenseTotals } from '#core/records/expense.ts';
import { type Call, invalid, type Routes } from '../../call.ts';
import { amount, day, dollars, line, orNone, readFields, required } from '../../sentFields.ts';
import { attachedProject } from './attachedProject.ts';
import { BLANK_EXPENSE } from './blankExpense.ts';
import { readClassification } from './expenseChanges.ts';
import { expenseRecord } from './expenseRecord.ts';
import type { ExpenseRow } from './expenseRecords.ts';
import { expensesIn } from './expensesIn.ts';
import { ALWAYS, readMoneyPeriod } from './moneyPeriod.ts';
import { nextExpenseId } from './nextExpenseId.ts';
import { sumCosts } from './sums/sumCosts.ts';

/** What the company spends. */
export const expenses: Routes = {
  'GET expenses': {
    for: 'owners',
    answer(call) {
      const { sent, records } = call;
      // Read without a period because the category counts below need the expenses of other days
      // too.
      const all = expensesIn(ALWAYS, call);
      const { hasDay } = readMoneyPeriod(call);
      const matching = all
        .filter((row) => hasDay(row.report_at.slice(0, 10)))
        .filter(filterOf(call))
        .sort(ORDERS[String(sent.sort)] ?? byDate);
      // A missing or unreadable offset starts at 0, and a limit that is missing, unreadable or 0
      // runs to the end. Offset 200 with limit 50 gives the matches 200 to 249, counted from 0.
      const offset = Number(sent.offset) || 0;
      return {
        rows: matching
          .slice(offset, offset + (Number(sent.limit) || Infinity))
          .map((row) => expenseRecord(row, records)),
        totals: totalsOf(matching),
        matching: matching.length,
        qb_categories: countCategories(all),
      };
    },
  },

  'POST expenses': {
    for: 'owners',
    needs: ['expense', 'report_at'],
    answer(call) {
      const { records, me, sent } = call;
      const readers = { expense: dollars, report_at: (value: unknown) => required(day(value)), notes: line };
      const { expense = 0, report_at = '', notes = null } = readFields(readers, sent);
      // Catches a sent zero and, through the default above, an amount that was read as undefined.
      // A negative one passes here, so the reading has to refuse it.
      if (expense === 0) throw invalid({ expense: ['Amount must be a positive number.'] });
      // Later fields win, so the id and the company are set here whatever the blank row or the
      // classification holds.
      const row: ExpenseRow = {
        ...BLANK_EXPENSE,
        ...readClassification(call),
        id: nextExpenseId(records),
        company_id: me.company_id,
        expense,
        report_at,
        notes,
      };
      records.expenses.push(row);
      return { expense: expenseRecord(row, records) };
    },
  },
};

/** No value and "all" let everything in, "none" what has none. */
function filterOf({ sent, records }: Pick<Call, 'sent' | 'records'>): (row: ExpenseRow) => boolean {
  const { min_amount, max_amount } = readFields({ min_amount: orNone(amount), max_amount: orNone(amount) }, sent);
  // Values are compared as text, so a category id of 7 matches "7". Null matches "none".
  const isChosen = (choice: unknown, value: unknown) =>
    !choice || choice === 'all' || choice === (value === null ? 'none' : String(value));
  const sought = foldText(String(sent.q ?? '').trim());
  // The line breaks between the texts keep a search from matching the end of one and the start of
  // the next.
  return (row) =>
    isChosen(sent.status, attachedProject(row, records) ? 'attached' : 'unattached') &&
    isChosen(sent.source, row.quickbooks_expense_id ? 'imported' : 'manual') &&
    isChosen(sent.kind, row.kind) &&
    isChosen(sent.qb_category, row.quickbooks_category) &&
    isChosen(sent.category, row.category_id) &&
    row.expense >= (min_amount ?? -Infinity) &&
    row.expense <= (max_amount ?? Infinity) &&
    foldText([row.notes, row.bank_description, row.vendor].join('\n')).includes(sought);
}

const descriptionOf = (row: ExpenseRow) => row.notes ?? row.bank_description ?? '';
/**
 * Newest first, and the higher id first within the same time, so that pages don't shift between
 * requests. The other orders end in this one for the same reason.
 */
const byDate = (a: ExpenseRow, b: ExpenseRow) => b.report_at.localeCompare(a.report_at) || b.id - a.id;
const ORDERS: Readonly<Record<string, typeof byDate>> = {
  amount: (a, b) => b.expense - a.expense || byDate(a, b),
  description: (a, b) => descriptionOf(a).localeCompare(descriptionOf(b)) || byDate(a, b),
};

/** What nobody has given a kind counts as overhead, so that the kinds add up to the real cost. */
function totalsOf(rows: readonly ExpenseRow[]): ExpenseTotals {
  // Untagged is taken out of the kinds before they are spread: overhead of 100 and untagged of 20
  // are reported as overhead of 120.
  const { untagged, overhead, ...by_kind } = sumCosts(rows);
  return {
    count: rows.length,
    sum: addAmounts(rows.map(({ expense }) => expense)),
    by_kind: { overhead: addAmounts([overhead, untagged]), ...by_kind },
  };
}

/** What QuickBooks calls the company's expenses, and how many it calls so. */
function countCategories(rows: readonly ExpenseRow[]): { quickbooks_category: string; n: number }[] {
  // Drops rows without a category, which is what lets the grouping below rely on a name.
  const named = rows.filter((row) => row.quickbooks_category);
  return Array.from(
    groupBy(named, (row) => row.quickbooks_category!),
    ([quickbooks_category, { length }]) => ({ quickbooks_category, n: length }),
  ).sort((a, b) => a.quickbooks_category.localeCompare(b.quickbooks_category));
}
