import type { Timer } from '#core/records/timer.ts';
import { commitProgress } from '../git/changes/commitProgress.ts';
import { addToNote } from './notes/addToNote.ts';
import type { useTimerNote } from './notes/useTimerNote.ts';

/** Lets the person commit while the timer runs on. Its note gets the commit's message. */
export async function saveProgress(timer: Timer, saveNote: ReturnType<typeof useTimerNote>['save']): Promise<void> {
  const isCommitted = await commitProgress(timer, (message) => addToNote(timer, message));
  if (isCommitted) await saveNote(timer);
}
