import type { Timer } from '../records/timer.ts';
import { getTimers } from '../services/timers.ts';
import { currentSender, isStillSignedIn } from '../session/session.ts';
import type { AppStore } from './createAppStore.ts';
import { upsert } from './lists.ts';

/** Fetches the signed-in person's timers into the state. */
export async function loadTimers(store: AppStore): Promise<void> {
  const sender = currentSender();
  const answer = await getTimers();
  if (!isStillSignedIn(sender)) return;
  if (answer.success) {
    const loaded: readonly Timer[] = [...answer.timers, ...answer.other_timers];
    // What was pushed in the meantime is newer than the answer.
    store.setItemFn('timers', (pushed) => pushed.reduce((timers, timer) => upsert(timers, timer), loaded));
  } else {
    console.error('[Context] Failed to fetch initial timers:', answer.error ?? answer.message);
  }
}
