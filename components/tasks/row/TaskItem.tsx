import { Compass } from 'lucide-react';
import { memo, type CSSProperties, type MouseEvent } from 'react';
import { lightenColor } from '#core/lib/colors.ts';
import { getPriorityMark } from '#core/lib/priorityMark.ts';
import { resolveStatusRow } from '#core/lib/statuses.ts';
import type { Project } from '#core/records/project.ts';
import type { ListedTask } from '#core/store/state.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useEditedTask } from '#core/tasks/useEditedTask.ts';
import { useMediaQuery } from '#ui/hooks/useMediaQuery.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { ProjectBadge } from '../../projects/ProjectBadge.tsx';
import { TaskTimerButton } from '../../timers/start/TaskTimerButton.tsx';
import { TaskFiles } from '../files/TaskFiles.tsx';
import { TaskAssignees } from '../people/TaskAssignees.tsx';
import { PlanStar } from '../star/PlanStar.tsx';
import { ContractHealth } from './ContractHealth.tsx';
import { StatusColumn } from './StatusColumn.tsx';
import { hasBadges, TaskBadges } from './TaskBadges.tsx';
import { TaskDescription } from './TaskDescription.tsx';
import { TaskHeading } from './TaskHeading.tsx';
import { WaitingOnChip } from './WaitingOnChip.tsx';

export interface TaskItemProps {
  readonly task: ListedTask;
  /** As the list knows it. */
  readonly project?: Project;
  /** Shows the project's badge. */
  readonly displayProject?: boolean;
  /** 0 for a task of the list, one more for each level of sub-tasks. */
  readonly depth?: number;
  readonly expanded?: boolean;
  readonly setExpanded?: (isExpanded: boolean) => void;
  readonly selected?: boolean;
  /** Given while tasks are being selected. */
  readonly onSelect?: () => void;
  /** Selecting by dragging over rows. */
  readonly onDragSelectStart?: () => void;
  readonly onDragSelectEnter?: () => void;
  readonly isJobBoard?: boolean;
  /** A row of the day's plan, which can be dragged to another day. */
  readonly todayView?: boolean;
  /** With `todayView`: a card with all that a narrow column has room for. */
  readonly feedView?: boolean;
  readonly onSnoozeTask?: (taskId: string, day: string) => void;
  /** Why it is on today's list. */
  readonly todayReason?: string;
}

/** One task in a list: what there is to know of it, and whatever can be done to it without opening it. */
export const TaskItem = memo(function TaskItem({
  task: record,
  project,
  displayProject = false,
  depth = 0,
  selected = false,
  onSelect,
  onDragSelectStart,
  onDragSelectEnter,
  isJobBoard = false,
  todayView = false,
  feedView = false,
  todayReason,
}: TaskItemProps) {
  const task = useEditedTask(record);
  const isWide = useMediaQuery('(width >= 768px)');
  const isGuest = useSelect('userData', (userData) => userData?.role === 'guest_user');
  const isDark = useSelect('dark', Boolean);
  const color = useSelect('statusLists', (rows) => resolveStatusRow(task.status || 'open', rows)?.color);
  const isDeleted = Boolean(task.deleted_at);
  const isList = !todayView && !feedView;

  return (
    <div
      role="presentation" // tick boxes select by keyboard
      className={`relative flex items-center ${fadedLook(task, isJobBoard)}`}
      style={{ paddingLeft: depth * 32 }}
      onClick={onDragSelectStart ? undefined : (event) => isOnRow(event) && onSelect?.()}
      onMouseDown={onDragSelectStart && ((event) => event.button === 0 && isOnRow(event) && onDragSelectStart())}
      onMouseEnter={onDragSelectEnter}
    >
      <div className="w-8 flex-none">{!isGuest && !isDeleted && <PlanStar task={task} />}</div>
      <div
        className={`tlm-row min-w-0 flex-1 ${selected ? 'is-selected' : ''}`}
        style={{ '--tint': lightenColor(color, 0.96, isDark) } as CSSProperties}
      >
        {!isGuest && !isDeleted && <TaskTimerButton task={task} />}
        <span role="img" aria-label={`Priority: ${task.priority || 'none'}`} className={getPriorityMark(task)} />
        {displayProject && isWide && (
          <span className="flex w-10 flex-none">
            {project ? <ProjectBadge project={project} separator=" — " /> : <span className="text-10">--</span>}
          </span>
        )}
        <div className="relative min-w-0 flex-1 self-stretch">
          <ContractHealth headroom={task.job_board_meta} />
          <div className="flex min-w-0 items-center gap-2">
            <TaskHeading task={task} className="truncate text-14" />
            {isDeleted && <span className="text-11 text-ink-3">(Deleted)</span>}
            <WaitingOnChip taskId={task.id} />
            {task.needs_direction && !isDeleted && (
              <HoverTooltip
                text="Needs direction — important, but the approach isn't clear yet. Kept surfacing during review until someone decides how to tackle it."
                className="tlm-badge badge-info flex-none"
              >
                <Compass className="tlm-i tlm-i-12" />
                Needs direction
              </HoverTooltip>
            )}
            {todayReason && <span className="tlm-badge flex-none">{todayReason}</span>}
          </div>
          {(feedView || hasBadges(task, project)) && <TaskBadges task={task} isPlanned={todayView} />}
        </div>
        {isList && isWide && <TaskFiles task={task} />}
        {isWide && <TaskDescription task={task} />}
        {!todayView && isWide && <TaskAssignees task={{ ...task, project: project ?? null }} />}
        {isList && <StatusColumn task={task} isOfManyProjects={displayProject} showsChange={depth === 0} />}
      </div>
    </div>
  );
});

function fadedLook({ deleted_at, is_dismissed, status }: ListedTask, isJobBoard: boolean): string {
  if (deleted_at) return 'opacity-70';
  if (!isJobBoard) return '';
  return is_dismissed ? 'opacity-50' : status === 'available' ? '' : 'opacity-40';
}

/** Not on a control that keeps its clicks to itself, nor in a menu, which lies elsewhere in the page. */
function isOnRow({ target, currentTarget }: MouseEvent): boolean {
  return currentTarget.contains(target as Element) && !(target as Element).closest('[data-own-clicks]');
}
