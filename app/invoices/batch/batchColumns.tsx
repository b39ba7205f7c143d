import { ChevronDown, ChevronRight } from 'lucide-react';
import { Link } from 'react-router';
import { Money } from '#components/presentation/Money.tsx';
import { CLIENT_STATUS_TAGS } from '#core/clients/clientStatusTags.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { BatchPreviewClient } from '#core/records/batchInvoice.ts';
import type { Column } from '#ui/lists/column.ts';
import { clientTotal, type ItemList, sumOf } from './batchChoice.ts';
import type { BatchPeriod } from './defaultBatchPeriod.ts';

export interface BatchRow {
  readonly id: BatchPreviewClient['client_id'];
  readonly client: BatchPreviewClient;
  /** The same with what is chosen of its expenses and recurring items. */
  readonly chosen: BatchPreviewClient;
  readonly isBilled: boolean;
  readonly isExpanded: boolean;
}

const hasItems = ({ expenses, recurring_items }: BatchPreviewClient) => expenses.length + recurring_items.length > 0;

export const batchColumns = (
  onToggle: (id: BatchRow['id']) => void,
  period: BatchPeriod,
): readonly Column<BatchRow>[] => [
  {
    head: () => <span className="md:pl-8">Client</span>,
    width: 184,
    grows: true,
    onPhone: 'title',
    cell: (row) => (
      <span className="flex items-start gap-2 max-md:flex-row-reverse">
        <Expander row={row} onToggle={onToggle} />
        <span className="min-w-0 max-md:mr-auto">
          <span className={row.isBilled ? 'font-medium' : 'text-ink-3'}>
            {row.client.billable_client_name || row.client.client_name}
          </span>
          <ClientNotes client={row.client} period={period} />
        </span>
      </span>
    ),
    sum: () => <span className="md:pl-8">Selected total</span>,
  },
  {
    head: 'Timers',
    width: 108,
    kind: 'number',
    onPhone: 'third',
    cell: ({ client: { timer_count, timer_amount } }) => (
      <Part count={timer_count} amount={(timer_amount ?? 0) > 0 ? timer_amount : undefined} />
    ),
  },
  itemColumn('Expenses', 'expenses'),
  itemColumn('Recurring', 'recurring_items'),
  {
    head: () => 'Total',
    width: 96,
    kind: 'number',
    onPhone: 'key',
    cell: ({ chosen, isBilled }) => (
      <Money
        amount={clientTotal(chosen)}
        kind="clientRate"
        format="plain"
        className={isBilled ? 'font-semibold' : 'text-ink-3'}
      />
    ),
    sum: (rows) => (
      <Money
        amount={addAmounts(rows.filter((row) => row.isBilled).map((row) => clientTotal(row.chosen)))}
        kind="clientRate"
        format="plain"
        className="text-16 font-semibold"
      />
    ),
  },
  {
    head: 'Invoice #',
    width: 80,
    kind: 'number',
    onPhone: 'off',
    cell: ({ client }) => <span className="text-ink-3">#{client.next_invoice_id}</span>,
  },
];

function itemColumn(head: string, list: ItemList): Column<BatchRow> {
  return {
    head,
    width: 102,
    kind: 'number',
    onPhone: 'third',
    cell: ({ client, chosen }) =>
      client[list].length > 0 ? (
        <Part count={`${chosen[list].length}/${client[list].length}`} amount={sumOf(chosen[list])} />
      ) : (
        <span className="text-ink-3">—</span>
      ),
  };
}

interface ClientNotesProps {
  readonly client: BatchPreviewClient;
  readonly period: BatchPeriod;
}

/** Whose work a payer gets an invoice for, and why a client isn't billed unasked. */
function ClientNotes({ client, period }: ClientNotesProps) {
  const { client_id, client_name, client_status, billable_client_name, unrated_hours } = client;
  return (
    <>
      {billable_client_name && <small>for {client_name}</small>}
      {client_status === 'archived' && <small>{CLIENT_STATUS_TAGS.archived!.label}</small>}
      {unrated_hours ? (
        <small>
          <Link to={invoiceablePath(client_id, period)} className="tlm-target text-warning-ink underline">
            {unrated_hours} h without a rate
          </Link>
        </small>
      ) : undefined}
    </>
  );
}

/** Where the time of a client gets its rate, also what was reviewed. */
const invoiceablePath = (client: BatchPreviewClient['client_id'], { from, to }: BatchPeriod) =>
  `/invoiceable?${new URLSearchParams({ client, start: from, end: to, show_reviewed: '1' })}`;

interface PartProps {
  readonly count: number | string;
  readonly amount: number | null | undefined;
}

function Part({ count, amount }: PartProps) {
  return (
    <span className="whitespace-nowrap">
      <span className="text-ink-3">{count}</span>
      {amount !== undefined && (
        <>
          {' · '}
          <Money amount={amount} kind="clientRate" format="plain" />
        </>
      )}
    </span>
  );
}

interface ExpanderProps {
  readonly row: BatchRow;
  readonly onToggle: (id: BatchRow['id']) => void;
}

function Expander({ row: { id, client, isExpanded }, onToggle }: ExpanderProps) {
  if (!hasItems(client)) return <span className="w-6 flex-none max-md:hidden" />;
  const Icon = isExpanded ? ChevronDown : ChevronRight;
  return (
    <button
      type="button"
      aria-label={isExpanded ? 'Collapse' : 'Expand'}
      aria-expanded={isExpanded}
      className="tlm-btn btn-ghost btn-icon btn-sm -my-0.75 flex-none pointer-coarse:-my-1.75"
      onClick={() => onToggle(id)}
    >
      <Icon className="tlm-i tlm-i-14" />
    </button>
  );
}
