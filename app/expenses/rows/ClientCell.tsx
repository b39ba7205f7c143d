import { expenseEdits } from '#core/expenses/expenseEdits.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Expense } from '#core/records/expense.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useEdited } from '#core/store/useEdited.ts';

export function ClientCell({ expense }: { readonly expense: Expense }) {
  const { client_id } = useEdited(expenseEdits, expense.id, expense);
  const { state } = useAppContext();
  const name = state.clients.find(({ id }) => sameId(id, client_id))?.name;
  return (
    <span className="block truncate text-ink-2" title={name}>
      {name ?? '—'}
    </span>
  );
}
