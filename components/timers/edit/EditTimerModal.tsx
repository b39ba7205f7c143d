import type { Task } from '#core/records/task.ts';
import type { Timer } from '#core/records/timer.ts';

interface EditTimerModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly timerId: Timer['id'] | undefined;
  /** The timer's task, where the opener knows it. */
  readonly task?: Pick<Task, 'id' | 'title' | 'project_id'>;
  readonly onUpdateTimer?: (timer: Timer) => void;
  readonly onDeleteTimer?: (id: Timer['id']) => void;
}

/** Everything that can be changed on a timer, and what became of it so far. */
export function EditTimerModal(_props: EditTimerModalProps) {
  return null;
}
