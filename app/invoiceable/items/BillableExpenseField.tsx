/*
 * Offers the billable expenses of one project in an optional select and hands the chosen record,
 * not just its id, to the parent, which keeps the value. The request is made for the project id
 * that comes in, so the choices follow the project. The select stays disabled while they load, and
 * the hint below it tells of an empty list or a failure.
 */
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { type BillableExpense, getBillableExpenses } from '#core/services/invoiceableItems.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';

const NO_EXPENSES =
  'No billable expenses for this project. Imported QB expenses + manually-added ones show here once they exist and have remaining amortization budget.';
const NONE: readonly never[] = [];
/** Letters of an expense's notes. */
const SHOWN = 60;

interface BillableExpenseFieldProps {
  /** Empty for the expenses of all. */
  readonly projectId: string;
  readonly value: string;
  /**
   * Gets undefined for the blank option, since no id reads as an empty string.
   */
  readonly onChange: (expense: BillableExpense | undefined) => void;
}

/** The expense that an item pays back. */
export function BillableExpenseField({ projectId, value, onChange }: BillableExpenseFieldProps) {
  const moneyText = useMoneyText();
  const { data, isLoading, failure } = useRequest(`expenses of ${projectId}`, (signal) =>
    getBillableExpenses(projectId, signal),
  );
  const expenses = data?.expenses ?? NONE;
  // Data that has not arrived does not count as empty, so the notice does not flash up while
  // loading.
  const isEmpty = data !== undefined && expenses.length === 0;
  // A failure goes before the empty notice. With neither, the hint is false and the spread below
  // passes no hint at all.
  const hint = failure === undefined ? isEmpty && NO_EXPENSES : 'The expenses could not be loaded.';
  return (
    <FormField name="expense_id" label="Tied to expense (optional)" value={value} {...(hint && { hint })}>
      {(control) => (
        <SelectInput
          {...control}
          value={value}
          disabled={isLoading}
          onChange={({ target }) => onChange(expenses.find(({ id }) => String(id) === target.value))}
        >
          <option value="">— No expense linked —</option>
          {expenses.map(({ id, date, remaining, notes }) => (
            <option key={id} value={id}>
              {`${date} · ${moneyText(remaining, 'workerRate')} left · ${(notes ?? '').slice(0, SHOWN)}`}
            </option>
          ))}
        </SelectInput>
      )}
    </FormField>
  );
}
