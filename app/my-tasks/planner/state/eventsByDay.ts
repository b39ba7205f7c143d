import { type Dayjs, readDay, readEventTime } from '#core/lib/time.ts';
import type { CalendarEvent } from '#core/records/settings.ts';

/** The events of each of some days, "YYYY-MM-DD" on the viewer's clock, sorted by time. One may last for several days. */
export function eventsByDay(
  days: readonly string[],
  events: readonly CalendarEvent[],
): ReadonlyMap<string, readonly CalendarEvent[]> {
  const spans = events
    .flatMap((event) => {
      const start = readEventTime(event.start);
      return start ? { event, start, end: readEventTime(event.end) ?? start } : [];
    })
    .sort((one, other) => one.start.valueOf() - other.start.valueOf());
  return new Map(
    days.map((day) => {
      const midnight = readDay(day)!;
      const isOn = ({ start, end }: { readonly start: Dayjs; readonly end: Dayjs }) =>
        start.isSame(midnight, 'day') || (start.isBefore(midnight) && end.isAfter(midnight));
      return [day, spans.filter(isOn).map(({ event }) => event)];
    }),
  );
}
