import { useMemo } from 'react';
import { readEventTime } from '#core/lib/time.ts';
import type { CalendarEvent } from '#core/records/settings.ts';
import { getCalendarEvents, getCalendarStatus } from '#core/services/calendar.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

const DAYS = 7;

/** What stands in the person's calendar from today on, each day sorted by time. */
export function useWeekEvents(today: string) {
  const { data, previous, reload } = useRequest(today, async () => {
    const { connected } = await getCalendarStatus();
    return { success: true, isConnected: connected, events: connected ? await getCalendarEvents(today, DAYS) : [] };
  });
  useRefetchOnReturn(() => void reload(), { minHiddenTime: 0 });
  const { isConnected, events } = data ?? previous ?? { isConnected: undefined, events: undefined };
  return { isConnected, events: useMemo(() => groupByDay(events ?? []), [events]) };
}

function groupByDay(events: readonly CalendarEvent[]): ReadonlyMap<string, readonly CalendarEvent[]> {
  const byDay = new Map<string, CalendarEvent[]>();
  const startOf = ({ start }: CalendarEvent) => readEventTime(start)?.valueOf() ?? 0;
  for (const event of events.toSorted((a, b) => startOf(a) - startOf(b))) {
    const day = readEventTime(event.start)?.format('YYYY-MM-DD') ?? '';
    byDay.set(day, [...(byDay.get(day) ?? []), event]);
  }
  return byDay;
}
