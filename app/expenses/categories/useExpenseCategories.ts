import type { ExpenseCategory } from '#core/records/expense.ts';
import type { CategoryChoice, CountedCategory } from '#core/services/expenses.ts';

/** What a category can be chosen from. */
export interface CategoryOptions {
  readonly mine: readonly { readonly value: CategoryChoice; readonly label: string }[];
  /** What QuickBooks calls expenses, and no category of the company's own is called. */
  readonly fromQb: readonly { readonly value: CategoryChoice; readonly label: string }[];
}

export interface ExpenseCategories {
  /** By name. */
  readonly own: readonly ExpenseCategory[];
  readonly options: CategoryOptions;
  /** Takes in one that was made with an expense. */
  readonly remember: (category: Partial<ExpenseCategory> | undefined) => void;
  readonly reload: () => Promise<void>;
}

/** The functions stay the same, and so do the lists while nothing changes. */
export function useExpenseCategories(_qbCategories: readonly CountedCategory[]): ExpenseCategories {
  return { own: [], options: { mine: [], fromQb: [] }, remember: () => {}, reload: async () => {} };
}
