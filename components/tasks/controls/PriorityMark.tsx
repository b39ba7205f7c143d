import type { Task } from '#core/records/task.ts';
import { useChangeTask } from '../changes/useChangeTask.ts';
import { PriorityPicker } from './PriorityPicker.tsx';

interface PriorityMarkProps {
  readonly task: Pick<Task, 'id' | 'title' | 'priority' | 'due_date' | 'deleted_at'>;
  readonly isSmall: boolean;
}

/** How urgent a task in a list is, to be changed there. */
export function PriorityMark({ task, isSmall }: PriorityMarkProps) {
  const changeTask = useChangeTask();
  return (
    <PriorityPicker
      priority={task.priority}
      dueDate={task.due_date}
      subject={task.title}
      isSmall={isSmall}
      disabled={Boolean(task.deleted_at)}
      onPick={(priority) => void changeTask(task.id, { priority })}
    />
  );
}
