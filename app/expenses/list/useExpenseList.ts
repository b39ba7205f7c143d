import type { Expense, ExpenseTotals } from '#core/records/expense.ts';
import type { CountedCategory } from '#core/services/expenses.ts';
import type { MoreState } from '#ui/loading/usePages.ts';
import { type ExpenseFilters, USUAL_FILTERS } from './expenseFilters.ts';

/** The company's expenses, as far as they are loaded, and what follows from changes made anywhere on the page. */
export interface ExpenseList {
  readonly filters: ExpenseFilters;
  readonly change: (changes: Partial<ExpenseFilters>) => void;
  /** None until the first are loaded. */
  readonly rows: readonly Expense[] | undefined;
  /** Of all that match, loaded or not. */
  readonly totals: ExpenseTotals | undefined;
  readonly matching: number;
  /** What QuickBooks calls the company's expenses. */
  readonly qbCategories: readonly CountedCategory[];
  readonly isLoading: boolean;
  readonly failure: string | undefined;
  readonly more: MoreState | undefined;
  /** What the server has of some expenses by now: their rows follow, and the figures above them load again. */
  readonly take: (changed: readonly Expense[]) => void;
  /** For one that is deleted. */
  readonly remove: (expense: Expense) => void;
  /** Loads all pages that are there anew, in their place. */
  readonly reload: () => Promise<void>;
}

/** The functions stay the same. */
export function useExpenseList(): ExpenseList {
  const nothing = () => {};
  return {
    filters: USUAL_FILTERS,
    change: nothing,
    rows: undefined,
    totals: undefined,
    matching: 0,
    qbCategories: [],
    isLoading: true,
    failure: undefined,
    more: undefined,
    take: nothing,
    remove: nothing,
    reload: async () => {},
  };
}
