/*
 * Requests the pay log of each of the last three months on its own, sums it up by person, and
 * shows all of them in one table. The columns are built from the rows, because the bars of all
 * rows share one scale. A skeleton stands there until every month has either data or a failure.
 */
import { useMemo, useState } from 'react';
import { AvatarSkeleton } from '#components/people/AvatarSkeleton.tsx';
import { monthPeriod } from '#components/reports/filters/reportPeriods.ts';
import { readDay } from '#core/lib/time.ts';
import { getPayLog } from '#core/services/workerPayments.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { insightColumns } from './insightColumns.tsx';
import { insightRows, type PaidMonth } from './insightRows.ts';
import { payByMember } from './payByMember.ts';

const LOADING = [
  {
    id: 'loading',
    wide: (
      <div className="flex flex-col gap-2" aria-busy="true" aria-label="Loading">
        {[1, 2, 3, 4].map((row) => (
          <AvatarSkeleton key={row} width="100%" height={65} />
        ))}
      </div>
    ),
  },
];

/** What each worker was paid in the last three months, and what is still owed. */
export function PayableInsight() {
  const [one, two, three] = [usePaidMonth(1), usePaidMonth(2), usePaidMonth(3)];
  // The array is new on each render, so the months themselves are the dependencies; each is
  // memoized by `usePaidMonth`.
  const rows = useMemo(() => insightRows([one, two, three]), [one, two, three]);
  const columns = useMemo(() => insightColumns(rows), [rows]);
  const isLoading = [one, two, three].some(({ members, failure }) => !members && !failure);
  return (
    <DataTable
      label="Paid in the last months"
      className="tlm-card [&_td]:align-middle [&_tr:has(+tr_[data-person]):not(:has([data-person]))>td]:border-field"
      columns={columns}
      rows={isLoading ? LOADING : rows}
    />
  );
}

/** The payments of a month, counted back from the present one. */
function usePaidMonth(monthsBack: number): PaidMonth {
  // The period is fixed at the first render, so an open page keeps its months when a new one
  // begins.
  const [{ startDate, endDate }] = useState(() => monthPeriod(monthsBack));
  const { data, failure, reload } = useRequest(startDate, (signal) => getPayLog(startDate, endDate, signal));
  // A failure is passed on only without data, since the table would show it in place of the bars.
  return useMemo(
    () => ({
      name: readDay(startDate)!.format('YYYY/MMM'),
      members: data && payByMember(data.logs),
      failure: data ? undefined : failure,
      reload,
    }),
    [startDate, data, failure, reload],
  );
}
