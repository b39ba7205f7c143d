import type { Task, TaskUser } from '#core/records/task.ts';
import { memoizeByList } from '#core/store/memoizeByList.ts';

/** Company user ids to whether they are to be on a task. */
export type Picks = ReadonlyMap<number, boolean>;

const NOBODY: readonly TaskUser[] = [];

const byTask = memoizeByList((rows: readonly TaskUser[]) => {
  const people = new Map<Task['id'], TaskUser[]>();
  for (const row of rows) people.set(row.task_id, [...(people.get(row.task_id) ?? []), row]);
  return people;
});

export const peopleOn = (taskId: Task['id'], rows: readonly TaskUser[]) => byTask(rows).get(taskId) ?? NOBODY;

/**
 * Takes over who is on found tasks, since the page may not have loaded them. Where that has changed from what was known
 * when the search was sent, the change is newer than the answer.
 */
export function withFound(
  rows: readonly TaskUser[],
  knownThen: readonly TaskUser[],
  found: readonly Pick<Task, 'id' | 'task_users'>[],
): readonly TaskUser[] {
  const unchanged = found.filter(({ id }) => {
    const then = peopleOn(id, knownThen);
    const now = peopleOn(id, rows);
    return now.length === then.length && now.every((row, at) => row === then[at]);
  });
  const ids = new Set(unchanged.map(({ id }) => id));
  return [...rows.filter(({ task_id }) => !ids.has(task_id)), ...unchanged.flatMap(({ task_users }) => task_users)];
}

/** The rows of all tasks with those who are on one of them now. */
export const withPeopleOn = (taskId: Task['id'], people: readonly TaskUser[], rows: readonly TaskUser[]) => [
  ...rows.filter(({ task_id }) => task_id !== taskId),
  ...people,
];

/** Ids of those who work on a task; its owner need not. */
export const assignedAmong = (people: readonly TaskUser[]) =>
  people.filter(({ role }) => role !== 'owner').map((row) => row.company_user_id);

export function withPicks(assigned: readonly number[], picks: Picks): number[] {
  const added = [...picks].flatMap(([id, isOn]) => (isOn && !assigned.includes(id) ? [id] : []));
  return [...assigned.filter((id) => picks.get(id) !== false), ...added];
}
