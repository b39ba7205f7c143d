import { memo } from 'react';
import { useProject } from '../../projects/useProject.ts';
import { TaskItem, type TaskItemProps } from '../row/TaskItem.tsx';

/** What a list does with the task of one of its rows. Keep the same functions. */
export interface RowActions {
  readonly unfold: (taskId: string, isUnfolded: boolean) => void;
  readonly select?: (taskId: string) => void;
  readonly startDrag?: (taskId: string) => void;
  readonly enterDrag?: (taskId: string) => void;
}

type Passed =
  | 'task'
  | 'depth'
  | 'displayProject'
  | 'expanded'
  | 'selected'
  | 'isJobBoard'
  | 'todayView'
  | 'feedView'
  | 'onSnoozeTask';

interface TaskListRowProps extends Pick<TaskItemProps, Passed> {
  readonly actions: RowActions;
  readonly lines: string;
  readonly isEntering: boolean;
  readonly isFading: boolean;
}

/** A row of a list with what the list knows of it. Drawn again only when its own task or state has changed. */
export const TaskListRow = memo(function TaskListRow({
  task,
  actions: { unfold, select, startDrag, enterDrag },
  lines,
  isEntering,
  isFading,
  ...passed
}: TaskListRowProps) {
  const project = useProject(task.project_id);
  return (
    <div className={`task-activity ${isEntering ? 'task-activity-enter' : ''} ${isFading ? 'is-fading' : ''}`}>
      <div className="relative min-h-0">
        {[...lines].map((more, level) => (
          <span
            // oxlint-disable-next-line react/no-array-index-key -- the level is what it stands for
            key={level}
            className="absolute -top-0.5 border-l border-fill-strong max-md:hidden"
            style={{ left: 48 + 32 * level, bottom: more === '1' ? 0 : '50%' }}
          />
        ))}
        <TaskItem
          {...passed}
          task={task}
          project={project}
          todayReason={task._todayReason}
          setExpanded={(isUnfolded) => unfold(task.id, isUnfolded)}
          onSelect={select && (() => select(task.id))}
          onDragSelectStart={startDrag && (() => startDrag(task.id))}
          onDragSelectEnter={enterDrag && (() => enterDrag(task.id))}
        />
      </div>
    </div>
  );
});
