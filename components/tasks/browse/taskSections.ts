import type { Task } from '#core/records/task.ts';

/** How far tasks are, in the order of a list. */
export const TASK_SECTIONS = {
  new: 'New',
  inProgress: 'In Progress',
  notStarted: 'Not Started',
  hold: 'On Hold',
} as const;

export type TaskSection = keyof typeof TASK_SECTIONS;

type Placed = ReadonlyMap<Task['id'], TaskSection>;

const NOT_STARTED: readonly string[] = ['open', 'need-estimate', 'estimated'];

export function sectionOf({ status, priority }: Pick<Task, 'status' | 'priority'>): TaskSection {
  if (status === 'hold') return 'hold';
  if (priority === 'new') return 'new';
  return NOT_STARTED.includes(status) ? 'notStarted' : 'inProgress';
}

/** Gives each task its section; those placed before keep theirs, so that no row jumps away from whoever changes it. */
export function assignTaskSections(tasks: readonly Task[], before?: Placed): Placed {
  const placed = new Map(before);
  for (const task of tasks) if (!placed.has(task.id)) placed.set(task.id, sectionOf(task));
  return placed;
}
