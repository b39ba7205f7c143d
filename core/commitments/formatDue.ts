import { readWrittenTime } from '../lib/time.ts';

/** "Nov 13", or with its time "Nov 13, 2:00 PM"; none for what is no date. `comma` stands between the two. */
export function formatDue(due: string | null | undefined, comma = ', '): string | undefined {
  return readWrittenTime(due)?.format(due!.length > 10 ? `MMM D[${comma}]h:mm A` : 'MMM D');
}
