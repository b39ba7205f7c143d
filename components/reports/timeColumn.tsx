import { timeToDecimal, timeToString } from '#core/lib/durations.ts';
import type { Timer } from '#core/records/timer.ts';
import type { Column } from '#ui/lists/column.ts';
import { totalTime } from './totalTime.ts';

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

interface TotalTimeProps {
  readonly seconds: number | undefined;
  readonly isLoading: boolean;
}

function TotalTime({ seconds, isLoading }: TotalTimeProps) {
  const known = seconds === undefined ? '—' : `${timeToString(seconds)}(${timeToDecimal(seconds)})`;
  return (
    <span className="block md:py-1.5">
      Time
      <br />
      {isLoading ? <span className="tlm-skeleton is-figure" /> : known}
    </span>
  );
}
