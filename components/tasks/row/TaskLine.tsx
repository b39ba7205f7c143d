/*
 * Lays out the full row of a task, with its controls in columns on wide screens and fewer of them
 * on narrow ones. The record passes through `useEditedTask` first, and the parts below get that
 * result. A few flags worked out at the top (deleted, on offer, sub-task, plain list) then decide
 * which parts appear. Presses on the row select it unless they land on a control marked
 * `data-own-clicks`, and opening the sub-tasks also loads them, with placeholders below the row
 * meanwhile.
 */
import { type CSSProperties, type MouseEvent } from 'react';
import { lightenColor } from '#core/lib/colors.ts';
import { resolveStatusRow } from '#core/lib/statuses.ts';
import { isOwner } from '#core/session/role.ts';
import type { ListedTask } from '#core/store/state.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useEditedTask } from '#core/tasks/useEditedTask.ts';
import { useTracksTime } from '#core/timers/useTracksTime.ts';
import { useMediaQuery } from '#ui/hooks/useMediaQuery.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { AvatarSkeleton } from '../../people/AvatarSkeleton.tsx';
import { ProjectBadge } from '../../projects/ProjectBadge.tsx';
import { SaveProgressButton } from '../../timers/SaveProgressButton.tsx';
import { TaskTimerButton } from '../../timers/start/TaskTimerButton.tsx';
import { CommitmentButton } from '../controls/CommitmentButton.tsx';
import { DirectionToggle } from '../controls/DirectionToggle.tsx';
import { DueButton } from '../controls/DueButton.tsx';
import { JobBoardRowActions } from '../controls/JobBoardRowActions.tsx';
import { PriorityMark } from '../controls/PriorityMark.tsx';
import { TaskNote } from '../controls/TaskNote.tsx';
import { TaskFiles } from '../files/TaskFiles.tsx';
import { TaskAssignees } from '../people/TaskAssignees.tsx';
import { childrenOf } from '../subtasks/childrenOf.ts';
import { SubtaskToggle } from '../subtasks/SubtaskToggle.tsx';
import { useListedSubtasks } from '../subtasks/useListedSubtasks.ts';
import { AgentControl } from '../work/AgentControl.tsx';
import { ContractHealth } from './ContractHealth.tsx';
import { DescriptionTile } from './DescriptionTile.tsx';
import { dragTask } from './dragTask.ts';
import { FeedActions } from './FeedActions.tsx';
import { RowStart } from './RowStart.tsx';
import { StatusColumn } from './StatusColumn.tsx';
import { TaskBadges } from './TaskBadges.tsx';
import type { TaskItemProps } from './TaskItem.tsx';
import { TaskTitleLine } from './TaskTitleLine.tsx';

