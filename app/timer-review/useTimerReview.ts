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
  /** Those made since the server was asked: its answer may be older. */
  const changes = useRef<Change[]>([]);

  const take = useCallback((answer: Answer) => {
    setPeriod({ ...answer, timers: changes.current.reduce((timers, change) => change(timers), answer.timers) });
  }, []);
  const { isLoading, ask, refresh, retry } = useReportRequest(getInvoiceableTimers, take);

  const changeTimers = useCallback((change: Change) => {
    changes.current.push(change);
    setPeriod((now) => now && { ...now, timers: change(now.timers) });
  }, []);

  return {
    period,
    isLoading,
    retry,
    changeTimers,
    load(filter: InvoiceableFilter) {
      changes.current = [];
      void ask(filter);
    },
    reload() {
      changes.current = [];
      refresh();
    },
  };
}

export type ReviewedPeriod = Answer;
