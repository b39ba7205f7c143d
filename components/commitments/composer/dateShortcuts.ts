/*
 * Builds the list of named days and times, each worked out as a number of days from today. Plain
 * days come first, then three times of day for each of three names.
 */
import { formatDue } from '#core/commitments/formatDue.ts';
import { type Dayjs, now } from '#core/lib/time.ts';

/** A day or time that has a name while a commitment is written. */
export interface DateShortcut {
  /** "friday2pm". */
  readonly id: string;
  /** "YYYY-MM-DD" or "YYYY-MM-DD HH:mm:ss". */
  readonly date: string;
  /** "friday2pm (Jan 2, 2:00 PM)". */
  readonly display: string;
}

const WEEKDAYS = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'];
const HOURS = { '9am': '09', '2pm': '14', '3pm': '15' };

export function listDateShortcuts(today: Dayjs = now()): readonly DateShortcut[] {
  const days: Record<string, number> = { today: 0, tomorrow: 1, nextweek: 7, in2days: 2, in3days: 3, in5days: 5 };
  WEEKDAYS.forEach((name, at) => {
    // `day()` gives 0 for Sunday and 5 for Friday. On a Friday, monday is (1 - 5 + 7) % 7 = 3 days
    // off, while friday comes to 0 and so becomes 7.
    days[name] = (at + 1 - today.day() + 7) % 7 || 7; // never today
  });
  const dayOf = (name: string) => today.add(days[name]!, 'day').format('YYYY-MM-DD');
  const times = ['today', 'tomorrow', 'friday'].flatMap((name) =>
    Object.entries(HOURS).map(([label, hour]) => [name + label, `${dayOf(name)} ${hour}:00:00`] as const),
  );
  return [...Object.keys(days).map((name) => [name, dayOf(name)] as const), ...times].map(([id, date]) => ({
    id,
    date,
    display: `${id} (${formatDue(date)})`,
  }));
}
