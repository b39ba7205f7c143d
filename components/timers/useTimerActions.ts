import { useMemo } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Timer } from '#core/records/timer.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { restartTimer, startProjectTimer, stopTimer, type TimerStart } from '#core/services/timers.ts';
import { upsert } from '#core/store/lists.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

/** A changed timer, and the others that changed with it: nobody works on two things at once. */
interface TimerAnswer {
  readonly timer: Timer;
  readonly timers?: readonly Timer[];
}

/**
 * Starts, resumes and stops the person's timers and takes the answers over into the store. Each resolves to the timer as
 * it is now, or to nothing after a failure, of which the person has been told. What has to be asked before (a used-up
 * budget, say) is the caller's.
 */
export function useTimerActions() {
  const { setItemFn } = useAppContext();
  return useMemo(() => {
    const takeOver = (answer: ServiceResult<TimerAnswer>): Timer | undefined => {
      if (!answer.success) return undefined;
      setItemFn('timers', (timers) => withAnswer(timers, answer));
      return answer.timer;
    };
    return {
      start: (on: TimerStart) => startProjectTimer(on).then(takeOver),
      resume: (timer: Timer) => restartTimer(timer).then(takeOver),
      /** Fields that differ from the stored ones, such as notes, are saved along. */
      stop: (timer: Timer) => stopTimer(timer).then(takeOver),
    };
  }, [setItemFn]);
}

/** A new timer comes first; an event may have brought it before the answer. */
function withAnswer(known: readonly Timer[], { timer, timers = [] }: TimerAnswer): readonly Timer[] {
  const isKnown = known.some(({ id }) => sameId(id, timer.id));
  return [...timers, timer].reduce<readonly Timer[]>(upsert, isKnown ? known : [timer, ...known]);
}
