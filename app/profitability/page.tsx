import { TrendingUp } from 'lucide-react';
import { useMemo, useState } from 'react';
import { PeriodFields } from '#components/reports/PeriodFields.tsx';
import { periodText } from '#components/reports/periodText.ts';
import { ReportFailure } from '#components/reports/ReportFailure.tsx';
import { useMoneyReport } from '#components/reports/useMoneyReport.ts';
import { now } from '#core/lib/time.ts';
import type { Profit } from '#core/records/moneyReports.ts';
import { getProfitPerProject, type Period } from '#core/services/moneyReports.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { HowItIsComputed } from './HowItIsComputed.tsx';
import { profitColumns } from './profitColumns.tsx';
import { ProfitTotals } from './ProfitTotals.tsx';
import { type ProfitSort, sortProfits } from './sortProfits.ts';

const SORTS: readonly (readonly [ProfitSort, string])[] = [
  ['profit', 'Total profit ↓'],
  ['owner_hour_efficiency', 'Profit per owner hour ↓'],
];

const NO_PROFIT: Profit = {
  invoiced_revenue: 0,
  labor_cost: 0,
  expense_cost: 0,
  profit: 0,
  owner_hours: 0,
  profit_per_owner_hour: null,
};

/** What each project earned and cost in a period. */
export default function ProfitabilityPage() {
  const [period, setPeriod] = useState<Period>(lastThreeMonths);
  const [sort, setSort] = useState<ProfitSort>('profit');
  const { report, shown, shownChoice, isLoading, failure, reload } = useMoneyReport(period, getProfitPerProject);
  const rows = useMemo(() => {
    const projects = shown?.rows?.map((row) => ({ ...row, id: row.project_id })) ?? [];
    return shown && sortProfits(projects, sort);
  }, [shown, sort]);
  const columns = useMemo(() => profitColumns(shown?.totals ?? NO_PROFIT), [shown]);

  return (
    <main className="tlm-main flex flex-col gap-4">
      <header>
        <h1 className="text-20 font-semibold">Profitability</h1>
        <p className="text-ink-3">
          Per-project margin: invoiced revenue minus labor cost minus expense cost. Sorted by profit descending — money
          losers sit at the bottom.
        </p>
      </header>
      <section aria-label="Period" className="tlm-card flex flex-wrap items-center justify-between gap-x-6 gap-y-3 p-3">
        <PeriodFields label="Period:" period={period} onChange={setPeriod} />
        <ProfitTotals totals={report && (report.totals ?? NO_PROFIT)} isLoading={isLoading} />
      </section>
      <div className="flex flex-wrap items-center gap-2 text-12 text-ink-3">
        <span aria-hidden="true">Sort:</span>
        <fieldset className="tlm-segments" aria-label="Sort">
          {SORTS.map(([key, title]) => (
            <button
              key={key}
              type="button"
              className="tlm-segment"
              aria-pressed={sort === key}
              onClick={() => setSort(key)}
            >
              {title}
            </button>
          ))}
        </fieldset>
      </div>
      <DataTable
        label="Projects"
        columns={columns}
        rows={rows}
        isLoading={isLoading}
        failure={
          failure && (
            <ReportFailure
              what="profitability data"
              failure={failure}
              shown={shown && periodText(shownChoice)}
              onRetry={reload}
            />
          )
        }
        empty={
          <span className="flex flex-col items-center gap-2 text-center">
            <TrendingUp className="tlm-i tlm-i-20" />
            No projects with revenue, labor, or expenses in this period.
          </span>
        }
      />
      <HowItIsComputed />
    </main>
  );
}

function lastThreeMonths(): Period {
  return { from: now().subtract(3, 'month').format('YYYY-MM-DD'), to: now().format('YYYY-MM-DD') };
}
