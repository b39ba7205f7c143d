import { memo, useSyncExternalStore } from 'react';
import type { Project } from '#core/records/project.ts';
import type { ListedTask } from '#core/store/state.ts';
import { writtenTasks } from '../create/writtenTasks.ts';
import { TaskLine } from './TaskLine.tsx';
import { WrittenTask } from './WrittenTask.tsx';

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
  /** Where dragging over rows selects them: the press on the first one, and coming to another. */
  readonly onDragSelectStart?: () => void;
  readonly onDragSelectEnter?: () => void;
  readonly isJobBoard?: boolean;
  /** A row of the day's plan, which can be dragged to another day. */
  readonly todayView?: boolean;
  /** With `todayView`: a card that holds on lines of its own what a wide row has in columns. */
  readonly feedView?: boolean;
  readonly onSnoozeTask?: (taskId: string, day: string) => void;
  /** Why it is on today's list. */
  readonly todayReason?: string;
}

/** One task in a list: what there is to know of it, and whatever can be done to it without opening it. */
export const TaskItem = memo(function TaskItem(props: TaskItemProps) {
  const isWritten = useSyncExternalStore(writtenTasks.subscribe, () => writtenTasks.has(props.task.id));
  return isWritten ? <WrittenTask {...props} /> : <TaskLine {...props} />;
});
