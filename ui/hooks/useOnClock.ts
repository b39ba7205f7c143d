import { useSyncExternalStore } from 'react';

const readers = new Set<() => void>();
let ticking: ReturnType<typeof setInterval> | undefined;

/** One look at the clock each second for all: a wait until midnight would stand still while the computer sleeps. */
function subscribe(reader: () => void): () => void {
  readers.add(reader);
  ticking ??= setInterval(() => readers.forEach((look) => look()), 1000);
  return () => {
    readers.delete(reader);
    if (readers.size > 0) return;
    clearInterval(ticking);
    ticking = undefined;
  };
}

/** What depends on the time of day, such as "3 hours": the component is drawn again when `read` gives something else. */
export function useOnClock<Shown extends string | number | undefined>(read: () => Shown): Shown {
  return useSyncExternalStore(subscribe, read);
}
