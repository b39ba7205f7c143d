/*
 * Says how an expense is shown in the import list, reading the QuickBooks record from `sent` in
 * each row. ExpenseImport adds the skip column after these.
 */
import { Money } from '#components/presentation/Money.tsx';
import type { QuickBooksExpense } from '#core/records/accounting.ts';
import type { Column } from '#ui/lists/column.ts';
import type { SkippableRow } from '../skipping/useSkippedRows.ts';

export const EXPENSE_COLUMNS: readonly Column<SkippableRow<QuickBooksExpense>>[] = [
  { head: 'Date', width: 112, onPhone: 'fact', cell: ({ sent: { date } }) => <span className="tlm-num">{date}</span> },
  {
    head: 'Vendor',
    width: 200,
    onPhone: 'title',
    // The mark explains why such a row starts out skipped.
    cell: ({ sent: { vendor, deleted_here } }) => (
      <>
        {vendor || <span className="text-ink-3">—</span>}
        {deleted_here && <small className="font-normal">Deleted here</small>}
      </>
    ),
  },
  {
    head: 'Description',
    width: 200,
    grows: true,
    onPhone: 'line',
    // Cut off at a fixed width, so the title keeps the full text within reach; an empty note
    // leaves the cell blank.
    cell: ({ sent: { note } }) =>
      note && (
        <span className="block max-w-70 truncate" title={note}>
          {note}
        </span>
      ),
  },
  {
    head: 'Amount',
    width: 112,
    kind: 'number',
    onPhone: 'key',
    cell: ({ sent: { amount } }) => <Money amount={amount} kind="workerRate" />,
  },
];
