import type { Task } from '#core/records/task.ts';

type Parts = ReadonlyMap<Task['id'], Pick<Task, 'parent_task_id'>>;

/** The selected task with which a task moves: itself, the one that it is a part of, or none when that one stays. */
export function findLeader(id: Task['id'], tasks: Parts, selected: ReadonlySet<Task['id']>): Task['id'] | undefined {
  const parent = tasks.get(id)?.parent_task_id;
  if (!parent) return id;
  return selected.has(parent) ? findLeader(parent, tasks, selected) : undefined;
}
