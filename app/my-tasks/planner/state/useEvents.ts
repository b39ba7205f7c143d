import { useMemo } from 'react';
import { getCalendarEvents, getCalendarStatus } from '#core/services/calendar.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { addDays, daysFrom } from '../dates.ts';
import { eventsByDay } from './eventsByDay.ts';

const NONE = { events: [] };

/** What stands in the person's calendar on the days in view, of which `first` is the first one. */
export function useEvents(first: string) {
  const status = useRequest('calendar', getCalendarStatus);
  const isConnected = status.data?.connected;
  const days = useMemo(() => daysFrom(first), [first]);
  const request = useRequest(isConnected ? `events ${first}` : undefined, async () => {
    // With a day before and after them: the calendar's own days may begin and end at other times than the viewer's.
    return { success: true, events: await getCalendarEvents(addDays(first, -1), days.length + 2) };
  });
  useRefetchOnReturn(() => void Promise.all([status.reload(), isConnected && request.reload()]), { minHiddenTime: 0 });
  const { events } = (isConnected && (request.data ?? request.previous)) || NONE;
  return { isConnected, events: useMemo(() => eventsByDay(days, events), [days, events]) };
}
