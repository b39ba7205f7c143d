import { useState } from 'react';
import type { Contract } from '#core/records/contract.ts';
import type { Timer } from '#core/records/timer.ts';
import { reassignTimersContract } from '#core/services/contracts.ts';
import { useSelection } from '#ui/lists/useSelection.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

/** The timers chosen to be billed to another contract, and the way there; `onMove` is told what the server has moved. */
export function useContractMove(
  onMove: (ids: ReadonlySet<Timer['id']>, contractId: Contract['id'], areAllMoved: boolean) => void,
) {
  const { selected, select } = useSelection<Timer['id']>();
  const [target, setTarget] = useState<Contract['id']>();
  const [isMoving, setIsMoving] = useState(false);

  return {
    selected,
    target,
    isMoving,
    select,
    clear() {
      select([...selected], false);
      setTarget(undefined);
    },
    choose: setTarget,

    async move() {
      if (!target || selected.size === 0 || isMoving) return;
      setIsMoving(true);
      const answer = await reassignTimersContract([...selected], target);
      setIsMoving(false);
      if (!answer.success) return toastFailure(answer, 'Failed to reassign');
      const { updated, skipped } = answer;
      const left = skipped ? ` (${skipped} skipped — invoiced or reviewed)` : '';
      toastSuccess(typeof updated === 'number' ? `Moved ${countOf(updated)}${left}` : 'Moved');
      select([...selected], false); // more may have been selected meanwhile
      setTarget(undefined);
      onMove(selected, target, skipped === 0);
    },
  };
}

/** "1 timer", "2 timers". */
export function countOf(timers: number): string {
  return `${timers} ${timers === 1 ? 'timer' : 'timers'}`;
}
