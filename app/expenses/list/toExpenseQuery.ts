/*
 * Translates the filters into the query for the server. Status, source, kind and order are sent
 * even as "all"; the others are left out when they limit nothing.
 */
import { plainAmount } from '#core/lib/money.ts';
import type { ExpenseQuery } from '#core/services/expenses.ts';
import type { ExpenseFilters } from './expenseFilters.ts';

/** What the server is asked for. A typed text that is no amount limits nothing. */
export function toExpenseQuery(filters: ExpenseFilters): ExpenseQuery {
  const { ownCategoryFilter, qbCategoryFilter, from, to, search } = filters;
  const min = plainAmount(filters.minAmount);
  const max = plainAmount(filters.maxAmount);
  // Leaving a field out matters beyond the request: useExpenseList.ts takes any `q` that isn't
  // undefined for a search, even an empty one.
  return {
    status: filters.statusFilter,
    source: filters.sourceFilter,
    kind: filters.kindFilter,
    sort: filters.sortBy,
    ...(ownCategoryFilter !== 'all' && { category: ownCategoryFilter }),
    ...(qbCategoryFilter !== 'all' && { qb_category: qbCategoryFilter }),
    ...(from && { from }),
    ...(to && { to }),
    ...(min && { min_amount: min }),
    ...(max && { max_amount: max }),
    ...(search && { q: search }),
  };
}
