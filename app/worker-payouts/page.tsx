import { HandCoins } from 'lucide-react';
import { useMemo, useState } from 'react';
import { periodText } from '#components/reports/periodText.ts';
import { ReportFailure } from '#components/reports/ReportFailure.tsx';
import { useMoneyReport } from '#components/reports/useMoneyReport.ts';
import type { PayoutTotals, WorkerPayout } from '#core/records/moneyReports.ts';
import { getWorkerPayouts } from '#core/services/moneyReports.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { Sum, Sums } from '#ui/lists/Sums.tsx';
import { Payout, payoutColumns } from './payoutColumns.tsx';
import { type PayoutFilter, PayoutFilters } from './PayoutFilters.tsx';
import { type PayoutRow, payoutRows } from './payoutRows.ts';

const NOTHING: PayoutTotals = { workers: 0, task_count: 0, total_payout: 0 };

const getPayouts = ({ project, ...period }: PayoutFilter, signal: AbortSignal) =>
  getWorkerPayouts({ ...period, project_id: project?.id }, signal);

/** What the company owes its workers for tasks at a fixed price. */
export default function WorkerPayoutsPage() {
  const [filter, setFilter] = useState<PayoutFilter>({});
  const [opened, setOpened] = useState<ReadonlySet<WorkerPayout['company_user_id']>>(new Set());
  const { report, latest, shown, shownChoice, isLoading, failure, reload } = useMoneyReport(filter, getPayouts);
  const rows = useMemo(() => shown && payoutRows(shown.rows ?? [], opened), [shown, opened]);
  const columns = useMemo(() => payoutColumns(shown?.totals ?? NOTHING), [shown]);
  const totals = report && (report.totals ?? NOTHING);

  const toggle = (row: PayoutRow) => {
    if ('task' in row) return;
    const others = new Set(opened);
    if (!others.delete(row.company_user_id)) others.add(row.company_user_id);
    setOpened(others);
  };

  return (
    <main className="tlm-main flex flex-col gap-4">
      <header>
        <h1 className="text-20 font-semibold">Worker Payouts</h1>
        <p className="text-ink-3">
          Fixed payouts owed to each worker for completed, approved fixed-price tasks. Visibility only — this never
          bills the client or records a payment.
        </p>
      </header>
      <section
        aria-label="Payouts"
        className="tlm-card flex flex-wrap items-center justify-between gap-x-6 gap-y-3 p-3"
      >
        <PayoutFilters filter={filter} projects={latest?.projects ?? []} onChange={setFilter} />
        <Sums>
          <Sum name="Workers: " isLoading={isLoading}>
            {totals?.workers ?? '—'}
          </Sum>
          <Sum name="Tasks: " isLoading={isLoading}>
            {totals?.task_count ?? '—'}
          </Sum>
          <Sum name="Total payout: " isResult isLoading={isLoading}>
            {totals ? <Payout amount={totals.total_payout} /> : '—'}
          </Sum>
        </Sums>
      </section>
      <DataTable
        label="Worker payouts"
        columns={columns}
        rows={rows}
        lookOf={lookOf}
        onOpen={toggle}
        isLoading={isLoading}
        failure={
          failure && (
            <ReportFailure
              what="worker payouts"
              failure={failure}
              shown={shown && choiceText(shownChoice)}
              onRetry={reload}
            />
          )
        }
        empty={
          <span className="flex flex-col items-center gap-2 text-center">
            <HandCoins className="tlm-i tlm-i-20" />
            No approved worker payouts in this range.
          </span>
        }
      />
    </main>
  );
}

const lookOf = (row: PayoutRow) => ('task' in row ? 'part' : undefined);

const choiceText = ({ project, ...period }: PayoutFilter) =>
  `${periodText(period)} for ${project?.name ?? 'all projects'}`;
