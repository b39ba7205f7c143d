import { useContext } from 'react';
import type { Timer } from '#core/records/timer.ts';
import { getSevenDaySummary, getTimers } from '#core/services/timers.ts';
import { mergeLoaded } from '#core/store/mergeLoaded.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useReconnect } from '#ui/hooks/useReconnect.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { dayOf } from '../dayOf.ts';
import type { Day } from './workedDays.ts';

const NONE: readonly Day[] = [];

/** Brings the state's timers up to a day, "YYYY-MM-DD", and to the six before it, which it gives. */
export function useDayTimers(day: string, today: string) {
  const store = useContext(StoreContext)!;
  const key = `${day}, while it is ${today}`; // the server says which of the days is today

  /** Notes which timers there are now. What it returns merges an answer into them. */
  const beginMerge = () => {
    const before = store.now().timers;
    return (answer: readonly Timer[], isCovered: (timer: Timer) => boolean) =>
      store.setItemFn('timers', (now) => mergeLoaded({ now, before }, answer, isCovered));
  };

  const timers = useRequest(key, async (signal) => {
    const merge = beginMerge();
    const { timeZone: timezone } = Intl.DateTimeFormat().resolvedOptions();
    const answer = await getTimers({ date: day, timezone }, signal);
    if (answer.success && !signal.aborted) {
      merge(
        [...answer.timers, ...answer.other_timers, ...(answer.next_day_timers ?? [])],
        (timer) => dayOf(timer) === day,
      );
      store.setItem('isTimersInitialLoading', false);
    }
    return answer;
  });

  const week = useRequest(key, async (signal) => {
    const merge = beginMerge();
    const answer = await getSevenDaySummary(day, signal);
    if (answer.success && !signal.aborted) {
      const days = answer.last_seven_days_timers;
      // Its days are those of the company's zone, so the outer ones may lack some of the viewer's.
      const whole = days.slice(1, -1).map(({ date }) => date);
      merge(
        days.flatMap((each) => each.timers),
        (timer) => timer.status !== 'running' && whole.includes(dayOf(timer)),
      );
    }
    return answer;
  });

  const reload = () => Promise.all([timers.reload(), week.reload()]);
  // No event tells of timers that were deleted in another window.
  useRefetchOnReturn(() => void reload(), { minHiddenTime: 3000 });
  useReconnect(() => void reload());

  return {
    days: (week.data ?? week.previous)?.last_seven_days_timers ?? NONE,
    areDaysLoading: week.isLoading,
    isLoading: timers.isLoading,
    hasFailed: timers.failure !== undefined || week.failure !== undefined,
    reload,
  };
}
