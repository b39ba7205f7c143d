import type { Timer } from '#core/records/timer.ts';

/** A timer as it was when its form was filled. */
export interface FetchedTimer {
  readonly timer: Timer;
  /** The store's record at that time. */
  readonly stored: Timer | undefined;
  /**
   * The duration that was last sent, and how much of it `secondsAdded` gave. The server may have stored it though its
   * answer was lost.
   */
  readonly sent?: { readonly duration: number; readonly added: number };
}

/** The timer by now: what reached the store since it was fetched is newer, above all time and notes. */
export function asOfNow({ timer, stored }: FetchedTimer, current: Timer | undefined): Timer {
  return current && current !== stored ? current : timer;
}

/** The seconds that starts and stops have added since then. They come on top of the time in the form. */
export function secondsAdded({ timer, sent }: FetchedTimer, now: Timer): number {
  if (sent && sent.duration === now.duration) return sent.added;
  const hasRun = now.status !== timer.status || now.restarted_at !== timer.restarted_at;
  return hasRun ? now.duration - timer.duration : 0;
}
