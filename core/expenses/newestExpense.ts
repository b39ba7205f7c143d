import type { Expense } from '../records/expense.ts';
import { getExpenseAmortization } from '../services/expenses.ts';

/** An expense as the server has it by now: not an older answer that is still under way. */
export const newestExpense = (id: Expense['id']) => getExpenseAmortization(id, new AbortController().signal);
