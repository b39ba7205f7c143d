import { useMemo, useState } from 'react';
import { isRefused } from '#core/api/isRefused.ts';
import { getCalendarEvents, getCalendarStatus } from '#core/services/calendar.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { addDays, daysFrom } from '../dates.ts';
import { eventsByDay } from './eventsByDay.ts';

const NONE = { events: [] };

/** What stands in the person's calendar on the days in view, of which `first` is the first one. */
export function useEvents(first: string) {
  const [mayHaveOne, setMayHaveOne] = useState(true);
  const status = useRequest('calendar', async (signal) => {
    const answer = await getCalendarStatus(signal);
    setMayHaveOne(answer.success || !isRefused(answer));
    return answer;
  });
  const isConnected = status.data?.connected;
  const days = useMemo(() => daysFrom(first), [first]);
  const request = useRequest(isConnected ? `events ${first}` : undefined, (signal) =>
    // With a day before and after them: the calendar's own days may begin and end at other times than the viewer's.
    getCalendarEvents(addDays(first, -1), days.length + 2, signal),
  );
  const reload = useSteadyCallback(async () => {
    await Promise.all([status.reload(), isConnected && request.reload()]);
  });
  useRefetchOnReturn(() => void reload(), { minHiddenTime: 0 });
  const { events } = (isConnected && (request.data ?? request.previous)) || NONE;
  const isUnread =
    isConnected === undefined
      ? mayHaveOne && status.failure !== undefined
      : isConnected && request.failure !== undefined; // who has none misses nothing when that can't be asked again
  return { isConnected, isUnread, reload, events: useMemo(() => eventsByDay(days, events), [days, events]) };
}
