import { isDoneStatus } from '#core/lib/statuses.ts';
import { daysUntil, readDay } from '#core/lib/time.ts';
import { commitmentEntryId, commitmentTitle } from '#core/planning/resolvePlanItem.ts';
import type { Commitment } from '#core/records/planning.ts';
import type { StatusRow, Task } from '#core/records/task.ts';

/** One thing that could be moved. */
export interface StuckItem {
  /** As the plan names it. */
  readonly id: string;
  readonly kind: 'task' | 'commitment';
  readonly ownId: Task['id'] | Commitment['id'];
  readonly title: string;
  /** As the server writes it; none for what is never due. */
  readonly due: string | undefined;
  /** How often it was planned for a day that passed. */
  readonly slips: number;
}

interface Candidate extends StuckItem {
  readonly rank: number;
  readonly updatedAt: string;
}

/** So many can be looked over at once. */
const MOST = 6;
const RANKS: Readonly<Record<string, number>> = { high: 0, urgent: 1, regular: 2, low: 3 };
const LAST = 9;

/** What keeps slipping, and what could be finished today. */
export function stuckLists(
  tasks: readonly Task[],
  commitments: readonly Commitment[],
  slipCounts: Readonly<Record<string, number>>,
  statuses: readonly StatusRow[],
): { readonly stuck: readonly StuckItem[]; readonly quickWins: readonly StuckItem[] } {
  const open = tasks
    .filter((task) => !isFinished(task, statuses))
    .map((task) => [task, ofTask(task, slipCounts)] as const);
  const slipped = open
    .flatMap(([, item]) => (item.slips > 1 ? item : []))
    .toSorted((one, other) => other.slips - one.slips)
    .slice(0, MOST);
  const promises = commitments.filter(({ status }) => status === 'open').map(ofCommitment);
  const isOverdue = ({ due }: StuckItem) => (daysUntil(due) ?? 0) < 0;

  const stuck = [...slipped, ...promises.filter(isOverdue)].slice(0, MOST);
  const stuckIds = new Set(stuck.map(({ id }) => id));
  const ready = open.flatMap(([task, item]) => (isOnHold(task) || stuckIds.has(item.id) ? [] : item));
  const quickWins = [...ready, ...promises.filter((item) => !isOverdue(item))].toSorted(byEase).slice(0, MOST);
  return { stuck, quickWins };
}

/** Who is stuck gets nothing that is called done either, wherever that stands in the workflow. */
const isFinished = ({ status }: Task, statuses: readonly StatusRow[]) =>
  [status, status.toLowerCase()].some((value) => value === 'done' || isDoneStatus(value, statuses));
const isOnHold = ({ status, priority }: Task) => [status, priority].some((value) => value.toLowerCase() === 'hold');

const ofTask = (task: Task, slipCounts: Readonly<Record<string, number>>): Candidate => ({
  id: String(task.id),
  kind: 'task',
  ownId: task.id,
  title: task.title,
  due: dueOf(task),
  slips: slipCounts[task.id] ?? 0,
  rank: RANKS[task.priority] ?? LAST,
  updatedAt: task.updated_at,
});

const ofCommitment = (commitment: Commitment): Candidate => ({
  id: commitmentEntryId(commitment.id),
  kind: 'commitment',
  ownId: commitment.id,
  title: commitmentTitle(commitment),
  due: dueOf(commitment),
  slips: 0,
  rank: LAST,
  updatedAt: commitment.updated_at,
});

const dueOf = ({ due_date }: Pick<Task, 'due_date'>) => (readDay(due_date) && due_date) || undefined;

/** What is due first comes first; what is never due by its priority, then what was touched last. */
function byEase(one: Candidate, other: Candidate): number {
  if (one.due !== other.due) {
    if (!one.due || !other.due) return one.due ? -1 : 1;
    return one.due < other.due ? -1 : 1;
  }
  if (!one.due && one.rank !== other.rank) return one.rank - other.rank;
  return one.updatedAt === other.updatedAt ? 0 : one.updatedAt > other.updatedAt ? -1 : 1;
}
