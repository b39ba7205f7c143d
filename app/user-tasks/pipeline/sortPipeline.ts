/*
 * Picks the top-level tasks that have a reason to be raised and deals them out to the buckets of
 * their statuses. The moment `at` sets both the week that counts as planned and the wording of the
 * reasons. Sorting happens once, on the whole list, and since filtering keeps the order, each
 * bucket comes out sorted too.
 */
import { getTimeInStage, type TimeInStage } from '#core/lib/getTimeInStage.ts';
import { type Dayjs, now, readDay } from '#core/lib/time.ts';
import type { StatusRow, Task, TaskUser } from '#core/records/task.ts';
import { type PipelineReason, pipelineReasons } from './pipelineReasons.ts';

export interface PipelineEntry {
  readonly id: Task['id'];
  readonly task: Task;
  readonly status: StatusRow | undefined;
  readonly stage: TimeInStage | undefined;
  readonly reasons: readonly PipelineReason[];
}

type Bucket = NonNullable<StatusRow['bucket']>;

interface Sources {
  readonly tasks: readonly Task[];
  readonly taskUsers: readonly TaskUser[];
  readonly statuses: readonly StatusRow[];
  /** Out of the view until the next visit. */
  readonly snoozed: ReadonlySet<Task['id']>;
}

/** Tasks that are worth raising by the bucket of their status, those that have stood still for longest first. */
export function sortPipeline({ tasks, taskUsers, statuses, snoozed }: Sources, at = now()) {
  const planned = plannedThisWeek(taskUsers, at);
  const rows = new Map(statuses.map((row) => [row.value, row]));
  // Subtasks and deleted tasks are in none of the figures, whereas snoozed ones still count
  // towards `total`.
  const topLevel = tasks.filter(({ parent_task_id, deleted_at }) => !parent_task_id && !deleted_at);
  // An entry without a stage sorts as 0 days, and equal ones keep the order in which the tasks
  // came.
  const entries = topLevel
    .filter(({ id }) => !snoozed.has(id))
    .map((task): PipelineEntry => {
      const reasons = pipelineReasons(task, planned.get(task.id), at);
      return {
        id: task.id,
        task,
        status: rows.get(task.status),
        stage: getTimeInStage(task, { staleDays: 7 }),
        reasons,
      };
    })
    .filter(({ reasons }) => reasons.length > 0)
    .toSorted((one, other) => (other.stage?.days ?? 0) - (one.stage?.days ?? 0));
  return {
    total: topLevel.length,
    shown: entries.length,
    stalled: entries.filter(({ stage }) => stage?.isStale).length,
    buckets: BUCKETS.map((bucket) => ({ bucket, entries: entries.filter((entry) => bucketOf(entry) === bucket) })),
    uncategorized: entries.filter((entry) => bucketOf(entry) === undefined),
  };
}

const BUCKETS: readonly Bucket[] = ['planning', 'doing', 'review', 'done'];

/**
 * Undefined when the status has no row or its bucket is not listed above. Such entries go to
 * `uncategorized`, so the lanes together still hold all that `shown` counts.
 */
const bucketOf = ({ status }: PipelineEntry) => BUCKETS.find((bucket) => bucket === status?.bucket);

/** Task id to the first day of this week that anybody has planned it for. Weeks begin on Monday. */
function plannedThisWeek(taskUsers: readonly TaskUser[], at: Dayjs): ReadonlyMap<Task['id'], string> {
  // `day()` is 0 on Sunday, so this counts the days since Monday: Wednesday gives (3 + 6) % 7 = 2,
  // Sunday gives 6.
  const monday = at.subtract((at.day() + 6) % 7, 'day');
  const [first, last] = [monday, monday.add(6, 'day')].map((day) => day.format('YYYY-MM-DD')) as [string, string];
  const days = new Map<Task['id'], string>();
  for (const { task_id, next_work_day: day } of taskUsers) {
    // Days written as "YYYY-MM-DD" sort as text in the order of the calendar, so plain comparison
    // is enough. readDay then turns away text within the range that cannot be read as a day.
    if (!task_id || !day || day < first || day > last || !readDay(day)) continue;
    const known = days.get(task_id);
    if (!known || day < known) days.set(task_id, day);
  }
  return days;
}
