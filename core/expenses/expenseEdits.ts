import type { Expense } from '../records/expense.ts';
import { Edits } from '../store/edits.ts';

/** What the person has changed of expenses and the server has not answered for yet. */
export const expenseEdits = new Edits<Expense>('expense');
