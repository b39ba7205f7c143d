import { withFewAtOnce } from '#core/lib/withFewAtOnce.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastUndoable } from '#ui/toasts/toasts.ts';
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
  toastUndoable(message, async () => {
    const now = await loadTimersAnew(timers);
    if (!now.success) return toastFailure(now, failureText);
    const left = new Set(now.timers.filter(isAsLeft).map(({ id }) => id));
    if (left.size === 0) toastError(`${failureText} The timers have changed since.`);
    let failure: ServiceFailure | undefined;
    await withFewAtOnce(restore(timers.filter(({ id }) => left.has(id))), async (send) => {
      const answer = await send();
      if (!answer.success) failure ??= answer;
    });
    if (failure) toastFailure(failure, failureText);
    onUndone(); // also when some were refused
  });
}
