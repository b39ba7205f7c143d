import { useCallback, useEffect, useRef, useState } from 'react';
import { useEndedReview } from '#components/reports/useEndedReview.ts';
import type { Timer } from '#core/records/timer.ts';
import { getPayableTimers, type PayablePeriod } from '#core/services/timerLists.ts';
import { takeLoaded } from '#core/store/takeLoaded.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { applyFilter, type PayableChoice, queryOf, showPayment, showPeriod } from './payableChoice.ts';
import type { FilteredTab } from './PayableFilterPanel.tsx';

/** The timers that the page lists. The payments that come with them go into the store. */
export function usePayableList() {
  const { getItem, setItem, setItemFn } = useAppContext();
  const [choice, setChoice] = useState<PayableChoice>();
  const { data, previous, failure, isLoading, reload, change } = useRequest(
    choice && String(choice.load),
    async (signal) => {
      const before = getItem('payments');
      const answer = await getPayableTimers(queryOf(choice!), signal);
      if (!answer.success) return answer;
      if (!signal.aborted) setItemFn('payments', (now) => takeLoaded(answer.payments, now, before));
      return { ...answer, choice: choice! };
    },
  );

  useEndedReview(data?.timers, () => void reload());

  const isGone = useRef(false); // what takes a step back may be pressed on another page
  useEffect(() => {
    isGone.current = false;
    return () => {
      isGone.current = true;
      setItem('payments', []); // they would stand below the choices of the next visit
    };
  }, [setItem]);

  return {
    choice,
    /** After a failure what stood there before, which is of another choice. */
    answer: data ?? (failure === undefined ? undefined : previous),
    isStale: data === undefined,
    isLoading,
    failure,
    reload,
    /** After a change: lists by the filter, without taking the present list away where it is the same. */
    refresh: useSteadyCallback(() => {
      if (isGone.current) return;
      if (choice?.payment) setChoice(showPeriod(choice));
      else void reload();
    }),
    changeTimers: useCallback(
      (edit: (timers: readonly Timer[]) => readonly Timer[]) => change((now) => ({ ...now, timers: edit(now.timers) })),
      [change],
    ),
    setFilter: (filter: PayablePeriod, tab: FilteredTab) => setChoice((now) => applyFilter(now, filter, tab)),
    showPaidBy: (payment: PayableChoice['payment']) => setChoice((now) => now && showPayment(now, payment)),
    showPeriod: () => setChoice((now) => now && showPeriod(now)),
  };
}
export type PayableList = ReturnType<typeof usePayableList>;
