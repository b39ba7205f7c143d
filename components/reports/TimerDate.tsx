import type { Timer } from '#core/records/timer.ts';
import { formatMoment } from './formatMoment.ts';

interface TimerDateProps {
  readonly timer: Pick<Timer, 'report_at' | 'invoiced_at'>;
}

/** When the work counts, and below it when it was invoiced for another moment. */
export function TimerDate({ timer: { report_at, invoiced_at } }: TimerDateProps) {
  return (
    <span className="contents whitespace-nowrap">
      {formatMoment(report_at)}
      {invoiced_at && invoiced_at !== report_at && (
        <small className="text-danger-ink">{formatMoment(invoiced_at)}</small>
      )}
    </span>
  );
}
