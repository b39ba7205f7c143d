import { present } from '#core/lib/clock.ts';
import { readDay, readInstant } from '#core/lib/time.ts';
import type { Task } from '#core/records/task.ts';
import type { TaskDetails } from '#core/services/tasks.ts';

/** The start of a day in milliseconds, and the hours worked that day. */
export type ActivityPoint = readonly [start: number, hours: number];

export const DAY_MS = 86_400_000;
/** Stands in place of the hours on the day on which a task without any was made. */
export const CREATED = 5.5555;
const FEWEST = 20;

/** The hours that were worked on a task, day by day since it was made. */
export function activityPoints(
  { created_at }: Pick<Task, 'created_at'>,
  logs: TaskDetails['logs'],
): readonly ActivityPoint[] {
  const created = readInstant(created_at);
  if (!created) return [];
  const points: ActivityPoint[] = [];
  let day = created.valueOf();
  let seconds = 0;
  for (const { report_day, duration } of logs) {
    const worked = readDay(report_day)?.valueOf() ?? 0;
    for (; worked > day; day += DAY_MS) {
      points.push([day, toHours(seconds)]);
      seconds = 0;
    }
    seconds += duration;
  }
  points.push([day, logs.length > 0 ? toHours(seconds) : CREATED]);

  const yesterday = present() - DAY_MS;
  while (day < yesterday || points.length < FEWEST) {
    day += DAY_MS;
    points.push([day, 0]);
  }
  return points;
}

/** Less than an hour must be seen, too. */
function toHours(seconds: number): number {
  const hours = seconds / 3600;
  return hours > 0 && hours < 1 ? 1 : Math.round(hours * 100) / 100;
}
