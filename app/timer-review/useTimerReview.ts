import { useCallback, useRef, useState } from 'react';
import { useReportRequest } from '#components/reports/useReportRequest.ts';
import type { ServiceSuccess } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import { getInvoiceableTimers, type InvoiceableFilter } from '#core/services/timerLists.ts';

type Answer = Extract<Awaited<ReturnType<typeof getInvoiceableTimers>>, ServiceSuccess>;
type Change = (timers: readonly Timer[]) => readonly Timer[];

/** The time of a period with its contracts, as the server told it last and as it was changed since. */
export function useTimerReview() {
  const [period, setPeriod] = useState<Answer>();
  /** Whether another period was asked for than the one that is there. */
  const [isOther, setIsOther] = useState(true);
  const asked = useRef<InvoiceableFilter>({});
  /** Those made since the server was asked: its answer may be older. */
  const changes = useRef<Change[]>([]);

  const take = useCallback((answer: Answer) => {
    setPeriod({ ...answer, timers: changes.current.reduce((timers, change) => change(timers), answer.timers) });
    setIsOther(false);
  }, []);
  const { isLoading, ask, retry } = useReportRequest(getInvoiceableTimers, take);

  const changeTimers = useCallback((change: Change) => {
    changes.current.push(change);
    setPeriod((now) => now && { ...now, timers: change(now.timers) });
  }, []);

  function reload() {
    changes.current = [];
    void ask(asked.current);
  }

  return {
    period,
    /** While the same period is loaded again, its list stays in view. */
    isLoading: isLoading && isOther,
    retry,
    changeTimers,
    load(filter: InvoiceableFilter) {
      asked.current = filter;
      setIsOther(true);
      reload();
    },
    reload,
  };
}

export type ReviewedPeriod = Answer;
