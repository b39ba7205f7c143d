/*
 * Sorts a person's open tasks into six sections, each task into one at most. The loop leaves out
 * what is on hold, assigned to others or put off, gives the rest a reason and puts it in the first
 * section that fits. The entries planned for today are then moved to the front of their section,
 * otherwise keeping the order in which the tasks came.
 */
import { sameId } from '#core/lib/sameId.ts';
import { daysUntil, now } from '#core/lib/time.ts';
import {
  assignedToOthers,
  isPlannedByToday,
  isPutOff,
  latestOf,
  openTasks,
  ownRows,
} from '#core/planning/attention.ts';
import type { Task, TaskBlocker } from '#core/records/task.ts';
import { type FeedEntry, type FeedSection, type FeedSource, withTasks } from './feedSections.ts';

interface WorklistSource extends FeedSource {
  /** Task id to whom it waits for. */
  readonly blockers: Readonly<Record<string, TaskBlocker>>;
}

/** Days without a step after which a task is stale. */
const STALE = 21;

/** What a person has to do today, by what makes it pressing; within that, what they planned for today comes first. */
export function worklistSections({
  tasks,
  taskUsers,
  statuses,
  me,
  projectIds,
  blockers,
}: WorklistSource): readonly FeedSection[] {
  const rows = ownRows(taskUsers, me);
  const ofOthers = assignedToOthers(taskUsers, me);
  // Taken once, before the loop, so that all tasks are measured against the same moment.
  const longAgo = now().subtract(STALE, 'day').valueOf();

  const waiting: FeedEntry[] = [];
  const pastDue: FeedEntry[] = [];
  const critical: FeedEntry[] = [];
  const urgent: FeedEntry[] = [];
  const stale: FeedEntry[] = [];
  const backlog: FeedEntry[] = [];
  // Holds the entry objects themselves, so the very object that is pushed to a section must be the
  // one added here.
  const planned = new Set<FeedEntry>();
  for (const task of openTasks(tasks, statuses, projectIds)) {
    const own = rows.get(String(task.id));
    if (task.status === 'hold' || ofOthers.has(String(task.id)) || isPutOff(own)) continue;
    const isPlanned = isPlannedByToday(own);
    const isWaitedFor = sameId(blockers[task.id]?.blocker_user_id, me);
    const entry = { id: task.id, task, reason: reasonOf(task, isPlanned, isWaitedFor) };
    if (isPlanned) planned.add(entry);
    // The first match wins, and `reasonOf` has an order of its own: a task that is waited for and
    // two days late stands under 'Waiting for me' but says 'Overdue 2d'.
    if (isWaitedFor) waiting.push(entry);
    else if ((daysUntil(task.due_date) ?? 0) < 0) pastDue.push(entry);
    else if (task.priority === 'high') critical.push(entry);
    else if (task.priority === 'urgent') urgent.push(entry);
    else if (latestOf(task.changed_status_at || task.updated_at) <= longAgo) stale.push(entry);
    else backlog.push(entry);
  }
  const plannedFirst = (entries: readonly FeedEntry[]) => [
    ...entries.filter((entry) => planned.has(entry)),
    ...entries.filter((entry) => !planned.has(entry)),
  ];
  return withTasks([
    { id: 'waiting', title: 'Waiting for me', tone: 'amber', entries: plannedFirst(waiting) },
    { id: 'pastdue', title: 'Past due', tone: 'red', entries: plannedFirst(pastDue) },
    { id: 'priority', title: 'Critical', tone: 'pink', entries: plannedFirst(critical) },
    { id: 'urgent', title: 'Urgent', tone: 'orange', entries: plannedFirst(urgent) },
    { id: 'stale', title: 'Stale', tone: 'slate', entries: plannedFirst(stale) },
    { id: 'backlog', title: 'Backlog', tone: 'grey', entries: plannedFirst(backlog) },
  ]);
}

function reasonOf(task: Task, isPlanned: boolean, isWaitedFor: boolean): string | undefined {
  const { status, priority } = task;
  // Without a due date the days are infinite, so that no test on them holds; a 0 would read 'Due
  // today'.
  const days = daysUntil(task.due_date) ?? Infinity;
  if (isPlanned) return 'Set for today';
  if (days < 0) return `Overdue ${-days}d`;
  if (days === 0) return 'Due today';
  if (priority === 'urgent') return 'Urgent';
  if (isWaitedFor) return 'Waiting on you';
  if (days <= 3) return days === 1 ? 'Due tomorrow' : `Due in ${days}d`;
  if (status === 'in-progress' || status === 'reopened') return 'In progress';
  if (priority === 'high') return 'High priority';
  if (['low', 'when possible'].includes(priority)) return 'Low priority';
  return undefined;
}
