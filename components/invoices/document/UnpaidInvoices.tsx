/*
 * Lists the other unpaid invoices of a client, or draws nothing when there are none. Each invoice
 * is first made into a row with an `id` and a place, from which the fixed columns then draw their
 * cells. The link opens a new tab, so the document at hand stays open.
 */
import { ExternalLink } from 'lucide-react';
import { invoicePath } from '#core/lib/invoices/invoicePath.ts';
import { readDay } from '#core/lib/time.ts';
import type { UnpaidInvoice } from '#core/services/invoices.ts';
import type { Column } from '#ui/lists/column.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { InvoiceMoney } from './InvoiceMoney.tsx';

interface Row extends UnpaidInvoice {
  /**
   * Holds the same value as `invoice_id`.
   */
  readonly id: UnpaidInvoice['invoice_id'];
  /** From 1. */
  readonly place: number;
}

/**
 * Needs nothing from the component, so it stands outside and is the same array in each render.
 */
const COLUMNS: readonly Column<Row>[] = [
  { head: 'No', cell: ({ place }) => place, onPhone: 'off' },
  { head: 'Invoice #', cell: ({ invoice_id }) => invoice_id, onPhone: 'title' },
  { head: 'Amount', kind: 'number', cell: ({ total }) => <InvoiceMoney amount={total} />, onPhone: 'key' },
  { head: 'Start Date', cell: ({ start_date }) => <Day of={start_date} />, onPhone: 'fact' },
  { head: 'End Date', cell: ({ end_date }) => <Day of={end_date} />, onPhone: 'fact' },
  { head: 'Status', cell: ({ status }) => status.toUpperCase(), onPhone: 'subtitle' },
  { head: 'Notes', cell: ({ note }) => note, onPhone: 'line' },
  {
    head: 'View',
    kind: 'controls',
    onPhone: 'end',
    // An icon alone has no text, so the label names the link by its invoice. `noopener` keeps the
    // new tab from reaching this window through `window.opener`.
    cell: ({ invoice_id }) => (
      <a
        href={invoicePath(invoice_id)}
        target="_blank"
        rel="noopener noreferrer"
        aria-label={`View invoice ${invoice_id}`}
        className="tlm-btn btn-ghost btn-icon btn-sm"
      >
        <ExternalLink className="tlm-i tlm-i-14" />
      </a>
    ),
  },
];

/**
 * Keeps a date on one line: March 5, 2024 reads "Mar 05 2024". Where `readDay` gives nothing, the
 * span stays empty.
 */
function Day({ of }: { readonly of: string | null }) {
  return <span className="whitespace-nowrap">{readDay(of)?.format('MMM DD YYYY')}</span>;
}

/** What else the client owes. */
export function UnpaidInvoices({ invoices }: { readonly invoices: readonly UnpaidInvoice[] }) {
  if (invoices.length === 0) return null;
  const rows = invoices.map((invoice, at) => ({ ...invoice, id: invoice.invoice_id, place: at + 1 }));
  return (
    <section>
      <h2 className="mb-1 text-12 font-semibold">Other Unpaid Invoices (doesn't print)</h2>
      <DataTable label="Other unpaid invoices" columns={COLUMNS} rows={rows} />
    </section>
  );
}
