/*
 * Puts a task's title on one line with the marks that warn about it or explain its place in the
 * plan. Nearly all of it follows from the task and from props that `TaskLine` hands on; one
 * company setting decides whether a lack of pickers matters. In the feed and on narrow screens the
 * line may wrap, elsewhere a long title is cut short.
 */
import { Compass } from 'lucide-react';
import type { ListedTask } from '#core/store/state.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { QuickSchedule } from '../controls/QuickSchedule.tsx';
import { TaskHeading } from './TaskHeading.tsx';
import type { TaskItemProps } from './TaskItem.tsx';
import { WaitingOnChip } from './WaitingOnChip.tsx';

const NO_PICKERS = 'No team members on this project can pick this up. Add an admin or user as a project member.';
const NEEDS_DIRECTION =
  "Needs direction — important, but the approach isn't clear yet. Kept surfacing during review until someone decides how to tackle it.";

/**
 * Taking these from `TaskItemProps` keeps the types in step with the row's. They stay optional,
 * and a flag left out counts as false.
 */
interface TaskTitleLineProps extends Pick<
  TaskItemProps,
  'isJobBoard' | 'todayView' | 'feedView' | 'todayReason' | 'onSnoozeTask'
> {
  readonly task: ListedTask;
  readonly isSubtask: boolean;
}

/** The title, and what may keep somebody from beginning the task. */
export function TaskTitleLine({
  task,
  isSubtask,
  isJobBoard,
  todayView,
  feedView,
  todayReason,
  onSnoozeTask,
}: TaskTitleLineProps) {
  const isForMembers = useSelect('companySettings', (company) => Boolean(company.job_board_pool_membership_only));
  // A deleted task gets its "(Deleted)" mark and loses the one for direction, as nobody has to
  // decide on it any more.
  const isDeleted = Boolean(task.deleted_at);
  // Only a count of exactly 0 warns. Without `job_board_meta` or its count the comparison is with
  // undefined, and no badge claims that nobody can take the task.
  const lacksPickers = isJobBoard && isForMembers && task.job_board_meta?.eligible_picker_count === 0;
  return (
    <div className={`flex min-w-0 items-center gap-x-2 ${feedView ? 'flex-wrap' : 'max-md:flex-wrap'}`}>
      {lacksPickers && (
        <HoverTooltip text={NO_PICKERS} className="tlm-badge badge-warning flex-none">
          No pickers
        </HoverTooltip>
      )}
      <TaskHeading
        task={task}
        className={`${isSubtask ? 'text-12' : 'text-14'} overflow-clip wrap-anywhere ${feedView ? '' : 'md:truncate'}`}
      />
      {isDeleted && <span className="flex-none text-11 text-ink-3">(Deleted)</span>}
      <WaitingOnChip taskId={task.id} />
      {task.needs_direction && !isDeleted && (
        <HoverTooltip text={NEEDS_DIRECTION} className="tlm-badge badge-info flex-none">
          <Compass className="tlm-i tlm-i-12" />
          Needs direction
        </HoverTooltip>
      )}
      {todayReason && <span className="tlm-badge flex-none">{todayReason}</span>}
      {todayView && onSnoozeTask && (
        <span data-own-clicks="" className="flex-none">
          <QuickSchedule task={task} offersToday={feedView} onSnoozeTask={onSnoozeTask} />
        </span>
      )}
    </div>
  );
}
