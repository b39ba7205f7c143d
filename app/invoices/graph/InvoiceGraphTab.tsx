import { useMemo, useState } from 'react';
import { periodText } from '#components/reports/periodText.ts';
import { ReportFailure } from '#components/reports/ReportFailure.tsx';
import { getInvoiceGraphData } from '#core/services/invoices.ts';
import { useIsSettling } from '#ui/hooks/useIsSettling.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { presetPeriod } from './graphPeriod.ts';
import { InvoiceChart } from './InvoiceChart.tsx';
import { MONTH_COLUMNS, type MonthRow, TOTAL } from './monthColumns.tsx';
import { monthFigures } from './monthFigures.ts';
import { PeriodTools } from './PeriodTools.tsx';

interface InvoiceGraphTabProps {
  /** It stays while another tab is in view. */
  readonly isShown: boolean;
  /** Counts what has changed on the page, such as invoices that were made: each time it loads again. */
  readonly changes: number;
}

const PAUSE_MS = 500;

const lookOf = ({ id }: MonthRow) => (id === TOTAL ? 'total' : undefined);

/** Costs, billed work and profit, month by month. */
export function InvoiceGraphTab({ isShown, changes }: InvoiceGraphTabProps) {
  const [period, setPeriod] = useState(() => presetPeriod('3months'));
  const { start: startDate, end: endDate } = period;
  const days = `${startDate} ${endDate}`;
  /** Quick choices send one request, and on its way to the day that is meant, a date may be another one. */
  const isSettling = useIsSettling(days, PAUSE_MS);
  const request = useRequest(isShown && !isSettling ? `${days} ${changes}` : undefined, async (signal) => {
    const answer = await getInvoiceGraphData({ startDate, endDate }, signal);
    return answer.success ? { ...answer, startDate, endDate } : answer;
  });
  const { data, previous, isLoading, failure, reload } = request;
  useRefetchOnReturn(() => void reload(), { minHiddenTime: 0, enabled: isShown });

  /** While another period loads, and when that fails, it is the one before. */
  const shown = data ?? previous;
  const { months, totals } = useMemo(
    () => (shown ? monthFigures(shown.data, shown.startDate, shown.endDate) : { months: undefined, totals: undefined }),
    [shown],
  );
  const rows = useMemo(
    () => months && (months.length > 0 ? [{ id: TOTAL, name: 'Total', figures: totals }, ...months.toReversed()] : []),
    [months, totals],
  );

  if (!isShown) return null;
  return (
    <>
      <PeriodTools period={period} onChange={setPeriod} isLoading={isLoading} />
      {failure !== undefined && (
        <ReportFailure
          what="the graph"
          failure={failure}
          shown={shown && periodText({ from: shown.startDate, to: shown.endDate })}
          onRetry={reload}
        />
      )}
      <div aria-busy={isLoading} className={`flex flex-col gap-3 ${months && isLoading ? 'opacity-60' : ''}`}>
        {months ? <InvoiceChart months={months} /> : isLoading && <div className="tlm-skeleton h-125" />}
        {(months || isLoading) && (
          <DataTable label="Months" columns={MONTH_COLUMNS} rows={rows} lookOf={lookOf} empty="No list exist" />
        )}
      </div>
    </>
  );
}
