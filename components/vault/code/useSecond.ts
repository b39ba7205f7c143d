import { useSyncExternalStore } from 'react';
import { present } from '#core/lib/clock.ts';

const SECOND = 1000;

/** Waits for the next full second each time: a code is over at once. */
function eachSecond(onSecond: () => void): () => void {
  let timer: ReturnType<typeof setTimeout>;
  const wait = () => {
    timer = setTimeout(
      () => {
        onSecond();
        wait();
      },
      SECOND - (present() % SECOND),
    );
  };
  wait();
  return () => clearTimeout(timer);
}

/** The last full second, in milliseconds since 1970. Draws the component again each second. */
export function useSecond(): number {
  return useSyncExternalStore(eachSecond, () => Math.floor(present() / SECOND) * SECOND);
}
