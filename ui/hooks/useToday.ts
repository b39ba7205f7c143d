import { now } from '#core/lib/time.ts';
import { useOnClock } from './useOnClock.ts';

const readToday = () => now().format('YYYY-MM-DD');

/** The day on the viewer's clock, "YYYY-MM-DD", also after midnight. */
export const useToday = () => useOnClock(readToday);
