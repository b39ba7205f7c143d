import { withFewAtOnce } from '#core/lib/withFewAtOnce.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import { offerUndoUntilDone } from '#ui/toasts/offerUndoUntilDone.ts';
import { loadTimersAnew } from './loadTimersAnew.ts';

interface Step {
  readonly message: string;
  /** As they were before. */
  readonly timers: readonly Timer[];
  /** Whether a timer is as the step has left it: nothing is undone that somebody has changed since. */
  readonly isAsLeft: (now: Timer) => boolean;
  /** The requests that give timers back what they had. */
  readonly restore: (timers: readonly Timer[]) => readonly (() => Promise<ServiceResult<object>>)[];
  readonly failureText: string;
  readonly onUndone: () => void;
}

/** Tells of a change of many timers, which can be taken back. */
export function offerUndo({ message, timers, isAsLeft, restore, failureText, onUndone }: Step): void {
  let hasBegun = false;
  const undo = async (): Promise<ServiceResult<object>> => {
    const now = await loadTimersAnew(timers);
    if (!now.success) return now;
    const left = new Set(now.timers.filter(isAsLeft).map(({ id }) => id));
    if (left.size === 0 && !hasBegun) {
      onUndone();
      return { success: false, status: 409, message: `${failureText} The timers have changed since.` };
    }
    hasBegun = true;
    let failure: ServiceFailure | undefined;
    await withFewAtOnce(restore(timers.filter(({ id }) => left.has(id))), async (send) => {
      const answer = await send();
      if (!answer.success) failure ??= answer;
    });
    onUndone(); // also when some were refused
    return failure ?? { success: true };
  };
  offerUndoUntilDone({ message, undo, failureText });
}
