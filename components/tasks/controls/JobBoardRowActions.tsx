import { Check, Eye, EyeOff, RotateCcw, Undo2, X, type LucideIcon } from 'lucide-react';
import { useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { raisePageEvent } from '#core/navigation/pageEvents.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { claimJobListing, dismissJobListing, unclaimJobListing, undismissJobListing } from '#core/services/jobBoard.ts';
import { isOwner } from '#core/session/role.ts';
import { changeRow } from '#core/store/lists.ts';
import type { ListedTask } from '#core/store/state.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { useChangeTask } from '../changes/useChangeTask.ts';

interface JobBoardRowActionsProps {
  readonly task: Pick<ListedTask, 'id' | 'title' | 'status' | 'owner' | 'is_dismissed' | 'deleted_at' | '_justClaimed'>;
}

/** Takes a task on offer, hides it, or withdraws it from the job board. */
export function JobBoardRowActions({ task }: JobBoardRowActionsProps) {
  const { setItemFn } = useAppContext();
  const changeTask = useChangeTask();
  const mayWithdraw = useSelect('userData', (me) => isOwner(me) || sameId(me?.companyUser.id, task.owner));
  const [isBusy, setIsBusy] = useState(false);
  const { id, _justClaimed: isClaimed = false, is_dismissed } = task;
  const isAvailable = task.status === 'available';

  const run = async (send: () => Promise<ServiceResult<object>>, fields: Partial<ListedTask>) => {
    setIsBusy(true);
    const answer = await send();
    setIsBusy(false);
    if (answer.success) setItemFn('tasks', (tasks) => changeRow(tasks, id, () => fields));
    else {
      toastFailure(answer, "The job board couldn't be changed. Try again in a moment.");
      if (answer.status !== 409) return;
      setItemFn('tasks', (tasks) => tasks.filter((other) => other.id !== id)); // somebody was quicker
    }
    raisePageEvent('refresh-nav-counts');
  };
  const setStatus = async () => {
    setIsBusy(true);
    await changeTask(id, isAvailable ? { status: 'open' } : { status: 'available', force_available: true });
    setIsBusy(false);
  };

  const shared = { subject: task.title, isBusy };
  return (
    <div className="flex items-center gap-2">
      {!task.deleted_at && (
        <>
          {isAvailable && !isClaimed && (
            <>
              <RoundAction
                {...shared}
                Icon={Check}
                label="Take this task"
                className="bg-success-tint text-success-ink"
                onClick={() => run(() => claimJobListing(id), { _justClaimed: true })}
              />
              <RoundAction
                {...shared}
                Icon={is_dismissed ? Eye : EyeOff}
                label={is_dismissed ? 'Restore — show in badge' : 'Ignore — hide from badge'}
                className={is_dismissed ? 'bg-primary-tint text-primary-ink' : 'text-ink-2'}
                onClick={() =>
                  run(() => (is_dismissed ? undismissJobListing : dismissJobListing)(id), {
                    is_dismissed: !is_dismissed,
                  })
                }
              />
            </>
          )}
          {isClaimed && (
            <RoundAction
              {...shared}
              Icon={Undo2}
              label="Unclaim — release this task back to the board"
              className="bg-warning-tint text-warning-ink"
              onClick={() => run(() => unclaimJobListing(id), { _justClaimed: false, status: 'available' })}
            />
          )}
          {mayWithdraw && (
            <RoundAction
              {...shared}
              Icon={isAvailable ? X : RotateCcw}
              label={isAvailable ? 'Remove from Job Board' : 'Undo — re-list on Job Board'}
              className="text-ink-2"
              onClick={setStatus}
            />
          )}
        </>
      )}
    </div>
  );
}

interface RoundActionProps {
  readonly Icon: LucideIcon;
  readonly label: string;
  readonly subject: string;
  readonly isBusy: boolean;
  readonly className: string;
  readonly onClick: () => unknown;
}

function RoundAction({ Icon, label, subject, isBusy, className, onClick }: RoundActionProps) {
  return (
    <HoverTooltip text={label} className="inline-flex">
      <button
        type="button"
        className={`tlm-btn btn-ghost btn-icon rounded-full ${className}`}
        aria-label={rowLabel(label, subject)}
        aria-busy={isBusy}
        onClick={() => isBusy || onClick()}
      >
        <Icon className="tlm-i" />
      </button>
    </HoverTooltip>
  );
}
