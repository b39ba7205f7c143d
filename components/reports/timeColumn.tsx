import { timeToDecimal, timeToString } from '#core/lib/durations.ts';
import type { Timer } from '#core/records/timer.ts';
import type { Column } from '#ui/lists/column.ts';
import { totalTime } from './totalTime.ts';
import { TotalTime } from './TotalTime.tsx';

/** The time of each timer, below it what its invoice says instead, and the time of all in the head. */
export const timeColumn: Column<Timer> = {
  head: (timers, isLoading) => <TotalTime seconds={timers && totalTime(timers)} isLoading={isLoading} />,
  width: 120,
  kind: 'number',
  cell: ({ duration, invoice_duration }) => (
    <>
      {timeToString(duration)} ({timeToDecimal(duration)})
      {invoice_duration !== null && invoice_duration !== duration && (
        <small className="text-danger-ink">{timeToString(invoice_duration)}</small>
      )}
    </>
  ),
};
