/*
 * Puts a task's status, due date, unread count and files side by side on one wrapping line,
 * handing the task to the control for each. It keeps no state of its own.
 */
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { DueButton } from '../controls/DueButton.tsx';
import { TaskFiles } from '../files/TaskFiles.tsx';
import { TaskStatus } from './TaskStatus.tsx';

interface FeedActionsProps {
  readonly task: Task;
  readonly project: Project | undefined;
  /**
   * Only passed on to the status control.
   */
  readonly isOfManyProjects: boolean;
}

/** What the columns of a wide row hold, on a line of a card. */
export function FeedActions({ task, project, isOfManyProjects }: FeedActionsProps) {
  // The unread count is left out at 0, while the status and due controls are rendered whatever the
  // task holds.
  return (
    <div data-own-clicks="" className="mt-1.5 flex flex-wrap items-center gap-x-2 gap-y-1">
      <TaskStatus task={task} isOfManyProjects={isOfManyProjects} />
      <DueButton task={task} showsDay />
      {task.num_unread_messages > 0 && (
        <span className="text-11 font-medium text-danger-ink">{task.num_unread_messages} unread</span>
      )}
      <TaskFiles task={task} project={project} />
    </div>
  );
}
