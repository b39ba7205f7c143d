import type { Task } from '#core/records/task.ts';

export type TaskChoice = Pick<Task, 'id' | 'title'>;

interface TimerTaskSelectProps {
  /** For the label. */
  readonly id: string;
  /** Whose tasks are offered; without one there is nothing to choose. */
  readonly projectId: string | null | undefined;
  readonly value: TaskChoice | undefined;
  readonly onChange: (task: TaskChoice | undefined) => void;
  /** Leaves out what is completed, closed or deleted. */
  readonly activeOnly?: boolean;
  readonly placeholder?: string;
}

/** Finds a task of a project. */
export function TimerTaskSelect(_props: TimerTaskSelectProps) {
  return null;
}
