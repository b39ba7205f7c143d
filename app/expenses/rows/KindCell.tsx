/*
 * Shows the kind of an expense in a select and saves another choice at once through changeExpense,
 * reading the edited version of the row so that a fresh choice is what it displays.
 */
import { expenseEdits } from '#core/expenses/expenseEdits.ts';
import type { Expense, ExpenseKind } from '#core/records/expense.ts';
import { useEdited } from '#core/store/useEdited.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { changeExpense } from '../changes/changeExpense.ts';
import { EXPENSE_KINDS } from '../expenseKinds.ts';
import { nameOfExpense } from '../nameOfExpense.ts';

export function KindCell({ expense }: { readonly expense: Expense }) {
  const edited = useEdited(expenseEdits, expense.id, expense);
  // The empty option differs between the two arguments: 'No kind set' gives kind '' in the first
  // and null in the second. A real kind such as 'owner_draw' is the same in both.
  const choose = (kind: ExpenseKind | '') => changeExpense(edited, { kind }, { kind: kind || null });
  return (
    <SelectInput
      isQuiet
      savesAtOnce
      className={`max-md:min-h-8 ${edited.kind ? 'text-ink' : 'text-ink-3'}`}
      aria-label={rowLabel('Kind', nameOfExpense(expense))}
      value={edited.kind ?? ''}
      onChange={({ target }) => void choose(target.value as ExpenseKind | '')}
    >
      <option value="">No kind set</option>
      {EXPENSE_KINDS.map(({ value, label }) => (
        <option key={value} value={value}>
          {label}
        </option>
      ))}
    </SelectInput>
  );
}
