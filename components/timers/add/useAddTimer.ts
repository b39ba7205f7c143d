import type { Timer } from '#core/records/timer.ts';
import type { NewTimer } from '#core/services/timers.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { useOverBudgetGuard } from '../../contracts/useOverBudgetGuard.ts';
import { useTimerActions } from '../useTimerActions.ts';

/** Records a timer, unless the person steps back from a contract that is used up. `onAdded` is called after a success alone. */
export function useAddTimer(onAdded: (timer: Timer) => void) {
  const checkOverBudget = useOverBudgetGuard();
  const { add } = useTimerActions();

  return async (timer: NewTimer): Promise<Refusal | undefined> => {
    if (!(await checkOverBudget({ projectId: timer.project_id, taskId: timer.task_id }))) return undefined;
    let refusal: Refusal | undefined;
    const added = await add(timer, (answer) => (refusal = answer));
    if (added) onAdded(added);
    return refusal;
  };
}
