import { ownRefusal } from '#core/api/ownRefusal.ts';
import { counted } from '#core/lib/counted.ts';
import { withFewAtOnce } from '#core/lib/withFewAtOnce.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import { offerUndoUntilDone } from '#ui/toasts/offerUndoUntilDone.ts';
import { loadTimersAnew } from './loadTimersAnew.ts';

interface Step {
  readonly message: string;
  /** As they were before. */
  readonly timers: readonly Timer[];
  /** What the step has changed of them. */
  readonly field: 'user_rate' | 'reviewed_by_company_user_id';
  /** Whether a timer is as the step has left it: nothing is undone that has been changed since. */
  readonly isAsLeft: (now: Timer) => boolean;
  /** The requests that give timers back what they had. */
  readonly restore: (timers: readonly Timer[]) => readonly (() => Promise<ServiceResult<object>>)[];
  readonly failureText: string;
  readonly onUndone: () => void;
}

/** Tells of a change of many timers, which can be taken back. */
export function offerUndo({ message, timers, field, isAsLeft, restore, failureText, onUndone }: Step): void {
  const undo = async (): Promise<ServiceResult<object>> => {
    const loaded = await loadTimersAnew(timers);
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
    const changed = timers.filter((timer) => !left.includes(timer) && now.get(timer.id)?.[field] !== timer[field]);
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
