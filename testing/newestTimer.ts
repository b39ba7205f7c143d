import type { Timer } from '#core/records/timer.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import type { newestTimer as ofServer } from '#core/timers/newestTimer.ts';

let page: AppStore | undefined;

/** Lets the server of a test have each timer as this page does. */
export const serveTimersOf = (store: AppStore): void => void (page = store);

/** Stands in for the request of this name wherever a test doesn't say what has changed on the server. */
export const newestTimer: typeof ofServer = async (id: Timer['id']) => {
  const timer = page?.now().timers.find((one) => one.id === id);
  return timer ? { success: true, timer } : { success: false, status: 404 };
};
