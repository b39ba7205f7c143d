import { readEventTime } from '#core/lib/time.ts';
import type { CalendarEvent } from '#core/records/settings.ts';
import { formatClock, MIDNIGHT } from './clockTimes.ts';
import { type Placed, placeInColumns, type Span } from './placeInColumns.ts';

export interface PlacedEvent extends Span, Placed {
  readonly event: CalendarEvent;
}

/** Places the events of a day. Those that end at midnight, all-day events among them, have no place among the hours. */
export function layoutCalendarEvents(events: readonly CalendarEvent[]): readonly PlacedEvent[] {
  return placeInColumns(
    events.flatMap((event) => {
      const { start, end, isNextDay } = timesOf(event);
      if (start === undefined || !end) return [];
      return { event, startMin: start, endMin: isNextDay ? MIDNIGHT : Math.max(end, start + 1) };
    }),
  );
}

/** "2:30 PM – 3:15 PM", also past midnight. */
export function eventTimes(event: CalendarEvent): string {
  const { start = 0, end = 0 } = timesOf(event);
  return `${formatClock(start)} – ${formatClock(end)}`;
}

function timesOf(event: CalendarEvent) {
  const [start, end] = [readEventTime(event.start), readEventTime(event.end)];
  return {
    start: start && start.hour() * 60 + start.minute(),
    end: end && end.hour() * 60 + end.minute(),
    isNextDay: Boolean(start && end?.isAfter(start, 'day')),
  };
}
