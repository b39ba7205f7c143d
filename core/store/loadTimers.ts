import { isUnanswered } from '../api/isUnanswered.ts';
import type { Timer } from '../records/timer.ts';
import { getTimers } from '../services/timers.ts';
import { currentSender, isStillSignedIn } from '../session/session.ts';
import type { AppStore } from './createAppStore.ts';
import { mergeLoaded } from './mergeLoaded.ts';

const RETRY_MS = 30_000;

/** Fetches the signed-in person's timers of these days, and whatever runs, into the state. */
export async function loadTimers(store: AppStore): Promise<void> {
  const sender = currentSender();
  const before = store.now().timers;
  const answer = await getTimers();
  if (!isStillSignedIn(sender)) return;
  if (answer.success) {
    store.batch(() => {
      store.setItemFn('timers', (now) =>
        mergeLoaded({ now, before }, [...answer.timers, ...answer.other_timers], isRunning),
      );
      store.setItem('isTimersInitialLoading', false);
    });
  } else {
    console.error('[Context] Failed to fetch initial timers:', answer.error ?? answer.message);
    // Unsent notes and pending stops of the last visit wait for them.
    const isWaitedFor = () => isStillSignedIn(sender) && store.now().isTimersInitialLoading;
    if (isUnanswered(answer)) setTimeout(() => void (isWaitedFor() && loadTimers(store)), RETRY_MS);
  }
}

/** One that the answer lacks was stopped on an earlier day, while nobody told this page. */
function isRunning({ status }: Timer): boolean {
  return status === 'running';
}
