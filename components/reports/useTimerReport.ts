import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import type { ServiceSuccess } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import { getInvoiceableTimers, type InvoiceableFilter } from '#core/services/timerLists.ts';
import { START_STATE } from '#core/store/state.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { useEndedReview } from './useEndedReview.ts';

export type TimerReport = Extract<Awaited<ReturnType<typeof getInvoiceableTimers>>, ServiceSuccess> & {
  /** What it was asked for. */
  readonly filter: InvoiceableFilter;
};

/** The time that a report's filter panel asks for. Until that is there, `answer` is the report before it. */
export function useTimerReport(always?: Pick<InvoiceableFilter, 'personal_tz'>) {
  const [filter, setFilter] = useState<InvoiceableFilter>();
  const { data, previous, change, ...state } = useRequest(filter && JSON.stringify(filter), async (signal) => {
    const answer = await getInvoiceableTimers({ ...filter, ...always }, signal);
    return answer.success ? { ...answer, filter: filter! } : answer;
  });
  const changeTimers = useCallback(
    (edit: (timers: readonly Timer[]) => readonly Timer[]) => change((now) => ({ ...now, timers: edit(now.timers) })),
    [change],
  );
  useNewTerms(() => void state.reload());
  useEndedReview(data?.timers, () => void state.reload());
  return { ...state, answer: data ?? previous, isStale: data === undefined, filter, setFilter, changeTimers };
}

/** Owners may decide in another window in which zone days are counted, and what AI-assisted time costs. */
function useNewTerms(onChanged: () => void): void {
  const ownZone = useSelect('userData', (session) => session?.companyUser.timezone || ''); // a new member's comes after the report
  const terms = useSelect('companySettings', (settings) => {
    return settings === START_STATE.companySettings
      ? ''
      : `${settings.timezone} ${settings.ai_time_multiplier} ${ownZone}`;
  });
  const former = useRef(terms);
  const tell = useEffectEvent(onChanged);
  useEffect(() => {
    if (former.current && former.current !== terms) tell();
    former.current = terms;
  }, [terms]);
}
