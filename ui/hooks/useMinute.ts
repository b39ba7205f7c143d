import { present } from '#core/lib/clock.ts';
import { useOnClock } from './useOnClock.ts';

const readMinute = () => Math.floor(present() / 60_000);

/** Minutes since 1970: for what shows clock times, and would take too long to look at each second. */
export const useMinute = () => useOnClock(readMinute);
