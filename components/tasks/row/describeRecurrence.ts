/*
 * Turns the recurrence fields of a task into a short label; the type `after_completion` is settled
 * first, and otherwise the schedule alone picks the wording.
 */
import type { Task } from '#core/records/task.ts';

type Recurrence = Pick<Task, 'recurrence_type' | 'recurrence_interval' | 'recurrence_unit' | 'recurrence_schedule'>;

const UNITS = { days: 'd', weeks: 'w', months: 'mo', years: 'yr' };
/**
 * Sunday comes first because the interval is used as the index.
 */
const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];

/** When a task comes again, in the few signs that a row has room for. */
export function describeRecurrence({
  recurrence_type: type,
  recurrence_interval: interval,
  recurrence_unit: unit,
  recurrence_schedule: schedule,
}: Recurrence): string {
  // A missing unit counts as days and a missing interval is left blank, so 2 and `weeks` give
  // "Every 2w", and neither gives "Every d".
  if (type === 'after_completion') return `Every ${interval ?? ''}${(unit && UNITS[unit]) ?? 'd'}`;
  switch (schedule) {
    case 'first_of_month':
      return '1st of mo';
    case 'days_from_end':
      return `${interval ?? 0}d from end`;
    case 'day_of_week':
      // A missing interval becomes -1, which has no entry, and so gives "Weekly"; so does a number
      // above 6.
      return WEEKDAYS[interval ?? -1] ?? 'Weekly';
    case 'day_of_month':
      return `Day ${interval ?? ''}`;
    default:
      return 'Recurring';
  }
}
