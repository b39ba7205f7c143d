/*
 * Describes the import of invoices to SkippingImport: where rows are read and sent, which are
 * blocked or start skipped, and how they are shown. An invoice whose customer isn't linked can't
 * be chosen, while one whose number is taken here is left out until somebody includes it.
 */
import { Money } from '#components/presentation/Money.tsx';
import { counted } from '#core/lib/counted.ts';
import type { QuickBooksInvoice } from '#core/records/accounting.ts';
import { commitQuickBooksInvoices, type Counts, previewQuickBooksInvoices } from '#core/services/quickBooksImport.ts';
import { Found } from '../Found.tsx';
import { NotImported } from './NotImported.tsx';
import type { SkippingKind } from './SkippingImport.tsx';

type InvoiceCounts = Counts<'fetched' | 'already_imported' | 'customer_not_linked'>;

/**
 * A status without an entry gets no class and keeps the ordinary text colour.
 */
const STATUS_COLOURS: Readonly<Record<string, string>> = { paid: 'text-success-ink', overdue: 'text-danger-ink' };

export const INVOICES: SkippingKind<QuickBooksInvoice, InvoiceCounts> = {
  noun: 'invoice',
  preview: previewQuickBooksInvoices,
  commit: commitQuickBooksInvoices,
  idOf: ({ qb_id }) => qb_id,
  // Takes away the button, so the row can't be included before its customer is imported.
  isBlocked: ({ customer_not_linked }) => customer_not_linked,
  blockedText: 'Skipped (no client)',
  // Only sets the first choice; unlike a blocked row, this one keeps its button.
  startsSkipped: ({ same_number }) => Boolean(same_number),
  // Invoice number 8 is read as "Include #8"; without a number the customer's name tells the
  // buttons apart.
  nameOf: ({ invoice_number, qb_customer_name }) => (invoice_number ? `#${invoice_number}` : qb_customer_name),
  summary: ({ fetched, already_imported, customer_not_linked }) => (
    <>
      Fetched {counted(fetched ?? 0, 'invoice')} from QuickBooks.
      <Found count={already_imported}>already imported (skipped).</Found>
      <Found count={customer_not_linked} warning="can't be imported yet">
        — their QuickBooks customer hasn't been imported into Tallowmere. Run the customer import first.
      </Found>
    </>
  ),
  columns: [
    {
      head: 'Invoice #',
      width: 112,
      onPhone: 'fact',
      cell: ({ sent: { invoice_number } }) =>
        invoice_number ? <span className="tlm-num">{invoice_number}</span> : <span className="text-ink-3">—</span>,
    },
    {
      head: 'Date',
      width: 112,
      onPhone: 'fact',
      cell: ({ sent: { date } }) => <span className="tlm-num">{date}</span>,
    },
    {
      head: 'Customer',
      width: 200,
      grows: true,
      onPhone: 'title',
      // Without a client here, the QuickBooks name stands in with a warning. A blocked row doesn't
      // mention the taken number, since including it isn't possible anyway.
      cell: ({ isBlocked, sent: { tallowmere_client_name, qb_customer_name, same_number } }) => (
        <>
          {tallowmere_client_name || <NotImported>{qb_customer_name} (not imported)</NotImported>}
          {!isBlocked && same_number && <SameNumber invoice={same_number} />}
        </>
      ),
    },
    {
      head: 'Total',
      width: 112,
      kind: 'number',
      onPhone: 'key',
      // A total of "1234.5" comes out as $1234.50, with no thousands separator.
      cell: ({ sent: { total } }) => <Money amount={total} kind="clientRate" format="plain" />,
    },
    {
      head: 'Status',
      width: 96,
      onPhone: 'fact',
      cell: ({ sent: { status } }) => <span className={STATUS_COLOURS[status]}>{status}</span>,
    },
  ],
};

/** Why an invoice isn't imported unless somebody wants it: which one has its number here. */
const SameNumber = ({ invoice }: { readonly invoice: NonNullable<QuickBooksInvoice['same_number']> }) => (
  <small className="font-normal">
    Number taken here: <Money amount={invoice.total} kind="clientRate" format="plain" />
    {invoice.client_name && ` to ${invoice.client_name}`}
    {invoice.status === 'voided' && ', voided'}
  </small>
);
