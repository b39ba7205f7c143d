/*
 * Shows the note in an editor and brings what is typed to the server. Each change is first kept as
 * unsent text, which lies over the stored note on screen, and then a delayed save sends it. Saves
 * also run when the editor loses focus, when the person returns, and after the drawer has gone.
 */
import { useContext, useEffect, useRef, useSyncExternalStore } from 'react';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { useDebouncedCallback } from '#ui/hooks/useDebouncedCallback.ts';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { RichTextEditor } from '../../editor/RichTextEditor.tsx';
import { useTextRevision } from '../../editor/useTextRevision.ts';
import { TODAY_NOTE } from './notePlace.ts';
import { loadTodayNote, saveTypedNote, typeTodayNote } from './todayNote.ts';

/** In milliseconds: after a pause, and while somebody types without one. */
const PAUSE = 1000;
/**
 * Steady typing would put off the pause again and again, so a save runs after five seconds at the
 * latest.
 */
const LONGEST = 5000;

/** The person's note for today. It saves itself, and what isn't saved yet is kept. */
export function TodayNote() {
  const store = useContext(StoreContext)!;
  const { data, failure, reload } = useRequest('note', (signal) => loadTodayNote(store, signal));
  // The load comes after the save, so that it brings the note with the typed text in it.
  useRefetchOnReturn(() => void saveTypedNote(store).then(reload)); // also what was refused before
  useEffect(
    () => unsentTexts.onSentElsewhere((place) => void (place === TODAY_NOTE && reload())), // by another window
    [reload],
  );
  const stored = useSelect('todayNote', (note) => note);
  const typed = useSyncExternalStore(unsentTexts.subscribe, () => unsentTexts.now().get(TODAY_NOTE)?.text);
  // Only null and undefined give way to the stored note, so a text that was typed empty still
  // counts.
  const note = typed ?? stored;
  const revision = useTextRevision(note);
  const save = useDebouncedCallback(() => saveTypedNote(store), PAUSE, { maxWait: LONGEST });
  const left = useRef<number>(undefined);
  // Leaving only schedules the save, and setting up again cancels it. When React runs the effect
  // twice in a row, as in StrictMode, nothing is sent. After a real unmount nothing cancels the
  // timer, and the save runs.
  useEffect(() => {
    clearTimeout(left.current);
    return () => void (left.current = window.setTimeout(() => void saveTypedNote(store)));
  }, [store]);
  return (
    <div className="flex-none border-t border-line">
      {failure !== undefined && !data && !note && (
        <FailureNotice className="m-2" onRetry={reload}>
          {failure}
        </FailureNotice>
      )}
      <RichTextEditor
        value={note}
        chatStatus={revision.shown}
        className="h-[190px] rounded-none not-has-[.ProseMirror-focused,textarea:focus]:outline-0"
        placeholder="Write today note..."
        onChange={(editor) => {
          typeTodayNote(store, revision.own(editor.getHTML()));
          save();
        }}
        onBlur={save.flush}
      />
    </div>
  );
}
