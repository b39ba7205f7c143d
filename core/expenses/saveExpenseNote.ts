import type { Expense } from '../records/expense.ts';
import type { ServiceResult } from '../records/result.ts';
import { updateExpense } from '../services/expenses.ts';
import { inOwnTurn } from '../session/inOwnTurn.ts';
import { saveTypedText } from '../session/saveTypedText.ts';
import { placeOf } from '../session/unsentKinds.ts';
import { takeExpenses } from './expenseLists.ts';
import { newestExpense } from './newestExpense.ts';

/** Where the last save failed. */
export const failedNotes = new Set<string>();

export const placeOfNote = (id: Expense['id']) => placeOf('expenseNote', id);

/** Saves the note that is typed, unless somebody else has changed it meanwhile. Resolves to what the server says then. */
export function saveExpenseNote(id: Expense['id']): Promise<ServiceResult<{ text: string }>> {
  const place = placeOfNote(id);
  return inOwnTurn(`expense ${id}`, async () => {
    let expense: Expense | undefined;
    const answer = await saveTypedText(
      place,
      async () => {
        const newest = await newestExpense(id);
        if (!newest.success) return newest;
        expense = newest.expense;
        return { success: true, text: expense.notes ?? '' };
      },
      (notes) => updateExpense(id, { notes }),
    );
    if (answer.success) failedNotes.delete(place);
    else failedNotes.add(place);
    if (answer.success && expense) takeExpenses([{ ...expense, notes: answer.text || null }]);
    return answer;
  });
}
