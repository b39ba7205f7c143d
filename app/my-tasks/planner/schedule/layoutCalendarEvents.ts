import { type Dayjs, readDay, readEventTime } from '#core/lib/time.ts';
import type { CalendarEvent } from '#core/records/settings.ts';
import { formatClock, MIDNIGHT } from './clockTimes.ts';
import { type Placed, placeInColumns, type Span } from './placeInColumns.ts';

export interface PlacedEvent extends Span, Placed {
  readonly event: CalendarEvent;
}

/** Places the events of a day. Those that end at midnight, all-day events among them, have no place among the hours. */
export function layoutCalendarEvents(events: readonly CalendarEvent[], date: string): readonly PlacedEvent[] {
  const day = readDay(date);
  return placeInColumns(
    events.flatMap((event) => {
      const { start, end } = timesOf(event);
      if (!start || !end || minuteOf(end) === 0) return [];
      const startMin = start.isBefore(day, 'day') ? 0 : minuteOf(start);
      return { event, startMin, endMin: end.isAfter(day, 'day') ? MIDNIGHT : Math.max(minuteOf(end), startMin + 1) };
    }),
  );
}

/** "2:30 PM – 3:15 PM", also past midnight; with its days when it lasts longer than one. */
export function eventTimes(event: CalendarEvent): string {
  const { start, end } = timesOf(event);
  const isLong = start && end?.isAfter(start.add(1, 'day'));
  const write = (time: Dayjs | undefined) => {
    const clock = formatClock(time ? minuteOf(time) : 0);
    return isLong && time ? `${time.format('MMM D')}, ${clock}` : clock;
  };
  return `${write(start)} – ${write(end)}`;
}

const minuteOf = (time: Dayjs) => time.hour() * 60 + time.minute();

const timesOf = ({ start, end }: CalendarEvent) => ({ start: readEventTime(start), end: readEventTime(end) });
