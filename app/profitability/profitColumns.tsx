import { Confidential } from '#components/presentation/Confidential.tsx';
import { Money } from '#components/presentation/Money.tsx';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { formatClientProjectTitle } from '#core/lib/names.ts';
import type { MoneyKind } from '#core/records/amount.ts';
import type { Profit, ProjectProfit } from '#core/records/moneyReports.ts';
import type { Column } from '#ui/lists/column.ts';
import { formatHours } from './formatHours.ts';

/** What the report tells of each project, with the totals that the server gives below. */
export function profitColumns(totals: Profit): readonly Column<ProjectProfit>[] {
  return [
    {
      head: 'Project',
      width: 172,
      grows: true,
      onPhone: 'title',
      cell: ({ client_name, project_name }) => (
        <span className="text-13 leading-4">{formatClientProjectTitle(client_name, project_name)}</span>
      ),
      sum: () => 'Total',
    },
    amountColumn('Revenue', 'clientRate', totals, (profit) => profit.invoiced_revenue),
    amountColumn('Labor cost', 'workerRate', totals, (profit) => profit.labor_cost),
    amountColumn('Expense cost', 'workerRate', totals, (profit) => profit.expense_cost),
    {
      head: 'Profit',
      width: 124,
      kind: 'number',
      onPhone: 'key',
      cell: ({ profit }) => (
        <Money
          amount={profit}
          kind="profit"
          format="plain"
          className={`text-13 leading-4 font-semibold ${toneOf(profit)}`}
        />
      ),
      sum: () => <Money amount={totals.profit} kind="profit" format="plain" className={toneOf(totals.profit)} />,
    },
    {
      head: 'Margin',
      width: 80,
      kind: 'number',
      onPhone: 'third',
      cell: ({ margin_pct, profit }) => <Margin percent={margin_pct} className={toneOf(profit)} />,
      sum: () => <Margin percent={marginOf(totals)} />,
    },
    {
      head: 'Owner hrs',
      hint: "Hours of the company owner's personal time logged on this project",
      width: 92,
      kind: 'number',
      onPhone: 'third',
      cell: ({ owner_hours }) => hours(owner_hours),
      sum: () => hours(totals.owner_hours),
    },
    {
      head: '$ / owner hr',
      hint: 'Profit / Owner hrs — leverage of your personal time on this project',
      width: 116,
      kind: 'number',
      onPhone: 'third',
      cell: ({ profit_per_owner_hour: perHour }) => (
        <Money
          amount={perHour}
          kind="profit"
          format="plain"
          className={perHour === null ? 'text-ink-3' : toneOf(perHour)}
        />
      ),
      sum: () => <Money amount={totals.profit_per_owner_hour} kind="profit" format="plain" />,
    },
  ];
}

function amountColumn(
  head: string,
  kind: MoneyKind,
  totals: Profit,
  amountOf: (profit: Profit) => number | null,
): Column<ProjectProfit> {
  return {
    head,
    width: 124,
    kind: 'number',
    onPhone: 'third',
    cell: (row) => (
      <Money amount={amountOf(row)} kind={kind} format="plain" className={amountOf(row) === 0 ? 'text-ink-3' : ''} />
    ),
    sum: () => <Money amount={amountOf(totals)} kind={kind} format="plain" />,
  };
}

export const toneOf = (profit: number | null) => ((profit ?? 0) < 0 ? 'text-danger-ink' : 'text-success-ink');

const hours = (count: number | null) => (count ? formatHours(count) : '—');

function marginOf({ profit, invoiced_revenue: revenue }: Profit): number | null {
  return revenue ? Math.round(((profit ?? 0) / revenue) * 100) : null;
}

interface MarginProps {
  readonly percent: number | null;
  readonly className?: string;
}

function Margin({ percent, className }: MarginProps) {
  const { hideProfit } = usePresentationMode();
  return (
    <span className={className}>
      <Confidential isHidden={hideProfit}>{percent === null ? '—' : `${percent}%`}</Confidential>
    </span>
  );
}
