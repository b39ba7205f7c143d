import { useCallback, useContext, useEffect, useState } from 'react';
import type { Timer } from '#core/records/timer.ts';
import { getSevenDaySummary, getTimers } from '#core/services/timers.ts';
import { mergeLoaded } from '#core/store/mergeLoaded.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useLatest } from '#ui/hooks/useLatest.ts';
import { useReconnect } from '#ui/hooks/useReconnect.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { dayOf } from '../dayOf.ts';
import type { Day } from './workedDays.ts';

/** Brings the state's timers up to a day, "YYYY-MM-DD", and to the six before it, which it gives. */
export function useDayTimers(day: string, today: string) {
  const store = useContext(StoreContext)!;
  const begin = useLatest();
  const [days, setDays] = useState<readonly Day[]>([]);
  /** The days that the last answer and the last failure were for. */
  const [loaded, setLoaded] = useState<string>();
  const [failed, setFailed] = useState<string>();

  const load = useCallback(async () => {
    const isLatest = begin();
    const before = store.now().timers;
    const takeOver = (answer: readonly Timer[], isCovered: (timer: Timer) => boolean) =>
      store.setItemFn('timers', (now) => mergeLoaded({ now, before }, answer, isCovered));

    const loadTimers = async () => {
      const answer = await getTimers({ date: day, timezone: Intl.DateTimeFormat().resolvedOptions().timeZone });
      if (!isLatest() || !answer.success) return answer.success;
      const { timers, other_timers, next_day_timers = [] } = answer;
      store.batch(() => {
        takeOver([...timers, ...other_timers, ...next_day_timers], (timer) => dayOf(timer) === day);
        store.setItem('isTimersInitialLoading', false);
      });
      setLoaded(day);
      return true;
    };
    const loadSummary = async () => {
      const answer = await getSevenDaySummary(day);
      if (!isLatest() || !answer.success) return answer.success;
      const summary = answer.last_seven_days_timers;
      // Its days are those of the company's zone, so the outer ones may lack some of the viewer's.
      const whole = summary.slice(1, -1).map(({ date }) => date);
      takeOver(
        summary.flatMap(({ timers }) => timers),
        (timer) => timer.status !== 'running' && whole.includes(dayOf(timer)),
      );
      setDays(summary);
      return true;
    };
    await Promise.all([loadTimers(), loadSummary()]).then((haveCome) => {
      if (isLatest()) setFailed(haveCome.includes(false) ? day : undefined);
    });
  }, [store, begin, day]);
  useEffect(() => void load(), [load, today]); // the server says which of the days is today
  // No event tells of timers that were deleted in another window.
  useRefetchOnReturn(() => void load(), { minHiddenTime: 3000 });
  useReconnect(() => void load());

  return {
    days,
    isLoading: loaded !== day && failed !== day,
    hasFailed: failed === day,
    retry() {
      setFailed(undefined);
      void load();
    },
  };
}
