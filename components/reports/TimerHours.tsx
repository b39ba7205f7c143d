import { timeToHours, timeToString } from '#core/lib/durations.ts';
import type { Timer } from '#core/records/timer.ts';

/** A timer's time as tracked, and below it as invoiced where that differs. */
export function TimerHours({ timer }: { readonly timer: Timer }) {
  const { duration, invoice_duration, invoice_time_rounded } = timer;
  const hours = timeToHours(duration);
  const invoicedHours = invoice_duration === null ? hours : timeToHours(invoice_duration);
  return (
    <>
      {timeToString(duration)} ({invoice_time_rounded ?? 0})
      {invoicedHours !== hours && <small className="text-danger-ink">{invoicedHours}</small>}
    </>
  );
}
