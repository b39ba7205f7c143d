/*
 * Lists the events of one day with their times. An event that began before the day shows the day's
 * own start, because startOn never goes back past it.
 */
import type { CalendarEvent } from '#core/records/settings.ts';
import { startOn } from '../dates.ts';

interface DayEventsProps {
  readonly date: string;
  readonly events: readonly CalendarEvent[];
}

/** What stands in the person's calendar on a day. */
export function DayEvents({ date, events }: DayEventsProps) {
  return (
    <ul aria-label="Events" className="plan-events tlm-scrollbar">
      {events.map((event, at) => (
        <li key={at}>
          <time>{startOn(date, event)}</time>
          <span>{event.title}</span>
        </li>
      ))}
    </ul>
  );
}
