/*
 * Looks up the current state of some expenses on the server. A single one is asked for by its id;
 * several are picked out of the paged list for the period around their dates, until each is found
 * or the pages end. An id without an entry in `found` is gone, while a failed request fails the
 * whole lookup.
 */
import { isGone } from '#core/expenses/isGone.ts';
import { newestExpense } from '#core/expenses/newestExpense.ts';
import type { Expense } from '#core/records/expense.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { getExpenses } from '#core/services/expenses.ts';
import { periodAround } from './periodAround.ts';

type ExpensesById = ReadonlyMap<Expense['id'], Expense>;

const PAGE_SIZE = 200;

/** Expenses as the server has them by now. Those that were split or deleted are missing. */
export async function loadNewest(expenses: readonly Expense[]): Promise<ServiceResult<{ found: ExpensesById }>> {
  const [only] = expenses;
  if (only && expenses.length === 1) {
    const answer = await newestExpense(only.id);
    if (answer.success) return { success: true, found: new Map([[only.id, answer.expense]]) };
    return isGone(answer) ? { success: true, found: new Map() } : answer;
  }
  const missing = new Set(expenses.map(({ id }) => id));
  const found = new Map<Expense['id'], Expense>();
  const period = periodAround(expenses.map(({ report_at }) => report_at));
  for (let offset = 0; missing.size > 0; offset += PAGE_SIZE) {
    const query = { ...period, status: 'all', source: 'all', kind: 'all', sort: 'date' } as const;
    const answer = await getExpenses({ ...query, limit: PAGE_SIZE, offset }, new AbortController().signal);
    if (!answer.success) return answer;
    // `delete` is true just once per wanted id, so other rows of the period and repeated ones are
    // passed over.
    for (const row of answer.rows ?? []) if (missing.delete(row.id)) found.set(row.id, row);
    // With 250 matching, the second page ends at 200 + 50 and the loop stops, even if an id is
    // still missing.
    if (!answer.rows?.length || offset + answer.rows.length >= answer.matching) break;
  }
  return { success: true, found };
}
