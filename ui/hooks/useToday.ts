import { dayIn } from '#core/lib/time.ts';
import { useOnClock } from './useOnClock.ts';

const readToday = () => dayIn(0);

/** The day on the viewer's clock, "YYYY-MM-DD", also after midnight. */
export const useToday = () => useOnClock(readToday);
