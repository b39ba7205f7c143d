import { momentOf } from '../lib/clock.ts';
import { type Id, sameId } from '../lib/sameId.ts';
import { isDoneStatus } from '../lib/statuses.ts';
import { type Dayjs, daysUntil, readDay } from '../lib/time.ts';
import type { Project } from '../records/project.ts';
import type { StatusRow, Task, TaskUser } from '../records/task.ts';

// What the lists that ask for a person's attention have in common.

/** Tasks that can ask for attention: open, not on hold and no sub-tasks, of the chosen projects, or of all when none is. */
export function openTasks<Listed extends Task>(
  tasks: readonly Listed[],
  statuses: readonly StatusRow[],
  projectIds: readonly Project['id'][] = [],
): readonly Listed[] {
  const chosen = new Set(projectIds.map(String));
  return tasks.filter(
    (task) =>
      !task.parent_task_id &&
      !task.deleted_at &&
      !task.is_on_hold &&
      !isDoneStatus(task.status, statuses) &&
      (chosen.size === 0 || chosen.has(String(task.project_id))),
  );
}

type OwnRows = ReadonlyMap<Task['id'], TaskUser>;

/** A person's own rows, by the task. */
export const ownRows = (taskUsers: readonly TaskUser[], me: Id | undefined): OwnRows =>
  new Map(taskUsers.flatMap((row) => (sameId(row.company_user_id, me) ? [[String(row.task_id), row] as const] : [])));

/** The latest of some instants in milliseconds since 1970; 0 when there is none. */
export const latestOf = (...instants: readonly (string | null | undefined)[]): number =>
  instants.reduce((latest, instant) => Math.max(latest, (instant && momentOf(instant)) || 0), 0);

/** Somebody wrote, or moved the task on. */
export const lastStep = ({ last_message_at, changed_status_at }: Task) => latestOf(last_message_at, changed_status_at);

/** Anything happened to the task at all. */
export const lastChange = (task: Task) => Math.max(lastStep(task), latestOf(task.updated_at));

/** The person has reviewed it, and nothing happened since. */
export const isParked = (task: Task, own: TaskUser | undefined) => latestOf(own?.parked_at) > lastStep(task);

/** What was planned for a day that has passed is still to be done. */
export const isPlannedByToday = (own: TaskUser | undefined) => (daysUntil(own?.next_work_day) ?? 1) <= 0;

/** The start of the day before `today` by so many days from Monday to Friday. */
export function businessDaysBefore(today: string, count: number): Dayjs {
  let day = readDay(today)!;
  for (let left = count; left > 0;) {
    day = day.subtract(1, 'day');
    if (day.day() % 6 > 0) left--;
  }
  return day;
}

/** The tasks that are assigned to others, and not to the person. */
export function assignedToOthers(taskUsers: readonly TaskUser[], me: Id | undefined): ReadonlySet<Task['id']> {
  const assigned = new Map<Task['id'], boolean>();
  for (const row of taskUsers) {
    if (row.role !== 'assigned') continue;
    const id = String(row.task_id);
    assigned.set(id, assigned.get(id) === true || sameId(row.company_user_id, me));
  }
  return new Set([...assigned].flatMap(([id, isMine]) => (isMine ? [] : id)));
}

const isAhead = (day: string | null) => (daysUntil(day) ?? 0) > 0;

/** The person has put it off, or doesn't want to see it today. */
export const isPutOff = (own: TaskUser | undefined) =>
  own !== undefined &&
  (isAhead(own.next_work_day) ||
    Boolean(own.later_at) ||
    isAhead(own.snooze_until) ||
    daysUntil(own.today_dismissed_on) === 0);
