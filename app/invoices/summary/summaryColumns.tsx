/*
 * Defines the columns of the client summary: the name, a chart, one column per status and, on
 * demand, the profit. All but the profit are made once, when the module loads, and
 * `summaryColumns` puts them in order. The cells read rows whose figures are already those of the
 * chosen year, so they do no sums. Where a client has nothing to show for a status or the profit,
 * the cell stays empty.
 */
import { InvoiceBarStrip } from '#components/invoices/InvoiceBarStrip.tsx';
import { STATUS_COLORS } from '#components/invoices/statusColors.ts';
import { Money } from '#components/presentation/Money.tsx';
import { readableInk } from '#core/lib/colors.ts';
import type { InvoiceStatus } from '#core/records/invoice.ts';
import type { Column } from '#ui/lists/column.ts';
import type { SortedHead } from './sortClients.ts';
import type { SummaryRow } from './summaryLines.ts';

/**
 * Narrows the sort key to the heads that `sortClients` knows. The summary tab relies on this when
 * it casts the clicked key.
 */
interface SummaryColumn extends Column<SummaryRow> {
  readonly sortKey?: SortedHead;
}

const CLIENT: SummaryColumn = {
  head: 'Client',
  sortKey: 'name',
  width: 150,
  grows: true,
  onPhone: 'title',
  // A client that another one pays for is indented behind an arrow, as its row stands in the group
  // of its payer.
  cell: ({ name, isPaidFor }) => (
    <span className={`block text-13 ${isPaidFor ? 'pl-5' : 'font-medium'}`}>
      {isPaidFor && <span className="text-ink-3">↳ </span>}
      {name}
    </span>
  ),
};

const CHART: SummaryColumn = {
  head: 'Chart',
  width: 190,
  grows: true,
  onPhone: 'whole',
  // These are the single invoices of the chosen year, so the bars change with the year just as the
  // counts do.
  cell: ({ figures }) => (
    <div className="max-w-75">
      <InvoiceBarStrip details={figures.invoices} colors={STATUS_COLORS} />
    </div>
  ),
};

/**
 * Calls `statusColumn` before the line that defines it. This works for a function declaration; an
 * arrow function in a `const` would throw here.
 */
const STATUSES: readonly SummaryColumn[] = [
  statusColumn('Open', 'open', 'text-danger-ink'),
  statusColumn('Sent', 'sent', 'text-warning-ink'),
  statusColumn('Paid', 'paid', 'text-success-ink'),
  statusColumn('Voided', 'voided', 'text-info-ink'),
];

/**
 * The ink is passed as a whole class name, because Tailwind finds classes by reading the source
 * text and would miss one put together from parts.
 */
function statusColumn(head: string, status: InvoiceStatus, ink: string): SummaryColumn {
  return {
    head,
    sortKey: status,
    width: 120,
    kind: 'number',
    onPhone: 'third',
    // Picks the total of this column's status out of the figures. Three invoices read "3/" and
    // then their amount; with none the cell is `false`, which React leaves blank.
    cell: ({ figures: { [status]: total } }) =>
      total.count > 0 && (
        <span className={`text-13 whitespace-nowrap ${ink}`}>
          {total.count}/<Money amount={total.amount} kind="clientRate" className="font-semibold" />
        </span>
      ),
  };
}

/** `profitHead` is that of the column with each client's profit, which is there on demand. */
export function summaryColumns(profitHead: string | undefined, isDark: boolean): readonly SummaryColumn[] {
  if (profitHead === undefined) return [CLIENT, CHART, ...STATUSES];
  // The ink depends on the background, so the columns have to be made again when the theme
  // changes.
  const color = readableInk('#7f7fbf', isDark ? '#191b22' : 'white');
  const profit: SummaryColumn = {
    head: () => profitHead, // stays above the rows on phones
    sortKey: 'profit',
    width: 150,
    kind: 'number',
    onPhone: 'key',
    // Losses are shown too; only 0 leaves the cell empty, the same clients that `sortClients` puts
    // last.
    cell: ({ figures }) =>
      figures.profit !== 0 && (
        <span style={{ color }}>
          <Money amount={figures.profit} kind="profit" className="text-13" />
        </span>
      ),
  };
  return [CLIENT, CHART, profit, ...STATUSES];
}
