/*
 * Describes the columns of the invoice list: how wide each one is, where it goes on a phone and
 * how its cell is drawn from an invoice. The hook takes the page's callbacks, passes them to
 * `columnsWith` and keeps the array it gets until one of the callbacks changes. Some cells draw
 * text themselves, others hand the invoice to a cell component. The status, note and actions cells
 * also get callbacks, and through these a change or a click goes back to the page.
 */
import { useMemo } from 'react';
import { InvoiceText } from '#components/invoices/edits/InvoiceText.tsx';
import { readDay } from '#core/lib/time.ts';
import type { Invoice, InvoiceNumber } from '#core/records/invoice.ts';
import type { Column } from '#ui/lists/column.ts';
import type { ChangedInvoice } from '../changedInvoice.ts';
import { CreatedCell } from './CreatedCell.tsx';
import { AmountCell, ProfitCell } from './MoneyCells.tsx';
import { RowActions } from './RowActions.tsx';
import { StatusCell } from './StatusCell.tsx';

/** What a row of the list leads to. Keep the same functions. */
export interface InvoiceRowSteps {
  readonly onOpenPaymentModal: (invoice: Invoice) => void;
  readonly onOpenNoteModal: (invoice: Invoice) => void;
  /**
   * Takes the number, not the record as the two above do, since the actions cell passes on nothing
   * but `invoice_id`.
   */
  readonly onOpenInvoiceModal: (number: InvoiceNumber) => void;
  /** Gets what the server has taken. */
  readonly onUpdateItem: (changed: ChangedInvoice) => void;
}

/** What the list tells of an invoice, and what can be done with it there. */
export function useInvoiceColumns({
  onOpenPaymentModal,
  onOpenNoteModal,
  onOpenInvoiceModal,
  onUpdateItem,
}: InvoiceRowSteps): readonly Column<Invoice>[] {
  // The four functions are compared one by one, so a new object around the same functions does no
  // harm. A function made anew on each render would give new columns each time.
  return useMemo(
    () => columnsWith({ onOpenPaymentModal, onOpenNoteModal, onOpenInvoiceModal, onUpdateItem }),
    [onOpenPaymentModal, onOpenNoteModal, onOpenInvoiceModal, onUpdateItem],
  );
}

/**
 * Columns without a `sortKey`, such as the note and the actions, name no field to sort by. `Day`
 * is defined further down, which works because cells are drawn only after the module has loaded.
 */
const columnsWith = (steps: InvoiceRowSteps): readonly Column<Invoice>[] => [
  {
    head: 'Status',
    sortKey: 'status',
    width: 108,
    onPhone: 'subtitle',
    cell: (invoice) => <StatusCell invoice={invoice} steps={steps} />,
  },
  {
    head: '#',
    sortKey: 'invoice_id',
    width: 72,
    onPhone: 'end',
    // Below the `md` width CSS writes a "#" before the number, so 1024 reads #1024; on wider
    // screens the number stands alone under its head.
    cell: ({ invoice_id }) => <span className="font-medium max-md:before:content-['#']">{invoice_id}</span>,
  },
  {
    head: 'Start Date',
    sortKey: 'start_date',
    width: 108,
    onPhone: 'third',
    cell: ({ start_date }) => <Day text={start_date} />,
  },
  {
    head: 'End Date',
    sortKey: 'end_date',
    width: 104,
    onPhone: 'third',
    cell: ({ end_date }) => <Day text={end_date} />,
  },
  {
    head: 'Recipient',
    sortKey: 'recipient',
    width: 140,
    grows: true,
    onPhone: 'title',
    // An invoice without a client shows just its projects. The position serves as key because two
    // projects may have the same name.
    cell: ({ client, projects }) => (
      <>
        {client && <strong className="text-13 leading-4 font-semibold">{client.name}</strong>}
        {projects.map(({ name }, at) => (
          <small key={at} className="font-normal">
            {name}
          </small>
        ))}
      </>
    ),
  },
  {
    head: 'Profit',
    sortKey: 'profit',
    width: 112,
    kind: 'number',
    onPhone: 'third',
    cell: (invoice) => <ProfitCell invoice={invoice} />,
  },
  {
    head: 'Amount',
    sortKey: 'total',
    width: 124,
    kind: 'number',
    onPhone: 'key',
    cell: (invoice) => <AmountCell invoice={invoice} />,
  },
  {
    head: 'Note',
    width: 204,
    grows: true,
    onPhone: 'foot',
    // The text field is told the invoice by `invoice_id`, but the change handed back names it by
    // `id` and carries nothing but the note.
    cell: ({ id, invoice_id, note }) => (
      <InvoiceText
        number={invoice_id}
        field="note"
        label={`Note: ${invoice_id}`}
        placeholder="Note"
        stored={note}
        onStored={(saved) => steps.onUpdateItem({ id, note: saved })}
        failureText="Failed to update note."
        className="max-h-30 min-h-10 max-md:-my-2 max-md:py-3"
      />
    ),
  },
  {
    head: 'Payment Notes',
    width: 128,
    onPhone: 'fact',
    cell: ({ payment_notes }) => payment_notes,
  },
  {
    head: 'Created',
    sortKey: 'created_at',
    width: 104,
    onPhone: 'fact',
    cell: (invoice) => <CreatedCell invoice={invoice} />,
  },
  {
    head: <span className="block text-right">Actions</span>,
    width: 124,
    kind: 'controls',
    onPhone: 'end',
    // Gets one callback instead of all the steps: opening the invoice is all these buttons need
    // from the page.
    cell: ({ invoice_id }) => <RowActions number={invoice_id} onOpen={steps.onOpenInvoiceModal} />,
  },
];

/**
 * Without a day to read, `?.` skips the formatting and a dash is shown. The first of May 2026
 * reads "May 01 2026".
 */
const Day = ({ text }: { readonly text: string | null }) => (
  <span className="whitespace-nowrap">{readDay(text)?.format('MMM DD YYYY') ?? '—'}</span>
);
