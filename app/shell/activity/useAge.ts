import { useSyncExternalStore } from 'react';
import { now, readInstant } from '#core/lib/time.ts';

/** How long ago something happened, such as "5 minutes"; stays true while it is shown. */
export function useAge(time: string | undefined): string {
  return useSyncExternalStore(eachMinute, () => (readInstant(time) ?? now()).from(now(), true));
}

function eachMinute(onMinute: () => void): () => void {
  const timer = setInterval(onMinute, 60_000);
  return () => clearInterval(timer);
}
