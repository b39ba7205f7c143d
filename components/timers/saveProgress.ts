import type { Timer } from '#core/records/timer.ts';
import { commitProgress } from '../git/timerCommit.ts';
import { addToNotes } from './notes/waitingNotes.ts';
import type { useTimerActions } from './useTimerActions.ts';

/** Lets the person commit while the timer runs on. Its notes get the commit's message. */
export async function saveProgress(timer: Timer, save: ReturnType<typeof useTimerActions>['save']): Promise<void> {
  const isCommitted = await commitProgress(timer, (message) => addToNotes(timer.id, message));
  if (isCommitted) await save(timer, {}, "Couldn't add the commit's message to the notes.");
}
