/*
 * Loads today's note, lets it be edited and saves it through the real service, for people who are
 * signed in; others get a link to log in. Two values carry the form: what the server has and what
 * was typed since. The field shows the typed text first, then the stored one, and saving moves the
 * first into the second.
 */
import { type FormEvent, useEffect, useState } from 'react';
import { getTodayNote, saveTodayNote } from '#core/services/todayNote.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { Specimen } from './Specimen.tsx';

/** A form as every page has them: what was typed stays until the server has it. */
export default function SavedForm() {
  const { state } = useAppContext();
  return state.userData ? (
    <NoteForm unread={state.unreadNumMessages} />
  ) : (
    <Specimen label="Only for people who are signed in">
      <a className="tlm-btn btn-secondary" href="/login?redirect=/gallery%23saved-form">
        Log In
      </a>
    </Specimen>
  );
}

function NoteForm({ unread }: { readonly unread: number }) {
  // Undefined means nothing unsaved, while an empty string is an edit like any other: it clears
  // the field and can be saved.
  const [typed, setTyped] = useState<string>();
  // Undefined until the note has loaded. If loading fails it stays so, and the field stays
  // read-only.
  const [stored, setStored] = useState<string>();
  const [isSaving, setIsSaving] = useState(false);

  useEffect(() => {
    // Cleared on unmount, so that a late answer neither sets state nor raises a message for a form
    // that is gone.
    let isShown = true;
    void getTodayNote().then((answer) => {
      if (!isShown) return;
      if (answer.success) setStored(answer.notes);
      else toastFailure(answer, "The note couldn't be loaded. Reload the page to try again.");
    });
    return () => void (isShown = false);
  }, []);

  async function save(event: FormEvent) {
    event.preventDefault();
    // The button is only marked with aria-disabled and still submits, so this check is what stops
    // a second save or one without changes.
    if (isSaving || typed === undefined) return;
    setIsSaving(true);
    const answer = await saveTodayNote(typed);
    setIsSaving(false);
    if (!answer.success) return toastFailure(answer, "The note couldn't be saved. Try again in a moment.");
    // Takes the text that was sent, not the present one: with "a" sent and "ab" in the field by
    // now, "a" is stored and "ab" stays unsaved.
    setStored(typed);
    setTyped((now) => (now === typed ? undefined : now)); // keep what was typed meanwhile
    toastSuccess('Note saved');
  }

  return (
    <Specimen label={`Saved by the server; unread messages, live: ${unread}`} className="max-w-[480px]">
      <form className="flex flex-col items-start gap-2" onSubmit={(event) => void save(event)}>
        <InputLabel htmlFor="today-note" value="Note for today" className="mb-0" />
        <TextArea
          id="today-note"
          rows={3}
          readOnly={stored === undefined} // or what is typed now would replace a note that nobody has seen
          value={typed ?? stored ?? ''}
          onChange={(event) => setTyped(event.target.value)}
        />
        <button className="tlm-btn btn-primary" aria-disabled={isSaving || typed === undefined}>
          Save
        </button>
      </form>
    </Specimen>
  );
}
