import { useCallback, useContext, useEffect, useState } from 'react';
import type { Timer } from '#core/records/timer.ts';
import { getSevenDaySummary, getTimers } from '#core/services/timers.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useLatest } from '../../hooks/useLatest.ts';
import { layInDay } from './layInDay.ts';
import type { WorkedDay } from './workedDays.ts';

/** Brings the state's timers up to a day, "YYYY-MM-DD", and gives the days up to it with their timers. */
export function useDayTimers(day: string) {
  const store = useContext(StoreContext)!;
  const begin = useLatest();
  const [summary, setSummary] = useState<readonly WorkedDay[]>([]);
  /** The days that the last answer and the last failure were for. */
  const [loaded, setLoaded] = useState<string>();
  const [failed, setFailed] = useState<string>();

  const load = useCallback(async () => {
    const isLatest = begin();
    const loadTimers = async () => {
      const before = store.now().timers;
      const answer = await getTimers({ date: day, timezone: Intl.DateTimeFormat().resolvedOptions().timeZone });
      if (!isLatest()) return;
      if (!answer.success) return setFailed(day);
      const { timers, other_timers, next_day_timers = [] } = answer;
      store.batch(() => {
        store.setItemFn('timers', (now) =>
          layInDay({ now, before }, day, [...timers, ...other_timers, ...next_day_timers]),
        );
        store.setItem('isTimersInitialLoading', false);
      });
      setLoaded(day);
    };
    const loadSummary = async () => {
      const answer = await getSevenDaySummary(day);
      if (!isLatest()) return;
      if (answer.success) setSummary(answer.last_seven_days_timers);
      else setFailed(day);
    };
    await Promise.all([loadTimers(), loadSummary()]);
  }, [store, begin, day]);
  useEffect(() => void load(), [load]);

  return {
    summary,
    isLoading: loaded !== day && failed !== day,
    hasFailed: failed === day,
    retry() {
      setFailed(undefined);
      void load();
    },
    /** The summary would bring a deleted timer back. */
    forget: useCallback((id: Timer['id']) => {
      const without = (timers: readonly Timer[]) => timers.filter((timer) => timer.id !== id);
      setSummary((days) => days.map((one) => ({ ...one, timers: without(one.timers) })));
    }, []),
  };
}
