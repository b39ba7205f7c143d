import { useSyncExternalStore } from 'react';
import { now } from '#core/lib/time.ts';

const readToday = () => now().format('YYYY-MM-DD');

/** Looks at the clock now and then: a wait until midnight would stand still while the computer sleeps. */
function subscribe(look: () => void): () => void {
  const looking = setInterval(look, 1000);
  return () => clearInterval(looking);
}

/** The day on the viewer's clock, "YYYY-MM-DD", also after midnight. */
export function useToday(): string {
  return useSyncExternalStore(subscribe, readToday);
}