/** A task with all its controls. */
export function TaskLine({
  task: record,
  project,
  displayProject = false,
  depth = 0,
  expanded = false,
  setExpanded,
  selected = false,
  onSelect,
  onDragSelectStart,
  onDragSelectEnter,
  isJobBoard = false,
  todayView = false,
  feedView = false,
  onSnoozeTask,
  todayReason,
}: TaskItemProps) {
  useToday(); // days are counted anew after midnight
  // From here on `task` is what the hook returns for the record; the parts below should be given
  // this one, so that the row agrees with itself.
  const task = useEditedTask(record);
  const subtasks = useListedSubtasks(task.id);
  // True when the store already holds sub-tasks of this one while the loading still runs. The
  // placeholders are left out then, as there are rows to show. They are indented by 32 pixels for
  // each level and two more: 64 at depth 0, 96 at depth 1.
  const hasLoadedSubtasks = useSelect('tasks', (tasks) => subtasks.isLoading && childrenOf(task.id, tasks).length > 0);
  // On narrow screens the columns that depend on this are not rendered at all, rather than hidden
  // by a style, so their components don't run there.
  const isWide = useMediaQuery('(width >= 768px)');
  const tracksTime = useTracksTime();
  // Matters on the job board, where only these users may assign people from the row; in other
  // lists the row lets `TaskAssignees` offer it whatever the role.
  const isAdmin = useSelect('userData', isOwner);
  const isDark = useSelect('dark', Boolean);
  // Tints the row. A task without a status counts as `open`, and a status that resolves to no row
  // leaves the colour undefined.
  const color = useSelect('statusLists', (rows) => resolveStatusRow(task.status || 'open', rows)?.color);

  // An empty project list is taken to mean that the projects have yet to arrive. The project
  // column stays blank then, where it would otherwise show "--" for a task whose project isn't
  // known.
  const isProjectToCome = useSelect('projects', ({ length }) => length === 0 && Boolean(task.project_id));

  const isDeleted = Boolean(task.deleted_at);
  const isSubtask = depth > 0;
  // The layout with columns for files, status and notes; the day's plan and the feed go without
  // them.
  const isList = !todayView && !feedView;
  // A task just claimed can still have the status `available`. `_justClaimed` keeps it from
  // counting as on offer, so the timer appears at once.
  const isOnOffer = isJobBoard && task.status === 'available' && !task._justClaimed;
  // Without a timer button the slot is still rendered, empty, as long as time is tracked, so that
  // the columns of a deleted task line up with the others.
  const hasTimer = tracksTime && !isDeleted && !isOnOffer;

  const toggleSubtasks = () => {
    setExpanded?.(!expanded);
    // `expanded` is still the value from before the toggle, so this loads when the sub-tasks are
    // being opened and not when they are closed.
    if (!expanded) void subtasks.load();
  };

  // Where rows are selected by dragging, the press of the main button does it and the click
  // handler is left out; with both, one press would select and the click after it would call
  // `onSelect` as well.
  return (
    <>
      <div
        role="presentation" // tick boxes select by keyboard
        className={`task-line ${onDragSelectStart ? 'cursor-pointer select-none' : ''} ${isGrey(task, isJobBoard) ? 'is-grey' : ''}`}
        style={{ '--depth': depth } as CSSProperties}
        onClick={onDragSelectStart ? undefined : (event) => isOnRow(event) && onSelect?.()}
        onMouseDown={onDragSelectStart && ((event) => event.button === 0 && isOnRow(event) && onDragSelectStart())}
        onMouseEnter={onDragSelectEnter}
      >
        <div className="task-start">
          <RowStart task={task} isSelected={selected} onSelect={onSelect} />
        </div>
        <div
          className={`tlm-row ${selected ? 'is-selected inset-ring inset-ring-primary-ink' : ''} ${isSubtask ? 'is-subtask' : ''} ${todayView ? 'is-card cursor-grab' : ''}`}
          style={{ '--tint': lightenColor(color, 0.96, isDark) } as CSSProperties}
          {...(todayView && dragTask(task.id))}
        >
          {task.child_task_id && !isDeleted && (
            <SubtaskToggle task={task} isExpanded={expanded} onToggle={toggleSubtasks} />
          )}
          {tracksTime ? (
            <span className="task-timer">{hasTimer && <TaskTimerButton task={task} />}</span>
          ) : (
            isList && isWide && <span className={isSubtask ? 'w-6 flex-none' : 'w-8 flex-none'} /> // keeps the columns
          )}
          <span data-own-clicks="" className={`task-agent ${isDeleted ? 'invisible' : ''}`}>
            <AgentControl task={task} />
          </span>
          <span data-own-clicks="" className="flex flex-none">
            <PriorityMark task={task} isSmall={isSubtask} />
          </span>
          {displayProject && isWide && (
            <span className="flex w-task-project flex-none">
              {project && <ProjectBadge project={project} separator=" — " className="max-w-12!" />}
              {!project && !isProjectToCome && <span className="text-10">--</span>}
            </span>
          )}
          <div className="task-text">
            {isSubtask && <span className="sr-only">Sub-task</span>}
            <ContractHealth headroom={task.job_board_meta} />
            <TaskTitleLine {...{ task, isSubtask, isJobBoard, todayView, feedView, todayReason, onSnoozeTask }} />
            <TaskBadges task={task} project={project} todayView={todayView} feedView={feedView} />
            {feedView && task.note && (
              <p className="mt-1 line-clamp-3 text-12 whitespace-pre-line text-ink-2">{task.note}</p>
            )}
            {feedView && !isDeleted && <FeedActions task={task} project={project} isOfManyProjects={displayProject} />}
          </div>
          {hasTimer && <SaveProgressButton task={task} />}
          {isList && isWide && <TaskFiles task={task} project={project} />}
          {isWide && (
            <span className={isList ? 'w-6 flex-none' : ''}>
              <DescriptionTile task={task} />
            </span>
          )}
          {!todayView && isWide && (
            <div data-own-clicks="" className="flex w-task-people flex-none items-center">
              <DueButton task={task} />
              <CommitmentButton task={task} project={project} />
              <DirectionToggle task={task} />
              <span className="flex-1" />
              <TaskAssignees task={task} project={project} canAssign={!isJobBoard || isAdmin} size="sm" />
            </div>
          )}
          {isList &&
            (isJobBoard ? (
              <span data-own-clicks="" className="task-status">
                <JobBoardRowActions task={task} />
              </span>
            ) : (
              <StatusColumn task={task} isOfManyProjects={displayProject} showsChange={!isSubtask} />
            ))}
          {isList && isWide && (
            <span data-own-clicks="" className="w-task-note flex-none">
              <TaskNote task={task} rows={isSubtask ? 1 : 2} />
            </span>
          )}
        </div>
      </div>
      {subtasks.isLoading && !hasLoadedSubtasks && (
        <div className="mt-0.5 flex flex-col gap-0.5" style={{ paddingLeft: 32 * (depth + 2) }}>
          {[1, 2, 3].map((place) => (
            <AvatarSkeleton key={place} width="100%" height={40} />
          ))}
        </div>
      )}
    </>
  );
}

/** What is not to be worked on here is grey, yet can be read. */
function isGrey({ deleted_at, is_dismissed, status }: ListedTask, isJobBoard: boolean): boolean {
  // Outside the job board only deletion makes a row grey. On the board a dismissed task is grey
  // too, and so is one with any status but `available`.
  return Boolean(deleted_at) || (isJobBoard && (is_dismissed || status !== 'available'));
}

/** Not on a control that keeps its clicks to itself, nor in a menu, which lies elsewhere in the page. */
function isOnRow({ target, currentTarget }: MouseEvent): boolean {
  // React passes events up the component tree, so a click in a menu rendered elsewhere in the page
  // still reaches the row's handler. `contains` looks at the real page and turns it away;
  // `closest` does so for marked controls inside the row.
  return currentTarget.contains(target as Element) && !(target as Element).closest('[data-own-clicks]');
}
