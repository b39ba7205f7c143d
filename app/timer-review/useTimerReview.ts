import { useCallback, useEffect, useRef, useState } from 'react';
import type { Timer } from '#core/records/timer.ts';
import {
  type ContractHead,
  type ContractProgress,
  type EarlierTimers,
  getInvoiceableTimers,
  type InvoiceableFilter,
} from '#core/services/timerLists.ts';

/** What the server answered last. */
export interface ReviewedPeriod {
  readonly timers: readonly Timer[];
  /** By contract id, as the next one. */
  readonly contracts: Readonly<Record<string, ContractHead>>;
  readonly progress: Readonly<Record<string, ContractProgress>>;
  /** Dollars. */
  readonly voidedAmount: number;
  readonly earlier: EarlierTimers | null;
}

type Change = (timers: readonly Timer[]) => readonly Timer[];

/** The time of a period with its contracts. What was loaded last stays when an answer fails. */
export function useTimerReview() {
  const [period, setPeriod] = useState<ReviewedPeriod>();
  const [isLoading, setIsLoading] = useState(true);
  const [trouble, setTrouble] = useState<string>();
  const asked = useRef<InvoiceableFilter>({});
  const underWay = useRef<AbortController>(undefined);
  useEffect(() => () => underWay.current?.abort(), []);

  async function reload() {
    underWay.current?.abort();
    const request = new AbortController();
    underWay.current = request;
    const answer = await getInvoiceableTimers(asked.current, request.signal);
    if (request.signal.aborted) return; // a newer one is under way, or nobody is here any more
    setIsLoading(false);
    if (!answer.success) {
      if (!answer.senderGone) setTrouble(answer.message || 'The timers could not be loaded.');
      return;
    }
    setTrouble(undefined);
    setPeriod({
      timers: answer.timers,
      contracts: answer.contract_meta ?? {},
      progress: answer.contract_progress ?? {},
      voidedAmount: answer.voided_amount,
      earlier: answer.past_uninvoiced ?? null,
    });
  }

  function load(filter: InvoiceableFilter = asked.current) {
    asked.current = filter;
    setIsLoading(true);
    return reload();
  }

  const changeTimers = useCallback((change: Change) => {
    setPeriod((now) => now && { ...now, timers: change(now.timers) });
  }, []);

  return {
    period,
    isLoading,
    trouble,
    load,
    /** Asks once more, with the list in view meanwhile. */
    reload,
    changeTimers,
  };
}
