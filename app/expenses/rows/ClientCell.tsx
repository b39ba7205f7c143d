/*
 * Names the client of an expense, found from the project and client in its edited version, or
 * shows a dash where none is known.
 */
import { expenseEdits } from '#core/expenses/expenseEdits.ts';
import type { Expense } from '#core/records/expense.ts';
import { useEdited } from '#core/store/useEdited.ts';
import { useClientOfExpense } from './useClientOfExpense.ts';

export function ClientCell({ expense }: { readonly expense: Expense }) {
  const name = useClientOfExpense(useEdited(expenseEdits, expense.id, expense))?.name;
  return (
    <span className="block truncate text-ink-2" title={name}>
      {name ?? '—'}
    </span>
  );
}
