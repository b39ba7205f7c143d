/*
 * Turns a task's priority, planned day and last activity into at most three labelled reasons, in
 * that order. sortPipeline drops a task whose list comes back empty.
 */
import { type Dayjs, readDay, readInstant } from '#core/lib/time.ts';
import type { Task } from '#core/records/task.ts';

export interface PipelineReason {
  readonly key: 'priority' | 'planned' | 'touched';
  readonly label: string;
}

type Touched = Pick<Task, 'last_task_message_created_at' | 'created_at' | 'updated_at'>;

const RECENT_DAYS = 3;
const PRIORITIES: Partial<Record<Task['priority'], string>> = { high: 'Critical', urgent: 'Urgent' };
const DAYS = { yesterday: -1, today: 0, tomorrow: 1 };

/** When somebody last wrote about a task or changed it. */
function lastTouchedAt({ last_task_message_created_at, created_at, updated_at }: Touched): Dayjs | undefined {
  // The later of the two times wins, and if only one can be read, that one stands. A task without
  // messages counts from its creation.
  const [written, changed] = [readInstant(last_task_message_created_at || created_at), readInstant(updated_at)];
  return written && changed?.isBefore(written) ? written : (changed ?? written);
}

/** Why a task is worth raising; none when it is not. `plannedDay` is "YYYY-MM-DD". */
export function pipelineReasons(
  task: Touched & Pick<Task, 'priority'>,
  plannedDay: string | undefined,
  now: Dayjs,
): readonly PipelineReason[] {
  const reasons: PipelineReason[] = [];
  const priority = PRIORITIES[task.priority];
  if (priority) reasons.push({ key: 'priority', label: priority });
  const day = readDay(plannedDay);
  if (day) {
    // Only the days next to today get a name; others show their short weekday, such as "Planned
    // Sun".
    const near = Object.entries(DAYS).find(([, days]) => now.add(days, 'day').isSame(day, 'day'));
    reasons.push({ key: 'planned', label: `Planned ${near?.[0] ?? day.format('ddd')}` });
  }
  const touched = lastTouchedAt(task);
  // Whole days, rounded down: 71 hours give 2 and count, 73 give 3 and do not. Without a readable
  // time the age is the limit itself, so no reason follows.
  const age = touched ? Math.floor(now.diff(touched, 'hour') / 24) : RECENT_DAYS;
  if (age < RECENT_DAYS) reasons.push({ key: 'touched', label: age < 1 ? 'Touched today' : `Touched ${age}d ago` });
  return reasons;
}
