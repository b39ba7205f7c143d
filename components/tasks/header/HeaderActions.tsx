/*
 * Lays out the row of buttons for the open task: link, delete, clone, commitment, the person's own
 * work and close. The actions come from useOpenTask, and its loading text decides which of them
 * wait. A deleted task loses its delete button and can't start a commitment, while link, clone and
 * close don't look at the deletion.
 */
import { Copy, Handshake, Link, Trash2, X } from 'lucide-react';
import { settings } from '#core/settings.ts';
import { CopyButton } from '#ui/forms/CopyButton.tsx';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { copyWithToast } from '#ui/toasts/copyWithToast.ts';
import { useIsGuest } from '../../people/useIsGuest.ts';
import { SaveProgressButton } from '../../timers/SaveProgressButton.tsx';
import { TaskTimerButton } from '../../timers/start/TaskTimerButton.tsx';
import { useOpenTask } from '../open/openTask.ts';
import { useTaskRights } from '../people/useTaskRights.ts';
import { PlanStar } from '../star/PlanStar.tsx';
import { AgentControl } from '../work/AgentControl.tsx';
import { Choices } from './Choices.tsx';

interface HeaderActionsProps {
  /**
   * Folded, the row leaves out the word "Task" and the person's own work.
   */
  readonly isFolded: boolean;
  /**
   * Undefined leaves the commitment button out altogether.
   */
  readonly onOpenCommitment: (() => void) | undefined;
}

/** What can be done with the open task as a whole, and the person's own work on it. */
export function HeaderActions({ isFolded, onOpenCommitment }: HeaderActionsProps) {
  const { openTaskId, taskData, isDeleted, loading, handleDeleteTask, handleCloneTask, handleClose } = useOpenTask();
  const { mayDelete } = useTaskRights();
  // An empty text means that nothing is under way. Clone waits for anything else; delete goes on
  // working during 'updating'.
  const isBusy = loading !== '';
  return (
    <div className="flex h-11 flex-none items-center gap-0.5 pr-2 pl-6 max-sm:gap-2 max-sm:pl-3">
      {!isFolded && <span className="mr-1 text-12 text-ink-3 max-sm:hidden">Task</span>}
      <CopyButton
        label="Link"
        value={`${settings.WEB_BASE}/share/task/${openTaskId}`}
        copy={(address) => copyWithToast(address, 'URL copied to clipboard!')}
        icon={<Link className="tlm-i tlm-i-14" />}
      />
      {mayDelete(taskData) && !isDeleted && (
        <IconButton
          Icon={Trash2}
          label="Delete task"
          disabled={isBusy && loading !== 'updating'} // the press itself may have begun a save, by leaving a field
          onClick={handleDeleteTask}
        />
      )}
      <IconButton Icon={Copy} label="Clone task" disabled={isBusy} onClick={handleCloneTask} />
      {onOpenCommitment && (
        <IconButton Icon={Handshake} label="New commitment" disabled={isDeleted} onClick={onOpenCommitment} />
      )}
      {!isFolded && <OwnWork />}
      <HoverTooltip text="Close" className="ml-auto inline-flex">
        <button type="button" className="tlm-btn btn-ghost btn-icon" aria-label="Close" onClick={handleClose}>
          <X className="tlm-i" />
        </button>
      </HoverTooltip>
    </div>
  );
}

function OwnWork() {
  const { openTaskId: id, taskData } = useOpenTask();
  const isGuest = useIsGuest();
  // Guests get none of these controls, nor the line that sets them apart.
  if (isGuest) return null;
  // The id goes last, so that it wins over one that taskData may carry.
  const task = { ...taskData, id };
  return (
    <>
      <i aria-hidden className="mx-2 h-4 w-px bg-line max-sm:hidden" />
      <Choices>
        <PlanStar task={task} />
      </Choices>
      <TaskTimerButton task={task} isInLine />
      <SaveProgressButton task={task} />
      <AgentControl task={task} isTaskOpen />
    </>
  );
}
