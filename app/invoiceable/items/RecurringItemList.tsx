/*
 * Lists the recurring items of the store with their margins, to be corrected, deleted or ticked.
 * The ticks live in the parent's selection; the foot counts and sums the ticked items, and its
 * button bills them through useAddEntries, which can untick them by id. Expenses are passed in,
 * both for the margin column and for the form that opens in a row.
 */
import { useContext, useMemo } from 'react';
import { deleteItem } from '#components/invoices/items/deleteItem.ts';
import { RECURRING } from '#components/invoices/items/itemKinds.ts';
import { Money } from '#components/presentation/Money.tsx';
import { useProjectName } from '#components/projects/useProjectName.ts';
import { counted } from '#core/lib/counted.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { Expense } from '#core/records/expense.ts';
import type { RecurringItem } from '#core/records/invoice.ts';
import { StoreContext, useAppContext } from '#core/store/useAppContext.ts';
import { ListFoot } from '#ui/dialogs/ListDialog.tsx';
import type { Column } from '#ui/lists/column.ts';
import { EditableTable } from '#ui/lists/EditableTable.tsx';
import type { Selection } from '#ui/lists/useSelection.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import type { ItemsModalProps } from './itemsModal.ts';
import { MarginText } from './MarginText.tsx';
import { EDITED_RECURRING, RecurringItemForm } from './RecurringItemForm.tsx';
import { unchargedText } from './unchargedText.ts';
import { useAddEntries } from './useAddEntries.ts';

const nameOf = ({ description, id }: RecurringItem) => description || `item ${id}`;

/**
 * A function and not a constant, because the margin cells need the expenses.
 */
const columnsWith = (expenses: readonly Expense[]): readonly Column<RecurringItem>[] => [
  {
    head: 'Project',
    width: 150,
    grows: true,
    onPhone: 'whole',
    cell: ({ project_id }) => <ProjectName id={project_id} />,
  },
  { head: 'Description', width: 190, grows: true, onPhone: 'title', cell: ({ description }) => description },
  {
    head: 'Cost',
    width: 100,
    kind: 'number',
    onPhone: 'key',
    cell: ({ cost }) => <Money amount={cost} kind="clientRate" className="font-semibold" />,
  },
  {
    head: 'Margin',
    hint: 'Linked ongoing cost vs this recurring revenue. Red = thin margin / underwater.',
    width: 130,
    kind: 'number',
    onPhone: 'fact',
    // The whole item is passed, since the margin is worked out from it and the expenses together.
    cell: (item) => <MarginText item={item} expenses={expenses} />,
  },
];

/**
 * A cell is a plain function, so the hook that finds the name needs a component around it.
 */
function ProjectName({ id }: { readonly id: string }) {
  return useProjectName(id);
}

interface RecurringItemListProps extends Pick<ItemsModalProps, 'filter' | 'onAdded' | 'onClose'> {
  /**
   * Owned by the parent, so ticks are not lost when this list is unmounted.
   */
  readonly selection: Selection<RecurringItem['id']>;
  readonly expenses: readonly Expense[];
}

/** The amounts that are billed again and again, of which those that are due are ticked. */
export function RecurringItemList({ selection, expenses, ...props }: RecurringItemListProps) {
  const store = useContext(StoreContext)!;
  const { recurringItems } = useAppContext().state;
  // Keeps the same columns until the expenses change. This relies on the parent passing the same
  // array from render to render.
  const columns = useMemo(() => columnsWith(expenses), [expenses]);
  // Taken from the present items, so an id that is still selected after its item was deleted is
  // neither counted nor billed.
  const ticked = recurringItems.filter(({ id }) => selection.selected.has(id));
  // Filter and callbacks go straight through from the props. Unticking touches only the ids it is
  // given and leaves other ticks alone.
  const { isBusy, addEntries } = useAddEntries({ ...props, ticked, untick: (ids) => selection.select(ids, false) });
  // With items of 40 and 25 ticked, the foot shows a count of 2 and a sum of 65. With none ticked
  // it shows no text and the button is disabled, as it is while entries are being added. The
  // status role lets screen readers announce the changing sum.
  return (
    <>
      <EditableTable
        label="Recurring Items"
        columns={columns}
        rows={recurringItems}
        selection={{ ...selection, nameOf }}
        empty="No list exist"
        nameOf={nameOf}
        formName={EDITED_RECURRING}
        form={(item, close) => <RecurringItemForm item={item} expenses={expenses} onClose={close} />}
        onDelete={(item) => {
          // Built from the item before the deletion starts, while the row is still at hand, and
          // passed on as the message for deleteItem.
          const message = `Delete item successfully.${unchargedText(item)}`;
          void deleteItem(RECURRING, item, store, undefined, { message });
        }}
      />
      <ListFoot>
        <span className="order-first mr-auto text-12 text-ink-2" role="status">
          {ticked.length > 0 && (
            <>
              {counted(ticked.length, 'item')} ·{' '}
              <Money amount={addAmounts(ticked.map(({ cost }) => cost))} kind="clientRate" className="inline!" />
            </>
          )}
        </span>
        <button
          type="button"
          className="tlm-btn btn-primary"
          disabled={isBusy || ticked.length === 0}
          aria-busy={isBusy}
          onClick={() => void addEntries()}
        >
          {isBusy && <Spinner size="sm" />}
          Add Entries
        </button>
      </ListFoot>
    </>
  );
}
