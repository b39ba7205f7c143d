/*
 * Turns the person's tasks, commitments and day plan into lists of plan entry ids, one list for
 * each key in `BUCKETS`. `poolBuckets` walks the open tasks, then the commitments, then the tasks
 * somebody waits on. All three passes go through `put` and share the set `placed`, so the first
 * pass to claim an id keeps it. The rules for a single task come from `bucketsOfTasks`, whose
 * answer `poolBuckets` may still change to 'waiting' or 'reviewpool'. The order of `BUCKETS` is
 * for display and says nothing about which rule wins.
 */
import { momentOf, present } from '#core/lib/clock.ts';
import { sameId } from '#core/lib/sameId.ts';
import { daysUntil } from '#core/lib/time.ts';
import { assignedToOthers, isPutOff, openTasks, ownRows } from '#core/planning/attention.ts';
import { plannedFrom } from '#core/planning/dayPlan.ts';
import { commitmentEntryId } from '#core/planning/resolvePlanItem.ts';
import { reviewPool } from '#core/planning/reviewPool.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Commitment, DayPlan } from '#core/records/planning.ts';
import type { Project } from '#core/records/project.ts';
import type { StatusRow, Task, TaskBlocker, TaskUser } from '#core/records/task.ts';

/** In the order in which they stand, and in which a person sees what is in all of them. */
export const BUCKETS = [
  { key: 'priority', title: 'Critical', dot: '#9333ea', help: 'Marked high priority.' },
  {
    key: 'slipped',
    title: 'Slipped',
    dot: '#dc2626',
    help: "You planned it for a day that's passed and it's still open — it slipped. Removing it here just clears the stale plan.",
  },
  {
    key: 'pastdue',
    title: 'Past due',
    dot: '#f43f5e',
    help: 'Its due date has passed (a date, separate from when you planned to work it).',
  },
  {
    key: 'waiting',
    title: 'Waiting for me',
    dot: '#f59e0b',
    help: "Tasks where you're the blocker — people are waiting on you.",
  },
  { key: 'review', title: 'In review', dot: '#3b82f6', help: 'Done and awaiting review — push them through.' },
  { key: 'new', title: 'New', dot: '#14b8a6', help: 'New' },
  { key: 'urgent', title: 'Urgent', dot: '#f97316', help: 'Marked urgent.' },
  { key: 'stale', title: 'Stale', dot: '#6b7280', help: 'Untouched for 45+ days.' },
  {
    key: 'reviewpool',
    title: 'Backlog review',
    dot: '#14b8a6',
    help: "Today's small slice of the old backlog to review — a few at a time so the whole pile gets a look over the review cycle.",
  },
  { key: 'backlog', title: 'Backlog', dot: '#c3c8d2', help: 'Everything else, not yet prioritized.' },
  { key: 'commitments', title: 'Commitments', dot: '#ec4899', help: 'Every open commitment — promises made or owed.' },
] as const;

type BucketKey = (typeof BUCKETS)[number]['key'];

/** Ids of plan entries. */
export type Buckets = Readonly<Record<BucketKey, readonly string[]>>;

export interface PoolSources {
  /** "YYYY-MM-DD" on the person's own clock. */
  readonly today: string;
  readonly me: CompanyUser['id'] | undefined;
  readonly tasks: readonly Task[];
  readonly taskUsers: readonly TaskUser[];
  /** On which somebody waits for the person. */
  readonly waitingTasks: readonly Task[];
  readonly taskBlockers: Readonly<Record<string, TaskBlocker>>;
  readonly commitments: readonly Commitment[];
  readonly plan: DayPlan;
  readonly statuses: readonly StatusRow[];
  /** Of the tasks; empty for all. */
  readonly projectIds: readonly Project['id'][];
  /** In how many business days the person wants to have seen their whole backlog. */
  readonly reviewCycle: number | null | undefined;
}

const DAY = 86_400_000;

