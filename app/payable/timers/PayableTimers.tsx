/*
 * Shows payable timers in a table with the bulk actions above it. The table gets them newest
 * first, while the actions get just the ticked ones in the order they came in. Both work on one
 * selection, so what the actions untick is unticked in the table too. Reviews from a row's button
 * and changes from the bulk actions both reach the list through `changeTimers`.
 */
import { HandCoins } from 'lucide-react';
import { type ReactNode, useMemo } from 'react';
import { timerName } from '#components/reports/timerName.ts';
import { useTimerReview } from '#components/reports/useTimerReview.ts';
import type { Timer } from '#core/records/timer.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import type { Selection } from '#ui/lists/useSelection.ts';
import { BulkActions } from './BulkActions.tsx';
import { payableColumns } from './payableColumns.tsx';
import type { TimerChanges } from './useBulkSteps.ts';

/**
 * `deselect` isn't asked for, as it is made below from the selection.
 */
interface PayableTimersProps extends Pick<TimerChanges, 'changeTimers' | 'refresh' | 'onPaid'> {
  /** In the order of the answer; none until there is one. */
  readonly timers: readonly Timer[] | undefined;
  readonly isLoading: boolean;
  readonly failure: ReactNode;
  readonly selection: Selection<Timer['id']>;
  readonly onOpen: (timer: Timer) => void;
}

/** The timers with what they earned, and what can be done with those that are ticked. */
export function PayableTimers({ timers, selection, changeTimers, refresh, onPaid, ...table }: PayableTimersProps) {
  const { selected, select } = selection;
  // A ticked id that is no longer listed drops out here, so no action gets it.
  const chosen = useMemo(() => timers?.filter(({ id }) => selected.has(id)), [timers, selected]);
  // `toSorted` makes a copy, so `timers` keeps its order. The swapped arguments put the latest
  // first.
  const newestFirst = useMemo(() => timers?.toSorted((a, b) => compare(b.report_at, a.report_at)), [timers]);
  const review = useTimerReview(changeTimers);
  const columns = useMemo(() => payableColumns(review), [review]);
  return (
    <section aria-label="Timers" className="tlm-card flex flex-col">
      <BulkActions
        timers={chosen}
        changeTimers={changeTimers}
        refresh={refresh}
        onPaid={onPaid}
        deselect={(ids) => select(ids, false)}
      />
      <DataTable
        label="Timers"
        className="border-line md:rounded-b-card md:border-t"
        columns={columns}
        rows={newestFirst}
        selection={{ ...selection, nameOf: timerName }}
        empty={
          <div className="tlm-empty">
            <HandCoins className="tlm-i" />
            No data available
          </div>
        }
        {...table}
      />
    </section>
  );
}

/** Written instants of the same form. */
const compare = (one: string, other: string) => (one < other ? -1 : Number(one > other));
