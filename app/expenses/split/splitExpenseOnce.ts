import { createOnce, keptAsText, type Unanswered } from '#core/api/createOnce.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Expense } from '#core/records/expense.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { type ExpenseSplit, getExpenses, splitExpense } from '#core/services/expenses.ts';
import { periodAround } from '../changes/periodAround.ts';

interface Split {
  readonly count: number;
  readonly drift_warning?: string | undefined;
  /** An earlier try without an answer had worked, and what was corrected since isn't in it. */
  readonly isFormer?: boolean;
}

/** Splits an expense once: without an answer, the list tells whether its parts are there. */
export function splitExpenseOnce(expense: Expense, unanswered: Unanswered<string>) {
  const split = createOnce<{ readonly splits: readonly ExpenseSplit[] }, Split>(
    async ({ splits }) => {
      const answer = await splitExpense(expense.id, splits);
      if (!answer.success) return (isUnanswered(answer) && (await findParts(expense))) || answer;
      const { children, drift_warning } = answer;
      return { success: true, count: children?.length ?? splits.length, drift_warning };
    },
    async (sent, wanted) => {
      const found = await findParts(expense);
      return found?.success ? { ...found, isFormer: !isEqualObject(sent, wanted) } : found;
    },
    keptAsText(unanswered),
  );
  return (splits: readonly ExpenseSplit[]) => split({ splits });
}

/** They have the day of the whole. */
async function findParts({ id, report_at }: Expense): Promise<ServiceResult<Split> | undefined> {
  const answer = await getExpenses({ status: 'all', ...periodAround([report_at]), limit: 1000, offset: 0 });
  if (!answer.success) return answer;
  const count = answer.rows.filter((row) => row.parent_expense_id === id).length;
  return count > 0 ? { success: true, count } : undefined;
}
