import { useState } from 'react';
import type { Timer } from '#core/records/timer.ts';
import type { NewTimer } from '#core/services/timers.ts';
import { useOverBudgetGuard } from '../../contracts/useOverBudgetGuard.ts';
import type { TimerFaults } from '../form/timerFaults.ts';
import { useTimerActions } from '../useTimerActions.ts';

/** Records a timer, unless the person steps back from a contract that is used up. `onAdded` is called after a success alone. */
export function useAddTimer(onAdded: (timer: Timer) => void) {
  const checkOverBudget = useOverBudgetGuard();
  const { add } = useTimerActions();
  const [isSaving, setIsSaving] = useState(false);
  const [faults, setFaults] = useState<TimerFaults>({});

  const addTimer = async (timer: NewTimer) => {
    setIsSaving(true); // at once: a second press must not record it twice
    let refused: TimerFaults = {};
    const isWanted = await checkOverBudget({ projectId: timer.project_id, taskId: timer.task_id });
    const added = isWanted && (await add(timer, (told) => (refused = told)));
    setIsSaving(false);
    setFaults(refused);
    if (added) onAdded(added);
  };
  return { isSaving, faults, setFaults, addTimer };
}
