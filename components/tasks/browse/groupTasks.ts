import { counted } from '#core/lib/counted.ts';
import { formatClientProjectTitle } from '#core/lib/names.ts';
import { getPriorityOrder } from '#core/lib/taskOrder.ts';
import { now, readInstant } from '#core/lib/time.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import type { ListedTask } from '#core/store/state.ts';
import type { TaskGroups } from '../list/listRows.ts';

/** The groups stand in the order of their first tasks. */
export function groupTasks(
  tasks: readonly ListedTask[],
  nameOf: (task: Task) => string,
  compare: (one: Task, other: Task) => number,
): TaskGroups {
  const groups = new Map<string, ListedTask[]>();
  for (const task of tasks) {
    const name = nameOf(task);
    const group = groups.get(name);
    if (group) group.push(task);
    else groups.set(name, [task]);
  }
  return Object.fromEntries([...groups].map(([name, group]) => [name, group.toSorted(compare)]));
}

/** Names the client and the project of a task. */
export function projectTitleAmong(projects: readonly Project[]): (task: Task) => string {
  const titles = new Map(
    projects.map(({ id, client_name, name }) => [id, formatClientProjectTitle(client_name, name)]),
  );
  return ({ project_id }) => titles.get(project_id ?? '') ?? 'Unknown Project';
}

/** "a few seconds", "2 hours", "a year". */
export const ageInWords = (time: string | null | undefined) => readInstant(time)?.from(now(), true) ?? 'Unknown';

/** The same for people who look for what has just come: "now", "An hour ago", "3 days ago". */
export function newsAge(time: string | null | undefined): string {
  const age = (unit: 'minute' | 'hour' | 'day' | 'month') => now().diff(readInstant(time), unit);
  if (age('minute') < 1) return 'now';
  const hours = age('hour');
  if (hours < 1) return 'An hour ago';
  if (hours < 24) return `${Math.max(2, hours)} hours ago`;
  const days = age('day');
  if (days < 30) return `${counted(days, 'day')} ago`;
  const months = Math.max(1, Math.floor(days / DAYS_A_MONTH));
  return `${months < 12 ? counted(months, 'month') : counted(Math.floor(months / 12), 'year')} ago`;
}

const DAYS_A_MONTH = 30.436875;

/** The latest due date first, those without one last; of one day the most urgent first. */
export function compareDue(one: Task, other: Task): number {
  const [due, otherDue] = [dueDay(one), dueDay(other)];
  if (due !== otherDue) return due < otherDue ? 1 : -1;
  return getPriorityOrder(other) - getPriorityOrder(one);
}

const dueDay = ({ due_date }: Task) => (due_date?.startsWith('0000') ? '' : (due_date ?? '').slice(0, 10));
