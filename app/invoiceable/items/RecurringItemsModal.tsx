/*
 * Shows the recurring items in a dialog with a list tab and an add tab. The dialog requests the
 * expenses and keeps those that can still be linked, then gives the same rows to the list, for
 * margins, and to the form, for its choices.
 */
import type { RecurringItem } from '#core/records/invoice.ts';
import { getExpenses } from '#core/services/expenses.ts';
import { ListDialog } from '#ui/dialogs/ListDialog.tsx';
import { hasFormDraft } from '#ui/forms/useFormDraft.ts';
import { type Selection, useSelection } from '#ui/lists/useSelection.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import type { ItemsModalProps } from './itemsModal.ts';
import { NEW_RECURRING, RecurringItemForm } from './RecurringItemForm.tsx';
import { RecurringItemList } from './RecurringItemList.tsx';

/** Amounts that are billed again and again. The page has loaded them into the store. */
export function RecurringItemsModal({ isOpen, ...props }: ItemsModalProps) {
  const selection = useSelection<RecurringItem['id']>(); // outlives the openings
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <RecurringDialog {...props} selection={selection} />
    </FadeOut>
  );
}

interface RecurringDialogProps extends Omit<ItemsModalProps, 'isOpen'> {
  readonly selection: Selection<RecurringItem['id']>;
}

/**
 * One constant array, so that the list's memoized columns are not rebuilt on each render before
 * the expenses arrive.
 */
const NONE: readonly never[] = [];

function RecurringDialog({ onClose, selection, ...list }: RecurringDialogProps) {
  const { data } = useRequest('expenses', async () => {
    const answer = await getExpenses({ status: 'all' });
    // A refusal is passed on as it came, since it has no rows to filter.
    if (!answer.success) return answer;
    // Fully amortized expenses are dropped, as are those with nothing above zero. An expense of
    // 100 without a remaining amount stays, because its full amount counts.
    const rows = answer.rows.filter(
      (row) => !row.fully_amortized && (Number(row.remaining_amount) > 0 || Number(row.expense) > 0),
    );
    return { ...answer, rows };
  });
  const expenses = data?.rows ?? NONE;
  // Does not wait for the expenses: until they are loaded, both tabs work with an empty list of
  // them. A kept draft of a new item opens the add tab first.
  return (
    <ListDialog
      title="Recurring Items"
      className="w-[800px]"
      onClose={onClose}
      start={hasFormDraft(NEW_RECURRING) ? 'Add Item' : 'List'}
      tabs={[
        {
          title: 'List',
          content: <RecurringItemList {...list} selection={selection} expenses={expenses} onClose={onClose} />,
        },
        { title: 'Add Item', content: <RecurringItemForm expenses={expenses} onClose={onClose} /> },
      ]}
    />
  );
}
