import { useCallback, useContext } from 'react';
import { getTimerNotes } from '#core/lib/names.ts';
import type { Timer } from '#core/records/timer.ts';
import { holdText } from '#core/session/textLocks.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { notePlace } from '../notes/notePlace.ts';
import { useTimerActions } from '../useTimerActions.ts';
import { beginWork } from './beginWork.ts';
import { newNote } from './newNote.ts';
import { typeAhead, whenComposed } from './typeAhead.ts';

const ON_NOTHING = { client_id: '', project_id: '', report_at: '', task_id: '', is_billable: 1 } as const;

/**
 * Starts a timer that its card is filled in on later. Whoever asks, one start at a time runs. What is typed until the
 * answer is there goes into the timer's note.
 */
export function useNewTimer(): () => Promise<void> {
  const store = useContext(StoreContext)!;
  const { start } = useTimerActions();
  return useCallback(async () => {
    if (store.now().isTimerStarting) return;
    store.setItem('isTimerStarting', true);
    try {
      const hasGoneOn = typeAhead(); // first, since a note that was left empty goes with the focus
      newNote.write(newNote.now() ?? '');
      const timer = await beginWork(store, () => start(ON_NOTHING));
      await hasGoneOn;
      await whenComposed();
      if (timer) moveWords(timer);
    } finally {
      store.setItem('isTimerStarting', false);
    }
  }, [store, start]);
}

/** Into its note, which is saved when they leave it. */
function moveWords({ id, notes }: Timer): void {
  const words = newNote.now();
  newNote.remove();
  if (!words?.trim()) return;
  const place = notePlace(id);
  const from = getTimerNotes(notes);
  const before = unsentTexts.now().get(place)?.text ?? from; // a start without an answer may be found later
  unsentTexts.keep(place, { text: [before, words].filter(Boolean).join('\n'), from });
  holdText(place);
}
