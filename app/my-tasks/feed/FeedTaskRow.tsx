import './feed.css';
import { Pin } from 'lucide-react';
import { type FocusEvent, memo, type MouseEvent } from 'react';
import { ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import { useProject } from '#components/projects/useProject.ts';
import { ContractHealth } from '#components/tasks/row/ContractHealth.tsx';
import { dragTask } from '#components/tasks/row/dragTask.ts';
import { getTimeInStage } from '#core/lib/getTimeInStage.ts';
import { projectLetters } from '#core/lib/names.ts';
import { PRIORITY_MARK_CLASSES } from '#core/lib/priorities.ts';
import { getNextStage } from '#core/lib/statuses.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { useOnClock } from '#ui/hooks/useOnClock.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { dueLabel } from './dueLabel.ts';
import { type FeedActions, FeedRowActions, keepFocus } from './FeedRowActions.tsx';
import { type FeedReason, reasonText } from './feedSections.ts';
import { OtherPeople } from './OtherPeople.tsx';

interface FeedTaskRowProps extends FeedReason {
  readonly task: Task;
  readonly isFocused: boolean;
  /** It is about to leave the list. */
  readonly isFading: boolean;
  /** While tasks are being selected. */
  readonly isSelected?: boolean | undefined;
  readonly actions: FeedActions;
}

/** A task on one line: why it wants attention, what comes next, and when to do it. */
export const FeedTaskRow = memo(function FeedTaskRow(props: FeedTaskRowProps) {
  const { task, isFocused, isFading, isSelected, actions } = props;
  const { id, title, status } = task;
  useToday(); // days are counted anew after midnight
  const project = useProject(task.project_id);
  const next = useSelect('statusLists', (rows) => getNextStage(status, rows));
  const reason = useOnClock(() => reasonText(props));
  const isSelecting = isSelected !== undefined;
  const isListed = status === 'available';
  const priority = task.priority || 'regular';
  const stage = getTimeInStage(task);
  const due = dueLabel(task.due_date);
  const unread = task.num_unread_messages;

  /** The keys that work on it are the page's. */
  const use = {
    tabIndex: 0,
    onFocus: ({ target, currentTarget }: FocusEvent) => target === currentTarget && !isSelecting && actions.focus(id),
    onClick: (event: MouseEvent<HTMLElement>) => {
      if (isOnRow(event)) (isSelecting ? actions.select : actions.focus)(id);
      else if (event.detail === 0 && !isSelecting) event.currentTarget.focus(); // a button pressed by key: the row's own keys go on
    },
    onDoubleClick: (event: MouseEvent) => isOnRow(event) && !isSelecting && actions.open(id),
    ...dragTask(id, { effect: 'copyMove' }),
  };

  return (
    <div
      role="group"
      aria-label={title}
      data-task-id={id}
      className={`feed-row ${isFocused ? 'is-focused' : ''} ${isFading ? 'is-fading' : ''} ${isSelected ? 'is-selected' : ''} ${isListed ? 'is-listed' : ''}`}
      {...use}
    >
      {isSelecting ? (
        <Checkbox
          data-own-clicks=""
          aria-label={rowLabel('Select', title)}
          checked={isSelected}
          onChange={() => actions.select(id)}
        />
      ) : (
        <HoverTooltip text={`Priority: ${priority}`} className="feed-priority">
          <span
            role="img"
            aria-label={`Priority: ${priority}`}
            className={PRIORITY_MARK_CLASSES[priority] ?? PRIORITY_MARK_CLASSES.regular}
          />
        </HoverTooltip>
      )}
      <span className="feed-project">
        <ProjectBadge
          project={project}
          label={project && projectLetters(project)}
          separator=" — "
          className="min-w-10.5"
        />
      </span>
      <span className="feed-title">{title}</span>
      <span className="feed-facts">
        {reason && <span className="tlm-badge">{reason}</span>}
        {next && (
          <HoverTooltip
            text={next.next_action ? `Next: ${next.next_action}` : `Advance to: ${next.title}`}
            className="feed-stage"
          >
            <button
              data-own-clicks=""
              type="button"
              className="tlm-btn btn-ghost btn-sm"
              aria-label={rowLabel(`Advance to ${next.title}`, title)}
              onMouseDown={keepFocus}
              onClick={() => actions.advance(id, next)}
            >
              <span className="truncate">→ {next.title}</span>
            </button>
          </HoverTooltip>
        )}
        {isListed && (
          <HoverTooltip text="Listed on Job Board" className="tlm-badge badge-success">
            <Pin className="tlm-i tlm-i-12" />
            Available
          </HoverTooltip>
        )}
        <ContractHealth headroom={task.job_board_meta} isInline />
        <span className="feed-when">
          <span className="feed-age">
            {stage && (
              <HoverTooltip text={stage.tooltip} className={stage.isStale ? 'font-semibold text-warning-ink' : ''}>
                {stage.label}
              </HoverTooltip>
            )}
          </span>
          <span className={`feed-due ${due?.isLate ? 'font-semibold text-danger-ink' : ''}`}>{due?.text}</span>
          <span className="feed-unread">
            {unread > 0 && (
              <HoverTooltip text={`${unread} unread`} className="tlm-count">
                {unread}
              </HoverTooltip>
            )}
          </span>
          <span className="feed-people">
            <OtherPeople taskId={id} />
          </span>
        </span>
      </span>
      {!isSelecting && <FeedRowActions task={task} actions={actions} />}
    </div>
  );
});

/** Not on a control that keeps its clicks to itself, nor in a menu, which lies elsewhere in the page. */
const isOnRow = ({ target, currentTarget }: MouseEvent) =>
  currentTarget.contains(target as Element) && !(target as Element).closest('[data-own-clicks]');
