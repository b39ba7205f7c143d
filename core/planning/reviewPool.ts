import { sameId } from '../lib/sameId.ts';
import { daysUntil, readDay } from '../lib/time.ts';
import type { CompanyUser } from '../records/person.ts';
import type { Project } from '../records/project.ts';
import type { StatusRow, Task, TaskUser } from '../records/task.ts';
import {
  businessDaysBefore,
  isParked,
  isPlannedByToday,
  lastChange,
  lastStep,
  latestOf,
  openTasks,
  ownRows,
} from './attention.ts';

interface ReviewOptions {
  /** "YYYY-MM-DD" on the person's own clock. */
  readonly today: string;
  /** The workflow of the company. */
  readonly statuses: readonly StatusRow[];
  /** In how many business days the person wants to have seen their whole backlog. */
  readonly cycle?: number | null | undefined;
  /** Those that the list is narrowed to; empty for all. */
  readonly projectIds?: readonly Project['id'][];
}

interface ReviewPool {
  /** What to look at today. */
  readonly ids: readonly Task['id'][];
  /** How many tasks the whole backlog has. */
  readonly total: number;
  /** How many of them a day should bring. */
  readonly target: number;
}

/** Business days: a quarter of a year. */
const CYCLE = 63;

/** A person's slice for today of those old tasks that nothing else brings to their attention. */
export function reviewPool(
  tasks: readonly Task[],
  taskUsers: readonly TaskUser[],
  me: CompanyUser['id'] | undefined,
  { today, statuses, cycle, projectIds }: ReviewOptions,
): ReviewPool {
  if (me === undefined) return { ids: [], total: 0, target: 0 };
  const rows = ownRows(taskUsers, me);
  const recently = businessDaysBefore(today, 10).valueOf();
  const daysAgo = (days: number) => readDay(today)!.subtract(days, 'day').valueOf();
  const [month, twoMonths] = [daysAgo(30), daysAgo(60)];

  const recent: Aged[] = [];
  const medium: Aged[] = [];
  const old: Aged[] = [];
  for (const task of openTasks(tasks, statuses, projectIds)) {
    const own = rows.get(String(task.id));
    if (!own && !sameId(task.owner, me)) continue;
    const isElsewhere =
      (daysUntil(task.due_date) ?? Infinity) <= 3 || isPlannedByToday(own) || lastChange(task) >= recently;
    if (isElsewhere && !isParked(task, own)) continue;
    const last = lastStep(task) || latestOf(task.created_at);
    if (last === 0 || last >= recently) continue;
    const bucket = last >= month ? recent : last >= twoMonths ? medium : old;
    bucket.push({ id: String(task.id), last });
  }

  const buckets = [recent, medium, old].map((bucket) => bucket.toSorted((one, other) => other.last - one.last));
  const total = recent.length + medium.length + old.length;
  const target = total === 0 ? 0 : Math.max(1, Math.round(total / (cycle || CYCLE)));
  return { ids: pick(buckets, target).map(({ id }) => id), total, target };
}

interface Aged {
  readonly id: Task['id'];
  /** Milliseconds since 1970. */
  readonly last: number;
}

/** Half from the most recent, three tenths from the middle, the rest from the oldest; where one has too few, others fill up. */
function pick<Row>(buckets: readonly (readonly Row[])[], target: number): readonly Row[] {
  const half = Math.ceil(target / 2);
  const some = Math.ceil((3 * target) / 10);
  const quotas = [half, some, Math.max(0, target - half - some)];
  const picked = buckets.flatMap((bucket, at) => bucket.slice(0, quotas[at]));
  const left = buckets.flatMap((bucket, at) => bucket.slice(quotas[at]));
  return [...picked, ...left.slice(0, Math.max(0, target - picked.length))];
}
