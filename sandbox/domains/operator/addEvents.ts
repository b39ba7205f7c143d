import type { Days } from '../../daysFrom.ts';
import type { Records } from '../../records.ts';

/** Seconds between two of them. */
const PAUSE = 47 * 60;

/** Repeats the demo's notifications, further and further back, until the log has so many. */
export function addEvents(records: Records, count: number, days: Days): void {
  const known = records.notificationEvents;
  if (count <= known.length) return;
  records.notificationEvents = Array.from({ length: count }, (_, at) => ({
    ...known[at % known.length]!,
    id: at + 1,
    created_at: days.ago((count - at) * PAUSE),
  }));
}
