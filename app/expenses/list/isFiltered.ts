import { type ExpenseFilters, USUAL_FILTERS } from './expenseFilters.ts';

/** Whether the filters leave something out, whatever the order. */
export const isFiltered = (filters: ExpenseFilters): boolean =>
  Object.entries({ ...filters, sortBy: USUAL_FILTERS.sortBy }).some(
    ([name, value]) => value !== USUAL_FILTERS[name as keyof ExpenseFilters],
  );
