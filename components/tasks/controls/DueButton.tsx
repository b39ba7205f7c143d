import type { Task } from '#core/records/task.ts';
import { useChangeTask } from '../changes/useChangeTask.ts';
import { DueDatePicker } from './DueDatePicker.tsx';

interface DueButtonProps {
  readonly task: Pick<Task, 'id' | 'title' | 'due_date' | 'deleted_at'>;
  readonly showsDay?: boolean;
}

/** The due date of a task in a list, to be changed there. */
export function DueButton({ task, showsDay = false }: DueButtonProps) {
  const changeTask = useChangeTask();
  return (
    <DueDatePicker
      label="Edit due date"
      due={task.due_date}
      subject={task.title}
      showsDay={showsDay}
      disabled={Boolean(task.deleted_at)}
      onPick={async (due_date) => (await changeTask(task.id, { due_date })).success}
    />
  );
}