/** Sorts what is on no day from today on by what it needs. Everything stands in one bucket alone. */
export function poolBuckets(sources: PoolSources): Buckets {
  const { today, me, tasks, taskUsers, statuses, commitments, plan, projectIds } = sources;
  // Each key gets its own array even if nothing lands in it, so readers need no check for a
  // missing bucket.
  const buckets = Object.fromEntries(BUCKETS.map(({ key }) => [key, [] as string[]])) as Record<BucketKey, string[]>;
  // What is planned from today on counts as placed from the start, which keeps it out of all three
  // passes.
  const placed = new Set(plannedFrom(today, plan));
  // The bucket comes as a function so that the rules run only for an id that is still free.
  const put = (id: string, bucket: () => BucketKey) => {
    if (placed.has(id)) return;
    placed.add(id);
    buckets[bucket()].push(id);
  };

  // Plan entries have string ids, so task ids are turned into strings before they are compared.
  const waitingIds = new Set(sources.waitingTasks.map(({ id }) => String(id)));
  const review = { today, statuses, cycle: sources.reviewCycle, projectIds };
  const reviewIds = new Set(reviewPool(tasks, taskUsers, me, review).ids);
  const own = ownRows(taskUsers, me);
  const ofOthers = assignedToOthers(taskUsers, me);
  const bucketOf = bucketsOfTasks(sources);
  for (const task of openTasks(tasks, statuses, projectIds)) {
    const id = String(task.id);
    const row = own.get(id);
    // A task passed over here is not marked as placed, so the last pass can still take it.
    if (task.status === 'hold' || ofOthers.has(id) || isPutOff(row)) continue;
    put(id, () => {
      const bucket = bucketOf(task, row);
      // Being waited for outranks review, priority and age, but not a missed day or a missed due
      // date. A blocker entry that names the person is stronger: `bucketOf` checks it before both.
      if (waitingIds.has(id) && bucket !== 'slipped' && bucket !== 'pastdue') return 'waiting';
      // The review slice is drawn from the backlog alone. A picked task that is also stale stays
      // under 'stale'.
      return bucket === 'backlog' && reviewIds.has(id) ? 'reviewpool' : bucket;
    });
  }

  // Holds the entries of all days, past ones too. Inside `put` the ones from today on are already
  // gone, so a match means a day that has passed: with today 2026-11-10, a commitment planned only
  // for 2026-11-09 is 'slipped', whatever its due date.
  const planned = new Set(Object.values(plan).flatMap((entries) => entries.map(({ id }) => id)));
  for (const { id, due_date } of commitments) {
    const entryId = commitmentEntryId(id);
    put(entryId, () => {
      if (planned.has(entryId)) return 'slipped';
      return isPast(due_date) ? 'pastdue' : 'commitments';
    });
  }
  // Catches waiting tasks that the first pass left out, such as those on hold. Those placed before
  // keep their bucket.
  for (const id of waitingIds) put(id, () => 'waiting');

  // A task without a readable creation time counts as Infinity and sorts behind the dated ones.
  const created = new Map(tasks.map(({ id, created_at }) => [String(id), momentOf(created_at) ?? Infinity]));
  const byAge = (one: string, other: string) => {
    // Equal values are settled first because Infinity minus Infinity is NaN, which is no valid
    // order.
    const [first, second] = [created.get(one) ?? Infinity, created.get(other) ?? Infinity];
    return first === second ? 0 : first - second;
  };
  // Oldest first in these two; the other buckets keep the order in which they were filled.
  buckets.urgent.sort(byAge);
  buckets.priority.sort(byAge);
  return buckets;
}

/**
 * A missing day counts as 0 days away and so is not past.
 */
const isPast = (day: string | null | undefined) => (daysUntil(day) ?? 0) < 0;

/** The first rule that holds decides. */
function bucketsOfTasks({ me, taskBlockers, statuses }: PoolSources) {
  const inReview = new Set(statuses.flatMap(({ value, bucket }) => (bucket === 'review' ? value : [])));
  // Read once, so that all tasks of a run are measured against the same moment.
  const now = present();
  const daysSince = (instant: string | null) => {
    const moment = instant ? momentOf(instant) : undefined;
    // Whole days, rounded down: 3 days and 20 hours give 3, which is still new, and 4 full days
    // are not.
    return moment === undefined ? undefined : Math.floor((now - moment) / DAY);
  };
  return (task: Task, row: TaskUser | undefined): BucketKey => {
    if (sameId(taskBlockers[task.id]?.blocker_user_id, me)) return 'waiting';
    if (isPast(row?.next_work_day)) return 'slipped';
    if (isPast(task.due_date)) return 'pastdue';
    if (inReview.has(task.status)) return 'review';
    if (task.priority === 'urgent') return 'urgent';
    if (task.priority === 'high') return 'priority';
    // Without a creation time the age is Infinity, so the task is not new. A high or urgent task
    // never gets here, however young it is.
    if (task.priority === 'new' || (daysSince(task.created_at) ?? Infinity) <= 3) return 'new';
    // The fallback points the other way here: with neither time known the task counts as touched
    // today and is not stale.
    if ((daysSince(task.updated_at || task.changed_status_at) ?? 0) >= 45) return 'stale';
    return 'backlog';
  };
}
