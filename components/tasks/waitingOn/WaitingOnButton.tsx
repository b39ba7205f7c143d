/*
 * Shows on a chip whom a task waits for and opens the form that sets or clears it. The blocker
 * comes from the store, so the chip follows whatever writes it there. On mounting, and whenever
 * `useCatchUp` calls for it, the server is asked and its answer put into the same place, unless
 * the store's entry has changed in the meantime.
 */
import { Clock } from 'lucide-react';
import { useCallback, useContext, useEffect, useRef, useState } from 'react';
import type { CompanyUser } from '#core/records/person.ts';
import type { Task } from '#core/records/task.ts';
import { getTaskBlockers } from '#core/services/taskBlockers.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { useCatchUp } from '#ui/hooks/useCatchUp.ts';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { CHIP, CHIP_TONES } from '../header/chip.ts';
import { describeBlocker } from './describeBlocker.ts';
import { keepBlocker } from './keepBlocker.ts';
import { WaitingOnForm } from './WaitingOnForm.tsx';

interface WaitingOnButtonProps {
  readonly taskId: Task['id'];
  /** Those assigned to the task. */
  readonly taskUsers: readonly CompanyUser[];
  readonly projectUsers: readonly CompanyUser[];
  readonly companyUsers: readonly CompanyUser[];
}

/**
 * The keys are the tones that `describeBlocker` can give, so a new tone there needs its classes
 * here.
 */
const TONES = {
  plain: '-ml-2 text-ink-3 hover:bg-fill hover:text-ink pointer-coarse:-ml-2.5',
  answered: `${CHIP_TONES.success} font-semibold`,
  replied: CHIP_TONES.success,
  waiting: CHIP_TONES.warning,
} as const;

/** Whom a task waits for; a press changes that. */
export function WaitingOnButton({ taskId, ...people }: WaitingOnButtonProps) {
  const blocker = useSelect('taskBlockers', (blockers) => blockers[taskId]);
  const [isOpen, setIsOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const { label, hint, tone } = describeBlocker(blocker);
  useCurrentBlocker(taskId);
  const close = () => setIsOpen(false);
  return (
    <HoverTooltip text={isOpen ? '' : hint} className="inline-flex flex-none">
      <button
        ref={trigger}
        type="button"
        className={`tlm-target ${CHIP} ${TONES[tone]}`}
        aria-label={hint}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      >
        <Clock className="tlm-i tlm-i-14" />
        {label && <span className="max-w-[110px] truncate">{label}</span>}
      </button>
      <Dropdown
        isOpen={isOpen}
        label="Waiting on…"
        trigger={trigger}
        className="tlm-menu flex w-60 flex-col gap-2 p-3"
        onClose={close}
      >
        <WaitingOnForm taskId={taskId} blocker={blocker} {...people} onClose={close} />
      </Dropdown>
    </HoverTooltip>
  );
}

/** Asks whom the task waits for now. What is set meanwhile is newer than the answer. */
function useCurrentBlocker(taskId: Task['id']): void {
  const store = useContext(StoreContext)!;
  // The identity of `ask` changes only with the store or the task. Made anew on each render, it
  // would let the effect below ask the server every time.
  const ask = useCallback(async () => {
    const before = store.now().taskBlockers[taskId];
    const answer = await getTaskBlockers(taskId);
    // Compared by reference: if `before` was undefined and the person has set a blocker while the
    // request ran, the late answer is dropped. A failed request leaves the shown blocker as it is.
    if (!answer.success || store.now().taskBlockers[taskId] !== before) return;
    // A blocker without an assignee belongs to the task itself and goes first. Failing that, the
    // first of somebody's is taken, and an empty list passes on undefined.
    const ofTask = answer.blockers.find((one) => !one.assignee_company_user_id);
    keepBlocker(store, taskId, ofTask ?? answer.blockers[0]);
  }, [store, taskId]);
  // `void` keeps the promise from React, which takes what an effect returns for its cleanup
  // function.
  useEffect(() => void ask(), [ask]);
  useCatchUp(ask); // no event tells of replies, nor of what is set elsewhere
}
