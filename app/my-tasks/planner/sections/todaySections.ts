/*
 * Sorts the open tasks into the sections of the today view, each task into one at most, along with
 * the reason to show on it. Tasks that are planned from today on, or put off to a later working
 * day, are skipped first. `placeOf` then picks the section for the rest, and the result is laid
 * out in the fixed order of `SECTIONS`. Nothing is kept between calls, but the days are counted
 * from the current clock, so `today` has to match it.
 */
import { counted } from '#core/lib/counted.ts';
import type { Id } from '#core/lib/sameId.ts';
import { daysUntil } from '#core/lib/time.ts';
import { isPlannedByToday, openTasks, ownRows } from '#core/planning/attention.ts';
import { plannedFrom } from '#core/planning/dayPlan.ts';
import { withReason } from '#core/planning/withReason.ts';
import type { DayPlan } from '#core/records/planning.ts';
import type { Project } from '#core/records/project.ts';
import type { StatusRow, Task, TaskUser } from '#core/records/task.ts';
import type { ListedTask } from '#core/store/state.ts';

/** Why a task wants attention, in the order in which the lists stand. */
const SECTIONS = [
  { key: 'overdue', title: 'Overdue', color: 'red' },
  { key: 'dueToday', title: 'Due Today', color: 'orange' },
  { key: 'important', title: 'High Priority & Urgent', color: 'purple' },
  { key: 'needsAttention', title: 'Needs Attention', color: 'pink' },
  { key: 'inProgress', title: 'In Progress', color: 'blue' },
  { key: 'starred', title: 'Starred for Today', color: 'amber' },
  { key: 'dueTomorrow', title: 'Due Tomorrow', color: 'grey' },
] as const;

/**
 * Derived from the list, so `placeOf` can't name a section that doesn't exist there.
 */
type SectionKey = (typeof SECTIONS)[number]['key'];

export type TodaySection = (typeof SECTIONS)[number] & {
  /** Each says why it is here. */
  readonly tasks: readonly ListedTask[];
};

interface TodaySources {
  /** "YYYY-MM-DD" on the person's own clock. */
  readonly today: string;
  readonly me: Id | undefined;
  readonly tasks: readonly ListedTask[];
  readonly taskUsers: readonly TaskUser[];
  /** The workflow of the company. */
  readonly statuses: readonly StatusRow[];
  /**
   * Entries from today on take their task out of the sections; earlier days don't.
   */
  readonly plan: DayPlan;
  /** Empty for all. */
  readonly projectIds: readonly Project['id'][];
}

/** The tasks that want attention today and are on no day yet; all seven sections, also those without any. */
export function todaySections({
  today,
  me,
  tasks,
  taskUsers,
  statuses,
  plan,
  projectIds,
}: TodaySources): readonly TodaySection[] {
  const planned = plannedFrom(today, plan);
  // Looked up by the id as a string, as is the plan below, so a numeric id has to be converted
  // first.
  const own = ownRows(taskUsers, me);
  // A list is only created with its first task; sections without one are filled in at the end.
  const found: Partial<Record<SectionKey, ListedTask[]>> = {};
  for (const task of openTasks(tasks, statuses, projectIds)) {
    const row = own.get(String(task.id));
    // Without a row or a next working day the difference counts as 0 and the task stays. With
    // today the 12th, a next working day on the 13th gives 1 and skips it, while one on the 10th
    // gives -2 and does not.
    if (planned.has(String(task.id)) || (daysUntil(row?.next_work_day) ?? 0) > 0) continue;
    // The empty array lets a task without a place be destructured too; its `key` is then undefined
    // and it is dropped.
    const [key, reason] = placeOf(task, row) ?? [];
    if (key) (found[key] ??= []).push(withReason(task, reason!));
  }
  // Goes by `SECTIONS` and not by `found`, whose keys stand in the order in which tasks happened
  // to turn up.
  return SECTIONS.map((section) => ({ ...section, tasks: found[section.key] ?? [] }));
}

/**
 * A status that is not listed here gives no reason of its own.
 */
const STATUS_REASONS: Readonly<Record<string, string>> = {
  reopened: 'Reopened - needs attention',
  'need-info': 'Needs info from you',
  'need-estimate': 'Needs estimate',
};

/** The first reason that holds. */
function placeOf(task: Task, row: TaskUser | undefined): readonly [SectionKey, string] | undefined {
  const { priority, status } = task;
  // Without a due date the task is infinitely far off, so none of the comparisons with a day below
  // can hold and only priority, status or star count.
  const days = daysUntil(task.due_date) ?? Infinity;
  const statusReason = STATUS_REASONS[status];
  // The date comes before everything else. Due on the 9th with today the 12th, `days` is -3 and
  // the text "3 days past due", even for an urgent task.
  if (days < 0) return ['overdue', `${counted(-days, 'day')} past due`];
  if (days === 0) return ['dueToday', 'Due today'];
  if (priority === 'urgent') return ['important', 'Urgent priority'];
  if (priority === 'high') return ['important', 'Critical priority'];
  // A new task on hold is passed over here, but it can still be starred or due tomorrow further
  // down.
  if (priority === 'new' && status !== 'hold') return ['needsAttention', 'New - needs triage'];
  if (statusReason) return ['needsAttention', statusReason];
  if (status === 'in-progress') return ['inProgress', 'In progress'];
  // Days before today count as well: a task starred for the 10th is still here on the 12th. Later
  // days were already skipped by the caller.
  if (isPlannedByToday(row)) return ['starred', 'Starred for today'];
  // Reached only when nothing else applied. Due in two days or more, or not at all, the task is
  // left out.
  return days === 1 ? ['dueTomorrow', 'Due tomorrow'] : undefined;
}
