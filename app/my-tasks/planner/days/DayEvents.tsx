import { readEventTime } from '#core/lib/time.ts';
import type { CalendarEvent } from '#core/records/settings.ts';

const startOf = ({ start }: CalendarEvent) => readEventTime(start)?.valueOf() ?? 0;
export const clockOf = ({ start }: CalendarEvent) => readEventTime(start)?.format('h:mm A') ?? '';

export const byStart = (events: readonly CalendarEvent[]) => events.toSorted((a, b) => startOf(a) - startOf(b));

/** What stands in the person's calendar on a day. */
export function DayEvents({ events }: { readonly events: readonly CalendarEvent[] }) {
  return (
    <ul aria-label="Events" className="plan-events tlm-scrollbar">
      {byStart(events).map((event, at) => (
        <li key={at}>
          <time>{clockOf(event)}</time>
          <span>{event.title}</span>
        </li>
      ))}
    </ul>
  );
}
