import { counted } from '#core/lib/counted.ts';
import { sameId } from '#core/lib/sameId.ts';
import { isDoneStatus } from '#core/lib/statuses.ts';
import { daysUntil, now, readInstant } from '#core/lib/time.ts';
import {
  businessDaysBefore,
  isParked,
  isPlannedByToday,
  lastChange,
  lastStep,
  latestOf,
  openTasks,
  ownRows,
} from '#core/planning/attention.ts';
import { reviewPool } from '#core/planning/reviewPool.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import type { StatusRow, Task, TaskUser } from '#core/records/task.ts';
import type { SectionTone } from '../FoldingSection.tsx';

/** Why a task is listed. */
export interface FeedReason {
  readonly reason?: string | undefined;
  /** What the reason tells the age of, in milliseconds since 1970. */
  readonly since?: number;
}

export interface FeedEntry extends FeedReason {
  readonly id: Task['id'];
  readonly task: Task;
}

/** "Due tomorrow", "Active 2 hours ago" */
export const reasonText = ({ reason, since }: FeedReason) =>
  since === undefined ? reason : `${reason} ${readInstant(new Date(since).toISOString())!.from(now())}`;

export interface FeedSection {
  readonly id: string;
  readonly title: string;
  readonly tone: SectionTone;
  readonly entries: readonly FeedEntry[];
}

export interface FeedSource {
  readonly tasks: readonly Task[];
  readonly taskUsers: readonly TaskUser[];
  /** The workflow of the company. */
  readonly statuses: readonly StatusRow[];
  readonly me: CompanyUser['id'] | undefined;
  /** "YYYY-MM-DD" on the person's own clock. */
  readonly today: string;
  /** Those that the page is narrowed to; empty for all. */
  readonly projectIds: readonly Project['id'][];
}

/** What wants a person's attention, the most pressing first, and at the end their slice of the backlog for today. */
export function feedSections(source: FeedSource, reviewCycle?: number | null): readonly FeedSection[] {
  const { tasks, taskUsers, statuses, me, today, projectIds } = source;
  const rows = ownRows(taskUsers, me);
  const pool = reviewPool(tasks, taskUsers, me, { today, statuses, cycle: reviewCycle, projectIds });
  const picked = new Set(pool.ids);
  const [recently, lately] = [3, 10].map((days) => businessDaysBefore(today, days).valueOf()) as [number, number];

  const due: FeedEntry[] = [];
  const soon: FeedEntry[] = [];
  const recent: FeedEntry[] = [];
  const triage: FeedEntry[] = [];
  const backlog: FeedEntry[] = [];
  for (const task of openTasks(tasks, statuses, projectIds)) {
    const own = rows.get(String(task.id));
    const put = (section: FeedEntry[], reason?: string, since?: number) =>
      section.push({ id: task.id, task, reason, since });
    if (picked.has(String(task.id))) {
      const last = lastStep(task) || latestOf(task.created_at);
      if (last) put(backlog, 'Last active', last);
      else put(backlog);
      continue;
    }
    if (isParked(task, own)) continue;
    const days = daysUntil(task.due_date) ?? Infinity;
    const last = lastChange(task);
    if (days < 0) put(due, `${counted(-days, 'day')} past due`);
    else if (days === 0) put(due, 'Due today');
    else if (days <= 3) put(soon, days === 1 ? 'Due tomorrow' : `Due in ${days} days`);
    else if (isPlannedByToday(own) || (!own && !sameId(task.owner, me))) continue;
    else if (last >= lately) put(last >= recently ? recent : triage, 'Active', last);
  }
  return withTasks([
    { id: 'due', title: 'Due & Overdue', tone: 'red', entries: due },
    { id: 'soon', title: 'Due Soon', tone: 'orange', entries: soon },
    { id: 'recent', title: 'Recent Activity', tone: 'blue', entries: recent },
    { id: 'triage', title: 'Triage', tone: 'grey', entries: triage },
    { id: 'backlog', title: `Backlog (${backlog.length} of ${pool.total})`, tone: 'slate', entries: backlog },
  ]);
}

/** What others wait for the person to do. */
export const waitingSections = (source: FeedSource): readonly FeedSection[] =>
  withTasks([
    {
      id: 'waiting',
      title: 'Waiting on Me',
      tone: 'amber',
      entries: undone(source).map(entryFor('Waiting on you')),
    },
  ]);

/** What the person has put aside for another time. */
export function laterSections(source: FeedSource): readonly FeedSection[] {
  const rows = ownRows(source.taskUsers, source.me);
  const saved = undone(source).filter(({ id }) => rows.get(String(id))?.later_at);
  return withTasks([{ id: 'later', title: 'Later', tone: 'indigo', entries: saved.map(entryFor('Saved for later')) }]);
}

const entryFor = (reason: string) => (task: Task) => ({ id: task.id, task, reason });

export const withTasks = (sections: readonly FeedSection[]) => sections.filter(({ entries }) => entries.length > 0);

function undone({ tasks, statuses, projectIds }: FeedSource): readonly Task[] {
  const chosen = new Set(projectIds.map(String));
  return tasks.filter(
    ({ deleted_at, status, project_id }) =>
      !deleted_at && !isDoneStatus(status, statuses) && (chosen.size === 0 || chosen.has(String(project_id))),
  );
}
