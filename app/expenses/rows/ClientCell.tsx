import { useClient } from '#components/clients/useClient.ts';
import { expenseEdits } from '#core/expenses/expenseEdits.ts';
import type { Expense } from '#core/records/expense.ts';
import { useEdited } from '#core/store/useEdited.ts';

export function ClientCell({ expense }: { readonly expense: Expense }) {
  const { client_id } = useEdited(expenseEdits, expense.id, expense);
  const name = useClient(client_id)?.name;
  return (
    <span className="block truncate text-ink-2" title={name}>
      {name ?? '—'}
    </span>
  );
}
