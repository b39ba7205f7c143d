import type { TaskUserRow } from './taskRecords.ts';

/** How somebody plans with a new task. */
export const UNPLANNED = {
  next_work_day: null,
  later_at: null,
  parked_at: null,
  snooze_until: null,
  today_dismissed_on: null,
} satisfies Partial<TaskUserRow>;
