import { useSyncExternalStore } from 'react';
import { present } from '#core/lib/clock.ts';

const TICK_MS = 500;

const readers = new Set<() => void>();
let ticking: ReturnType<typeof setInterval> | undefined;

/** All clocks on the screen move in the same moment. */
function subscribe(reader: () => void): () => void {
  readers.add(reader);
  ticking ??= setInterval(() => readers.forEach((tick) => tick()), TICK_MS);
  return () => {
    readers.delete(reader);
    if (readers.size > 0) return;
    clearInterval(ticking);
    ticking = undefined;
  };
}

const neverTicks = () => () => undefined;
const readClock = () => Math.floor(present() / TICK_MS) * TICK_MS;
const readNothing = () => 0;

/**
 * The present in milliseconds since 1970, 0 while it is off. While it is on, the component is drawn again every half
 * second: so call it in the smallest one that shows the time.
 */
export function useClock(isOn: boolean): number {
  return useSyncExternalStore(isOn ? subscribe : neverTicks, isOn ? readClock : readNothing);
}
