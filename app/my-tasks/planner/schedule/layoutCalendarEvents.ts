import { readEventTime } from '#core/lib/time.ts';
import type { CalendarEvent } from '#core/records/settings.ts';
import { formatClock, MIDNIGHT } from './clockTimes.ts';

export interface PlacedEvent {
  readonly event: CalendarEvent;
  /** Minutes after midnight. */
  readonly startMin: number;
  readonly endMin: number;
  /** Events that overlap, directly or through others, stand in columns side by side. */
  readonly column: number;
  readonly columns: number;
}

/** Places the events of a day. Those that end at midnight, all-day events among them, have no place among the hours. */
export function layoutCalendarEvents(events: readonly CalendarEvent[]): readonly PlacedEvent[] {
  const timed = events.flatMap((event) => {
    const { start, end, isNextDay } = timesOf(event);
    if (start === undefined || !end) return [];
    return { event, startMin: start, endMin: isNextDay ? MIDNIGHT : Math.max(end, start + 1) };
  });
  timed.sort((a, b) => a.startMin - b.startMin || a.endMin - b.endMin);

  const clusters: (typeof timed)[] = [];
  let latestEnd = 0;
  for (const each of timed) {
    if (clusters.length === 0 || each.startMin >= latestEnd) clusters.push([]);
    clusters.at(-1)!.push(each);
    latestEnd = Math.max(latestEnd, each.endMin);
  }
  return clusters.flatMap(inColumns);
}

function inColumns(cluster: readonly Omit<PlacedEvent, 'column' | 'columns'>[]): readonly PlacedEvent[] {
  const ends: number[] = [];
  const placed = cluster.map((each) => {
    const free = ends.findIndex((end) => end <= each.startMin);
    const column = free < 0 ? ends.length : free;
    ends[column] = each.endMin;
    return { ...each, column };
  });
  return placed.map((each) => ({ ...each, columns: ends.length }));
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
