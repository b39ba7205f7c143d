import { isUnanswered } from '#core/api/isUnanswered.ts';
import { reloadExpenses } from '#core/expenses/expenseLists.ts';
import type { ServiceResult } from '#core/records/result.ts';

/**
 * Whether the list may show what isn't so any more: somebody has split, billed or deleted an expense since it was loaded, or
 * nobody knows whether a change was saved.
 */
export const isStale = (answer: ServiceResult<object>): boolean =>
  !answer.success && (isUnanswered(answer) || [404, 409].includes(Number(answer.status)));

/** While the server can't be reached, the list then says so, and loads by itself once the connection is back. */
export function reloadIfStale(answer: ServiceResult<object>): void {
  if (isStale(answer)) reloadExpenses();
}
