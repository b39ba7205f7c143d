import { ChevronDown, ChevronRight } from 'lucide-react';
import { Money } from '#components/presentation/Money.tsx';
import { addAmounts } from '#core/lib/money.ts';
import type { BatchPreviewClient } from '#core/records/batchInvoice.ts';
import type { Column } from '#ui/lists/column.ts';
import { clientTotal, type ItemList, sumOf } from './batchChoice.ts';

export interface BatchRow {
  readonly id: BatchPreviewClient['client_id'];
  readonly client: BatchPreviewClient;
  /** The same with what is chosen of its expenses and recurring items. */
  readonly chosen: BatchPreviewClient;
  readonly isBilled: boolean;
  readonly isExpanded: boolean;
}

const hasItems = ({ expenses, recurring_items }: BatchPreviewClient) => expenses.length + recurring_items.length > 0;

export const batchColumns = (onToggle: (id: BatchRow['id']) => void): readonly Column<BatchRow>[] => [
  {
    head: () => <span className="md:pl-8">Client</span>,
    width: 184,
    grows: true,
    onPhone: 'title',
    cell: (row) => (
      <span className="flex items-start gap-2 max-md:flex-row-reverse">
        <Expander row={row} onToggle={onToggle} />
        <span
          className={`max-md:mr-auto ${row.isBilled ? 'font-medium' : 'text-ink-3'}`}
          title={row.client.billable_client_name ? `For ${row.client.client_name}` : undefined}
        >
          {row.client.billable_client_name || row.client.client_name}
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
