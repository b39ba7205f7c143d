/*
 * Draws the head row of a timer's card: its project, its task and small buttons that act on the
 * two. A review takes away the ways to change the task: the title becomes plain text and the
 * button that removes the task is gone, while the project can still be opened. Removing the task
 * is saved through useTimerActions, opening the project only sets an id in the app's store, and
 * editing is left to the card's callback.
 */
import { Check, Folder, Unlink, type LucideIcon } from 'lucide-react';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { timerSubject } from '../timerSubject.ts';
import { useTimerActions } from '../useTimerActions.ts';
import { TimerProject } from './TimerProject.tsx';

interface TimerHeadProps {
  readonly timer: Timer;
  readonly isOwn: boolean;
  readonly onEdit: () => void;
}

/** What a timer's work was on: the project and the task. */
export function TimerHead({ timer, isOwn, onEdit }: TimerHeadProps) {
  const { task_id, task_title, project_id } = timer;
  const { setItem } = useAppContext();
  // Removing the task sends task_id: null and nothing else, so the project is not part of that
  // change.
  const { save } = useTimerActions();
  const isReviewed = Boolean(timer.reviewed_at);
  // An empty title differs from "Untitled", so it takes the branch below that also has a text for
  // screen readers.
  const shownTitle = shorten(task_title || 'Untitled');
  // A shortened title is hidden from screen readers, which get the full one instead; the tooltip
  // has the full one for the eye.
  const title = (
    <HoverTooltip text={task_title} className="block truncate font-medium text-ink">
      {shownTitle === task_title ? (
        task_title
      ) : (
        <>
          <span aria-hidden="true">{shownTitle}</span>
          <span className="sr-only">{task_title || 'Untitled'}</span>
        </>
      )}
    </HoverTooltip>
  );

  return (
    <div className="flex h-6 items-center gap-2">
      <TimerProject timer={timer} />
      <div className="min-w-0 flex-1">
        {!task_id ? (
          <span className="text-ink-3">No task</span>
        ) : isReviewed ? (
          title
        ) : (
          <button type="button" className="tlm-target block max-w-full rounded-chip hover:underline" onClick={onEdit}>
            {title}
          </button>
        )}
      </div>
      {task_id && isOwn && !isReviewed && (
        <IconButton
          Icon={Unlink}
          label={rowLabel('Remove task from timer', timerSubject(timer))}
          tooltip="Remove task (keep project)"
          onClick={() => void save(timer, { task_id: null })}
        />
      )}
      {isReviewed && (
        <span className="tlm-badge badge-success">
          <Check className="tlm-i tlm-i-12" />
          Reviewed
        </span>
      )}
      {project_id && (
        <IconButton
          Icon={Folder}
          label={rowLabel('Open project', timerSubject(timer))}
          tooltip="Open project"
          onClick={() => setItem('editProjectId', project_id)}
        />
      )}
    </div>
  );
}

function shorten(title: string): string {
  // 22 characters stay whole. Of 23 the first 19 are kept and three dots added, so a shortened
  // title is 22 long again.
  return title.length > 22 ? `${title.slice(0, 19)}...` : title;
}

interface IconButtonProps {
  readonly Icon: LucideIcon;
  readonly label: string;
  readonly tooltip: string;
  readonly onClick: () => void;
}

/**
 * The icon says nothing to a screen reader, so the button is named by its label. That includes the
 * timer's subject, which tells apart the same button on several cards; the tooltip can stay short.
 */
function IconButton({ Icon, label, tooltip, onClick }: IconButtonProps) {
  return (
    <HoverTooltip text={tooltip} className="-mx-1 inline-flex">
      <button
        type="button"
        className="tlm-btn btn-ghost btn-icon btn-sm text-ink-3"
        aria-label={label}
        onClick={onClick}
      >
        <Icon className="tlm-i" />
      </button>
    </HoverTooltip>
  );
}
