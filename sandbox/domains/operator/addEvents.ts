import type { Records } from '../../records.ts';
import { nextId } from '../../rows.ts';

/** Repeats the demo's notifications until the log has so many. */
export function addEvents({ notificationEvents }: Records, count: number): void {
  const known = [...notificationEvents];
  for (let at = notificationEvents.length; at < count; at++) {
    notificationEvents.push({ ...known[at % known.length]!, id: nextId([notificationEvents.at(-1)!]) });
  }
}
