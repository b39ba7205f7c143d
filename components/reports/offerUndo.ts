import { ownRefusal } from '#core/api/ownRefusal.ts';
import { counted } from '#core/lib/counted.ts';
import { withFewAtOnce } from '#core/lib/withFewAtOnce.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import { offerUndoUntilDone } from '#ui/toasts/offerUndoUntilDone.ts';
import type { LoadAnew } from './wasDone.ts';

interface Step {
  readonly message: string;
  /** As they were before. */
  readonly timers: readonly Timer[];
  readonly loadAnew: LoadAnew;
  /** Whether a timer is as the step has left it: nothing is undone that has been changed since. */
  readonly isAsLeft: (now: Timer) => boolean;
  /** Whether it has got back what the step took away. */
  readonly isAsBefore: (now: Timer, before: Timer) => boolean;
  /** The requests that give timers back what they had. */
  readonly restore: (timers: readonly Timer[]) => readonly (() => Promise<ServiceResult<object>>)[];
  readonly failureText: string;
  readonly onUndone: () => void;
}

/** Tells of a change of many timers, which can be taken back. */
export function offerUndo(step: Step): void {
  const { message, timers, loadAnew, isAsLeft, isAsBefore, restore, failureText, onUndone } = step;
  const undo = async (): Promise<ServiceResult<object>> => {
    const loaded = await loadAnew(timers);
    if (!loaded.success) return loaded;
    const now = new Map(loaded.timers.map((timer) => [timer.id, timer]));
    const left = timers.filter(({ id }) => now.has(id) && isAsLeft(now.get(id)!));
    let failure: ServiceFailure | undefined;
    await withFewAtOnce(restore(left), async (send) => {
      const answer = await send();
      if (!answer.success) failure ??= answer;
    });
    onUndone(); // also when some were refused
    if (failure) return failure;
    const isBack = (timer: Timer) => now.has(timer.id) && isAsBefore(now.get(timer.id)!, timer);
    const changed = timers.filter((timer) => !left.includes(timer) && !isBack(timer));
    if (changed.length === 0) return { success: true };
    const isNone = changed.length === timers.length;
    return ownRefusal(
      isNone
        ? `${failureText} The timers have changed since.`
        : `Not undone for ${counted(changed.length, 'timer')} changed since.`,
    );
  };
  offerUndoUntilDone({ message, undo, failureText });
}
