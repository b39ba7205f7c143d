import { daysUntil, now } from '#core/lib/time.ts';
import type { TaskUser } from '#core/records/task.ts';

/** As plans are stored: "YYYY-MM-DD" on the person's own clock. */
export const today = () => now().format('YYYY-MM-DD');

/** What was planned for a day that has passed is still to be done. */
export const isPlannedForToday = (day: TaskUser['next_work_day'] | undefined) => (daysUntil(day) ?? 1) <= 0;
