import type { Records } from '../../records.ts';
import { nextId } from '../../rows.ts';

/** Never that of a deleted one, which pages may still name. */
export const nextExpenseId = ({ expenses, deletedExpenses }: Records): number =>
  nextId([...expenses, ...deletedExpenses]);
