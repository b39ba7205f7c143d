/*
 * Lets a row's own category be picked from a list, or filled with one click from the QuickBooks
 * category. Both ways end in save, which runs the request through sortExpense and passes the
 * category in the answer to remember. A failure is returned by save, not shown there: choose and
 * accept toast it, while askForCategory is given save itself and gets the result.
 */
import { Check } from 'lucide-react';
import { expenseEdits } from '#core/expenses/expenseEdits.ts';
import type { Expense } from '#core/records/expense.ts';
import { acceptExpenseCategory, type CategoryChoice, updateExpense } from '#core/services/expenses.ts';
import { useEdited } from '#core/store/useEdited.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { askForCategory } from '../categories/askForCategory.ts';
import { ASK_FOR_NAME, CategoryOptionList } from '../categories/CategoryOptionList.tsx';
import type { ExpenseCategories } from '../categories/useExpenseCategories.ts';
import { chosenCategory, newCategory } from '../changes/categoryChoice.ts';
import { sortExpense } from '../changes/sortExpense.ts';
import { nameOfExpense } from '../nameOfExpense.ts';

interface CategoryCellProps {
  readonly expense: Expense;
  readonly categories: ExpenseCategories;
}

/** The company's own category, and the way to take over what QuickBooks says. */
export function CategoryCell({ expense, categories }: CategoryCellProps) {
  const edited = useEdited(expenseEdits, expense.id, expense);
  const { category_id, category_name, quickbooks_category } = edited;
  const { own, options, remember } = categories;
  // A category missing from the own list gets an option of its own below. With own ids 1 and 2 and
  // category_id 7, the select would otherwise have no option for its value.
  const isListed = own.some(({ id }) => id === category_id);
  const name = nameOfExpense(expense);
  // Accepting is offered only while no own category is set, so it can't replace one that somebody
  // chose.
  const canAccept = !category_id && quickbooks_category;

  // Returns undefined on success and the failed answer otherwise. By default the choice is sent as
  // an update; accept swaps in its own request but shares all the rest.
  const save = async (choice: CategoryChoice, send = () => updateExpense(expense.id, { category_id: choice })) => {
    // A select hands over strings, so both sides are compared as text: '7' finds the id 7. A name
    // that isn't listed yet finds nothing and passes null.
    const known = own.find(({ id }) => String(id) === String(choice));
    const answer = await sortExpense(edited, chosenCategory(choice, known?.name ?? null), send);
    if (!answer.success) return answer;
    const { category_id: id, category_name: label } = answer.expense;
    // An answer without a category, as when it was cleared, leaves nothing to remember.
    if (id && label) remember({ id, name: label });
    return undefined;
  };
  const choose = async (choice: string) => {
    // This option is a request for a new name, not a category, so it must not reach save as a
    // choice.
    if (choice === ASK_FOR_NAME) return askForCategory(save);
    const failure = await save(choice as CategoryChoice);
    if (failure) toastFailure(failure, 'Save failed');
  };
  const accept = async () => {
    // The button is there only while canAccept holds, so the QuickBooks category is set.
    const failure = await save(newCategory(quickbooks_category!), () => acceptExpenseCategory(expense.id));
    if (failure) toastFailure(failure, "Couldn't accept category.");
  };

  return (
    <span className="flex items-center gap-1">
      <SelectInput
        isQuiet
        savesAtOnce
        className={`-my-1 -ml-2 max-w-[150px] min-w-0 flex-1 ${canAccept ? 'pr-1' : '-mr-2'} ${category_id ? 'text-ink' : 'text-ink-3'}`}
        aria-label={rowLabel('Category', name)}
        value={category_id ?? ''}
        onChange={({ target }) => void choose(target.value)}
      >
        <option value="">— None —</option>
        {category_id && !isListed && <option value={category_id}>{category_name || 'Category'}</option>}
        <CategoryOptionList options={options} />
      </SelectInput>
      {canAccept && (
        <button
          type="button"
          className="tlm-btn btn-secondary btn-sm -my-1 flex-none gap-1 px-1.5 text-11"
          aria-label={rowLabel(`Accept ${quickbooks_category}`, name)}
          onClick={() => void accept()}
        >
          <Check className="tlm-i tlm-i-14" /> Accept
        </button>
      )}
    </span>
  );
}
