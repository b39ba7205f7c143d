import type { Task } from '#core/records/task.ts';
import type { ListedTask } from '#core/store/state.ts';
import { childrenOf } from '../subtasks/childrenOf.ts';

/** Tasks by the group that they stand in, the groups in their order. */
export type TaskGroups = Readonly<Record<string, readonly ListedTask[]>>;

export interface TaskRow {
  /** Of the row: a sub-task may also stand in the list by itself. */
  readonly id: string;
  readonly task: ListedTask;
  /** 0 for a task of the list, one more for each level of sub-tasks. */
  readonly depth: number;
  /** For each level above, whether more of its tasks follow: "1" or "0". */
  readonly lines: string;
}

export interface GroupRow {
  readonly id: string;
  readonly group: string;
  readonly first: Task;
}

/** What a list draws, from top to bottom: groups with their names, tasks, and the sub-tasks of those unfolded. */
export function listRows(
  listed: readonly ListedTask[] | TaskGroups,
  unfolded: ReadonlySet<Task['id']>,
  all: readonly ListedTask[],
): readonly (TaskRow | GroupRow)[] {
  const rows: (TaskRow | GroupRow)[] = [];
  const add = (tasks: readonly ListedTask[], above: string, lines: string, ancestors: readonly Task['id'][]) => {
    for (const [at, task] of tasks.entries()) {
      const id = `${above}/${task.id}`;
      const here = ancestors.length > 0 ? `${lines}${at < tasks.length - 1 ? 1 : 0}` : '';
      rows.push({ id, task, depth: ancestors.length, lines: here });
      const isFolded = !unfolded.has(task.id) || ancestors.includes(task.id);
      if (!isFolded) add(childrenOf(task.id, all), id, here, [...ancestors, task.id]);
    }
  };
  if (isList(listed)) {
    add(listed, '', '', []);
  } else {
    for (const [group, tasks] of Object.entries(listed)) {
      if (tasks.length === 0) continue;
      rows.push({ id: group, group, first: tasks[0]! });
      add(tasks, group, '', []);
    }
  }
  return rows;
}

const isList = (listed: readonly ListedTask[] | TaskGroups): listed is readonly ListedTask[] => Array.isArray(listed);
