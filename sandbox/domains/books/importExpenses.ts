import type { QuickBooksExpense, SyncPhase } from '#core/records/accounting.ts';
import { type Call, Refusal } from '../../call.ts';
import { change } from '../../rows.ts';
import { amount, day, readFields } from '../../sentFields.ts';
import { BLANK_EXPENSE } from '../money/blankExpense.ts';
import { classified } from '../money/expenseRules.ts';
import { nextExpenseId } from '../money/nextExpenseId.ts';
import { restoreBilling } from '../money/restoreBilling.ts';
import type { BookedExpense } from './bookRecords.ts';
import { connectedBooks } from './connectedBooks.ts';
import { previewedRows } from './sentRows.ts';

/** Charges, and payments of vendors' bills. */
export type ExpenseList = 'expenses' | 'billPayments';

/** Rows of a page, unless told. */
const PAGE = 1000;

/** One page of what was spent in some time, from `cursor` on. It counts what is here already, so that no page shifts. */
export function previewExpenses(list: ExpenseList, call: Call) {
  const { cursor, limit } = readFields({ cursor: amount, limit: amount }, call.sent);
  const start = (cursor || 1) - 1;
  const end = start + (limit || PAGE);
  const fetched = connectedBooks(call)
    [list].filter(isAskedFor(call))
    .sort((a, b) => b.date.localeCompare(a.date));
  const has_more = end < fetched.length;
  const isDeleted = isDeletedHere(call);
  return {
    rows: notHere(fetched.slice(start, end), call).map((row): QuickBooksExpense =>
      isDeleted(row) ? { ...row, deleted_here: true } : row,
    ),
    stats: { fetched: fetched.length, already_imported: fetched.length - notHere(fetched, call).length },
    pagination: { has_more, next_cursor: has_more ? end + 1 : null },
  };
}

/** Takes in the expenses that owners chose. Returns how many are new. */
export function importExpenses(list: ExpenseList, call: Call): number {
  const chosen = previewedRows(call, connectedBooks(call)[list], ({ qb_id }) => String(qb_id));
  return takeIn(notHere(chosen, call), call);
}

/** Takes in all that was spent and never was here. */
export function syncExpenses(call: Call): SyncPhase {
  const { expenses, billPayments } = connectedBooks(call);
  const isDeleted = isDeletedHere(call);
  const added = notHere([...expenses, ...billPayments], call).filter((row) => !isDeleted(row));
  return { created: takeIn(added, call) };
}

/** Whether somebody has deleted it here: it comes back by a review alone. */
function isDeletedHere({ records, me }: Call): (row: BookedExpense) => boolean {
  const own = records.deletedExpenses.filter(({ company_id }) => company_id === me.company_id);
  const deleted = new Set(own.map((row) => row.quickbooks_expense_id));
  return ({ qb_id }) => deleted.has(qb_id);
}

/** Gives imported expenses the vendor and the category that they came without. Returns how many. */
export function fillInExpenses(call: Call): number {
  const { records, me } = call;
  const { expenses, billPayments } = connectedBooks(call);
  const booked = new Map([...expenses, ...billPayments].filter(isAskedFor(call)).map((row) => [row.qb_id, row]));
  const filled = records.expenses.flatMap((row) => {
    const known = row.company_id === me.company_id && booked.get(row.quickbooks_expense_id ?? '');
    if (!known) return [];
    const vendor = row.vendor ?? known.vendor;
    const quickbooks_category = row.quickbooks_category ?? known.category;
    const isSame = vendor === row.vendor && quickbooks_category === row.quickbooks_category;
    return isSame ? [] : [[row, { vendor, quickbooks_category }] as const];
  });
  for (const [row, fields] of filled) change(records.expenses, row, fields);
  return filled.length;
}

/** "since" and "until" are both included. */
function isAskedFor({ sent }: Pick<Call, 'sent'>): (row: BookedExpense) => boolean {
  const { since, until } = readFields({ since: day, until: day }, sent);
  return ({ date }) => date >= (since ?? '') && date <= (until ?? '9999');
}

/** Those that are not among the company's expenses, or not any more. */
export function notHere(rows: readonly BookedExpense[], { records, me }: Pick<Call, 'records' | 'me'>) {
  const own = records.expenses.filter(({ company_id }) => company_id === me.company_id);
  const here = new Set(own.map((row) => row.quickbooks_expense_id));
  return rows.filter(({ qb_id }) => !here.has(qb_id));
}

function takeIn(rows: readonly BookedExpense[], call: Call): number {
  const { records, me } = call;
  const untold = rows.find((row) => row.amount === null);
  if (untold) throw new Refusal(409, `Expense ${untold.qb_id} has no amount in QuickBooks.`);
  const first = nextExpenseId(records);
  const added = rows.map(({ qb_id, date, vendor, note, category, ...row }, index) =>
    classified(
      {
        ...BLANK_EXPENSE,
        id: first + index,
        company_id: me.company_id,
        report_at: date,
        bank_description: note,
        vendor,
        expense: row.amount!,
        quickbooks_category: category,
        quickbooks_expense_id: qb_id,
      },
      records,
    ),
  );
  records.expenses = [...records.expenses, ...added];
  for (const row of added) restoreBilling(row, records);
  return rows.length;
}
