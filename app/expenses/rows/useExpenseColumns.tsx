import type { Expense } from '#core/records/expense.ts';
import type { Project } from '#core/records/project.ts';
import type { Column } from '#ui/lists/column.ts';
import type { ExpenseCategories } from '../categories/useExpenseCategories.ts';
import type { ExpenseList } from '../list/useExpenseList.ts';

interface ExpenseSteps {
  readonly list: ExpenseList;
  readonly categories: ExpenseCategories;
  /** Those that can be picked. */
  readonly projects: readonly Project[];
  readonly onSplit: (expense: Expense) => void;
  /** Opens "Where this expense went". */
  readonly onShowBilled: (expense: Expense) => void;
}

/** They stay the same while nothing changes that all rows show. */
export function useExpenseColumns(_steps: ExpenseSteps): readonly Column<Expense>[] {
  return [];
}
