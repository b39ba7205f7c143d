/*
 * Adds a note to the open project. Title and text are checked first, then saving waits until the
 * pictures in the text are uploaded, and only then is the note sent. The draft belongs to the
 * project, and the form closes once the note is added.
 */
import { stripHtmlTags } from '#core/lib/html.ts';
import { NewEntryForm } from '#ui/forms/NewEntryForm.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { whenStored } from '../../files/upload/whenStored.ts';
import { useOpenProject } from '../openProject.ts';
import { NOTE_PARTS, NoteBody, PICTURES_UNDER_WAY } from './NoteBody.tsx';
import { useAddEntry } from './useAddEntry.ts';

const BLANK = { label: '', body: '' };

export const NEW_NOTE = 'Add note';

export function NewNoteForm({ onClose }: { readonly onClose: () => void }) {
  const { projectId } = useOpenProject();
  const [form, change, draft] = useFormDraft(NEW_NOTE, BLANK, { of: projectId, parts: NOTE_PARTS, isNew: true });
  const add = useAddEntry(draft, onClose);
  const now = useSteadyCallback(() => ({ detail: form.body, files: [] }));

  async function save() {
    if (!form.label.trim()) return { errors: { label: 'Give the note a title' } };
    // An editor without text can still yield tags, so '<p></p>' has to count as empty. `isChanged`
    // below judges the body in the same way.
    if (!stripHtmlTags(form.body).trim()) return { errors: { body: 'Write something in the note first' } };
    const stored = await whenStored(now);
    // Nothing has been sent at this point; the message appears at the text and the person can save
    // again.
    if (!stored) return { errors: { body: PICTURES_UNDER_WAY } };
    // The body comes from `stored.detail`, what `whenStored` returned, and not from the form as it
    // was when saving began.
    return add({ type: 'note', label: form.label.trim(), body: stored.detail }, 'Note added');
  }

  return (
    <NewEntryForm
      title={NEW_NOTE}
      saveLabel={NEW_NOTE}
      busyLabel="Adding…"
      isChanged={Boolean(form.label.trim() || stripHtmlTags(form.body).trim())}
      draft={draft}
      save={save}
      failureText="Failed to add note"
      onClose={onClose}
    >
      <TextField
        name="label"
        className="col-span-full"
        label="Title"
        placeholder="Note title"
        isFocused
        value={form.label}
        onChange={(label) => change({ label })}
      />
      <NoteBody body={form.body} onChange={(body) => change({ body })} />
    </NewEntryForm>
  );
}
