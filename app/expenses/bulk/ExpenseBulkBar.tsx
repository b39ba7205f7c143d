import type { FunctionComponent } from 'react';
import type { Expense } from '#core/records/expense.ts';
import type { Project } from '#core/records/project.ts';
import type { Selection } from '#ui/lists/useSelection.ts';
import type { ExpenseCategories } from '../categories/useExpenseCategories.ts';
import type { ExpenseList } from '../list/useExpenseList.ts';

interface ExpenseBulkBarProps {
  readonly list: ExpenseList;
  readonly categories: ExpenseCategories;
  readonly projects: readonly Project[];
  /** It changes the ticked expenses that are listed, and leaves the others ticked. */
  readonly selection: Selection<Expense['id']>;
}

/** Changes all selected expenses at once. */
export const ExpenseBulkBar: FunctionComponent<ExpenseBulkBarProps> = () => null;
