import { dueDay } from './dueDay.ts';
import type { TaskRow } from './taskRecords.ts';

type Recurrence = Pick<
  TaskRow,
  'recurrence_type' | 'recurrence_interval' | 'recurrence_unit' | 'recurrence_schedule' | 'due_date'
>;

const DAY = 86_400_000;

/** The day, "YYYY-MM-DD", on which a recurring task is due again when it was finished today. */
export function nextOccurrence(task: Recurrence, today: string): string {
  const { recurrence_type, recurrence_schedule, recurrence_unit, recurrence_interval } = task;
  if (recurrence_type === 'after_completion') return after(today, recurrence_interval ?? 1, recurrence_unit ?? 'days');

  // A task that was finished early comes back after the day for which it stood.
  const due = dueDay(task) ?? today;
  const last = due > today ? due : today;
  if (recurrence_schedule === 'day_of_week') {
    const days = ((recurrence_interval ?? 1) - new Date(last).getUTCDay() + 7) % 7;
    return after(last, days || 7, 'days');
  }
  const dayIn = (month: number): string => {
    const [year, index] = [Number(last.slice(0, 4)), Number(last.slice(5, 7)) - 1 + month];
    const length = new Date(Date.UTC(year, index + 1, 0)).getUTCDate();
    const day = {
      first_of_month: 1,
      day_of_month: recurrence_interval ?? 1,
      days_from_end: length - (recurrence_interval ?? 0),
    }[recurrence_schedule ?? 'first_of_month'];
    return toDay(Date.UTC(year, index, Math.min(Math.max(day, 1), length)));
  };
  return dayIn(0) > last ? dayIn(0) : dayIn(1);
}

function after(day: string, count: number, unit: NonNullable<Recurrence['recurrence_unit']>): string {
  if (unit === 'days' || unit === 'weeks') return toDay(Date.parse(day) + count * (unit === 'weeks' ? 7 : 1) * DAY);
  const [year, month, date] = day.split('-').map(Number) as [number, number, number];
  const index = month - 1 + count * (unit === 'years' ? 12 : 1);
  const length = new Date(Date.UTC(year, index + 1, 0)).getUTCDate();
  return toDay(Date.UTC(year, index, Math.min(date, length))); // a month after January 31 is the end of February
}

const toDay = (time: number) => new Date(time).toISOString().slice(0, 10);
