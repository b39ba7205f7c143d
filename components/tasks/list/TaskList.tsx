import { ClipboardList } from 'lucide-react';
import { memo, type ReactNode, useCallback, useMemo, useState } from 'react';
import type { ListedTask } from '#core/store/state.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import type { TaskSortKey } from '#core/tasks/taskSorts.ts';
import { useRestLater } from '#ui/hooks/useRestLater.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { type Heading, LongList } from '#ui/lists/LongList.tsx';
import { stepToTitle } from '../row/stepToTitle.ts';
import type { TaskItemProps } from '../row/TaskItem.tsx';
import { GroupHeading } from './GroupHeading.tsx';
import { type GroupRow, listRows, type TaskGroups, type TaskRow } from './listRows.ts';
import { type RowActions, TaskListRow } from './TaskListRow.tsx';
import { WideRows } from './WideRows.tsx';

interface TaskListProps extends Pick<TaskItemProps, 'isJobBoard' | 'todayView' | 'feedView' | 'onSnoozeTask'> {
  /** Keep the same list while nothing changes. */
  readonly tasks: readonly ListedTask[] | TaskGroups;
  /** Says what the names of the groups are; without it they stand there as they are. */
  readonly sortType?: TaskSortKey;
  /** The rows don't name their project. */
  readonly isOfOneProject?: boolean;
  /** Adds to the row of a task, but not to those of its sub-tasks. Keep the same function. */
  readonly wrapRow?: (task: ListedTask, row: ReactNode) => ReactNode;
  readonly selectedTasks?: readonly string[];
  /** Given while tasks are being selected; the next two as well where dragging over rows selects them. */
  readonly onTaskSelect?: (taskId: string) => void;
  readonly onDragSelectStart?: (taskId: string) => void;
  readonly onDragSelectEnter?: (taskId: string) => void;
  /** Tasks that have just come to their place. */
  readonly recentlyMovedIds?: ReadonlySet<string>;
  /** Tasks that are about to leave the list. */
  readonly fadingIds?: ReadonlySet<string>;
}

/** Pixels, with no more than a title. */
export const ROW_HEIGHT = 66;

const NONE: readonly never[] = [];
const NOBODY: ReadonlySet<string> = new Set();
const HEADING: Heading = {
  height: 36,
  isPinned: true,
  pinnedBelow: 'var(--task-group-top, 0px)',
};

/** Tasks as rows, in the order and the groups that the caller gives. Each row unfolds its sub-tasks. */
export const TaskList = memo(function TaskList({
  tasks,
  sortType,
  isOfOneProject = false,
  wrapRow,
  selectedTasks = NONE,
  onTaskSelect,
  onDragSelectStart,
  onDragSelectEnter,
  recentlyMovedIds = NOBODY,
  fadingIds = NOBODY,
  ...views
}: TaskListProps) {
  const [unfolded, setUnfolded] = useState(NOBODY);
  const all = useSelect('tasks', (stored) => (unfolded.size > 0 ? stored : NONE));
  const listed = useMemo(() => listRows(tasks, unfolded, all), [tasks, unfolded, all]);
  const rows = useRestLater(listed, ROW_HEIGHT);
  const selected = useMemo(() => new Set(selectedTasks), [selectedTasks]);

  const unfold = useCallback<RowActions['unfold']>((taskId, isUnfolded) => {
    setUnfolded((before) => {
      const after = new Set(before);
      if (isUnfolded) after.add(taskId);
      else after.delete(taskId);
      return after;
    });
  }, []);
  const select = useSteadyCallback((taskId: string) => onTaskSelect?.(taskId));
  const startDrag = useSteadyCallback((taskId: string) => onDragSelectStart?.(taskId));
  const enterDrag = useSteadyCallback((taskId: string) => onDragSelectEnter?.(taskId));
  const [selects, drags] = [Boolean(onTaskSelect), Boolean(onDragSelectStart)];
  const actions = useMemo<RowActions>(
    () => ({ unfold, ...(selects && { select }), ...(drags && { startDrag, enterDrag }) }),
    [unfold, selects, select, drags, startDrag, enterDrag],
  );

  if (rows.length === 0) {
    return (
      <section className="tlm-empty">
        <ClipboardList className="tlm-i" />
        <strong>No data available</strong>
      </section>
    );
  }
  const list = (
    <div
      role="presentation"
      style={{ paddingBottom: (listed.length - rows.length) * ROW_HEIGHT || undefined }} // what follows keeps its place
      onKeyDown={(event) => stepToTitle(event)}
    >
      <LongList
        label="Tasks"
        items={rows}
        rowHeight={ROW_HEIGHT}
        isMeasured
        gap={2}
        wholeUpTo={50}
        headingOf={headingOf}
      >
        {(row) => {
          if ('group' in row) return <GroupHeading name={row.group} first={row.first} sortType={sortType} />;
          const { task, depth, lines } = row;
          const drawn = (
            <TaskListRow
              {...views}
              task={task}
              depth={depth}
              lines={lines}
              displayProject={!isOfOneProject}
              actions={actions}
              expanded={unfolded.has(task.id)}
              selected={selected.has(task.id)}
              isEntering={recentlyMovedIds.has(task.id)}
              isFading={fadingIds.has(task.id)}
            />
          );
          return wrapRow && depth === 0 ? wrapRow(task, drawn) : drawn;
        }}
      </LongList>
    </div>
  );
  return views.todayView ? list : <WideRows>{list}</WideRows>;
});

const headingOf = (row: TaskRow | GroupRow) => ('group' in row ? HEADING : undefined);
