import { isUnanswered } from '#core/api/isUnanswered.ts';
import { reloadExpenses } from '#core/expenses/expenseLists.ts';
import { isGone } from '#core/expenses/isGone.ts';
import type { ServiceResult } from '#core/records/result.ts';

/**
 * Whether the list may show what isn't so any more: somebody has split, billed or deleted an expense since it was loaded, or
 * nobody knows whether a change was saved.
 */
export const isStale = (answer: ServiceResult<object>): boolean =>
  isGone(answer) || (!answer.success && isUnanswered(answer));

/** While the server can't be reached, the list then says so, and loads by itself once the connection is back. */
export function reloadIfStale(answer: ServiceResult<object>): void {
  if (isStale(answer)) reloadExpenses();
}
