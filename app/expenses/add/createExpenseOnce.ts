import { createOnce, type Creation, keptAsText, type Unanswered } from '#core/api/createOnce.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Expense } from '#core/records/expense.ts';
import { createExpense, getExpenses } from '#core/services/expenses.ts';
import { periodAround } from '../changes/periodAround.ts';

type NewExpense = Parameters<typeof createExpense>[0];

interface Sent {
  readonly expense: NewExpense;
  /** The expenses of about that day that there were before. */
  readonly known: readonly Expense['id'][];
}

/** Adds an expense once, though the answer to a try may be lost. `onFound` gets one that has arrived, but is wanted otherwise by now. */
export async function createExpenseOnce(
  expense: NewExpense,
  unanswered: Unanswered<string>,
  onFound: (expense: Expense) => void,
): Promise<Creation<{ readonly expense?: Expense }>> {
  const tried = keptAsText<Sent>(unanswered);
  const before = await listAround(expense.report_at);
  if (!before.success) return { outcome: 'refused', answer: before };
  const create = createOnce<Sent, { readonly expense?: Expense }>(
    (sent) => createExpense(sent.expense),
    async (sent, wanted) => {
      const isSameDay = sent.expense.report_at === wanted.expense.report_at;
      const around = isSameDay ? before : await listAround(sent.expense.report_at);
      if (!around.success) return around;
      const made = around.rows.find((row) => !sent.known.includes(row.id) && isSame(row, sent.expense));
      if (!made) return undefined;
      if (isEqualObject(sent.expense, wanted.expense)) return { success: true, expense: made };
      tried.set(undefined); // what is wanted by now is another one
      onFound(made);
      return ownRefusal('What you sent before has been added after all. Add this one only if it is another.');
    },
    tried,
  );
  return create({ expense, known: before.rows.map(({ id }) => id) });
}

const listAround = (day: string) =>
  getExpenses({ status: 'all', source: 'manual', kind: 'all', sort: 'date', ...periodAround([day]) });

const isSame = (row: Expense, { expense, notes, report_at }: NewExpense) =>
  row.expense === expense && (row.notes ?? '') === notes && row.report_at.slice(0, 10) === report_at;
