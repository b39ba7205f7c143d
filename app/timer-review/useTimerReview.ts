import { useCallback, useRef, useState } from 'react';
import { useReportRequest } from '#components/reports/useReportRequest.ts';
import type { ServiceSuccess } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import { getInvoiceableTimers, type InvoiceableFilter } from '#core/services/timerLists.ts';

type Answer = Extract<Awaited<ReturnType<typeof getInvoiceableTimers>>, ServiceSuccess>;

/** The time of a period with its contracts, as the server told it last and as it was changed since. */
export function useTimerReview() {
  const [period, setPeriod] = useState<Answer>();
  const { isLoading, ask, retry } = useReportRequest(getInvoiceableTimers, setPeriod);
  const asked = useRef<InvoiceableFilter>({});
  const [isSame, setIsSame] = useState(false);

  const changeTimers = useCallback((change: (timers: readonly Timer[]) => readonly Timer[]) => {
    setPeriod((now) => now && { ...now, timers: change(now.timers) });
  }, []);

  return {
    period,
    /** Another period is under way; while the same one is loaded again, its list stays in view. */
    isLoading: isLoading && !isSame,
    retry,
    changeTimers,
    load(filter: InvoiceableFilter) {
      asked.current = filter;
      setIsSame(false);
      void ask(filter);
    },
    reload() {
      setIsSame(true);
      void ask(asked.current);
    },
  };
}

export type ReviewedPeriod = Answer;
