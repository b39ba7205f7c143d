import type { CalendarEvent } from '#core/records/settings.ts';
import { clockTime } from '../dates.ts';

/** What stands in the person's calendar on a day. */
export function DayEvents({ events }: { readonly events: readonly CalendarEvent[] }) {
  return (
    <ul aria-label="Events" className="plan-events tlm-scrollbar">
      {events.map((event, at) => (
        <li key={at}>
          <time>{clockTime(event.start)}</time>
          <span>{event.title}</span>
        </li>
      ))}
    </ul>
  );
}
