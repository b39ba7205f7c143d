/*
 * Edits a stored link, note or file in one dialog; the kind decides which fields appear and which
 * service is called. The form starts from `opened`, and whether something has changed is measured
 * against that. Saving ends in field errors, a failed answer, nothing at all, or an answer with a
 * `resource`. Just the last is merged into the project's list, after which the draft is dropped
 * and the dialog closes.
 */
import { useState } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import { NO_ADDRESS, typedAddress } from '#core/lib/linkAddress.ts';
import { addressOf, kindOf } from '#core/projects/resources.ts';
import { updateProjectFileMeta, updateProjectResource } from '#core/services/projectResources.ts';
import { TextConflict } from '#ui/conflict/TextConflict.tsx';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { whenStored } from '../../files/upload/whenStored.ts';
import { useOpenProject } from '../openProject.ts';
import { NOTE_PARTS, NoteBody, PICTURES_UNDER_WAY, textOf } from './NoteBody.tsx';
import { isFile, keyOf, type StoredEntry } from './storedEntry.ts';
import { useNoteGuard } from './useNoteGuard.ts';

interface EditEntryDialogProps {
  readonly entry: StoredEntry;
  readonly onClose: () => void;
}

const WORDS = {
  note: { title: 'Edit note', label: 'Title', placeholder: 'Note title' },
  link: { title: 'Edit resource', label: 'Label', placeholder: 'Label' },
  file: { title: 'Rename file', label: 'Display name', placeholder: 'File name' },
} as const;

const PARTS = [...NOTE_PARTS, { label: 'URL', fields: ['url'] }] as const;

/** Changes what a link or note says, or the name of a file. */
export function EditEntryDialog({ entry, onClose }: EditEntryDialogProps) {
  const { takeResources } = useOpenProject();
  const key = keyOf(entry);
  // `isFile` is asked first because a file record can carry the type 'link' and must still be
  // renamed as a file.
  const kind = isFile(entry) ? 'file' : kindOf(entry);
  const { title, ...labelField } = WORDS[kind];
  const [opened, setOpened] = useState({ ...textOf(entry), url: addressOf(entry) ?? '' });
  const [form, change, draft] = useFormDraft('Edit resource', opened, { of: key, parts: PARTS });
  // The first value moves the baseline and the second the form. Without the first, `isChanged`
  // would go on comparing with the text from before the colleague's change.
  const note = useNoteGuard(entry, opened, form, (theirs, mine) => {
    setOpened((now) => ({ ...now, ...theirs }));
    change(mine);
  });
  // `whenStored` gets a function and not the text, and the note is saved with the `detail` it
  // hands back instead of `form.body`.
  const now = useSteadyCallback(() => ({ detail: form.body, files: [] }));

  const send = async () => {
    const label = form.label.trim();
    if (kind === 'file') {
      if (!label) return { errors: { label: 'Give the file a name' } };
      const answer = await updateProjectFileMeta(entry.id, { name: label });
      // Builds the `resource` that `save` looks for. The label is set to null because `textOf`
      // prefers it to the name, so a former label would hide the new one.
      return answer.success ? { resource: { name: label, label: null } } : answer;
    }
    if (kind === 'note') {
      const stored = await whenStored(now);
      return stored ? note.save({ label, body: stored.detail }) : { errors: { body: PICTURES_UNDER_WAY } };
    }
    const url = typedAddress(form.url);
    // An empty field and an unusable address get different messages. The label may stay empty for
    // a link, unlike a file's name.
    if (!url) return { errors: { url: form.url.trim() ? NO_ADDRESS : 'URL is required' } };
    return updateProjectResource(entry.id, { url, label });
  };

  async function save() {
    const answer = await send();
    if (!answer) return; // the person decides first
    if (!('resource' in answer)) return answer;
    const { resource } = answer;
    // The answer is laid over the entry, but `resource_type` keeps its value, so a file isn't
    // taken for another kind of record afterwards.
    takeResources((all) =>
      all.map((other) =>
        keyOf(other) === key ? { ...other, ...resource, resource_type: other.resource_type } : other,
      ),
    );
    // Reached only after success, so a refused or postponed save keeps its draft.
    draft.forget();
    onClose();
  }

  return (
    <FormDialog
      title={title}
      className={kind === 'note' ? 'w-[640px]' : 'w-[480px]'}
      isChanged={!isEqualObject(form, opened)}
      draft={draft}
      onClose={onClose}
      save={save}
      canSave={note.conflicts.length === 0}
      saveHint="First decide which text stays."
    >
      {note.conflicts.map((conflict) => (
        <TextConflict key={conflict.name} conflict={conflict} className="" />
      ))}
      {kind === 'link' && (
        <TextField
          name="url"
          label="URL"
          type="url"
          placeholder="https://example.com/page"
          value={form.url}
          onChange={(url) => change({ url })}
        />
      )}
      <TextField name="label" {...labelField} isFocused value={form.label} onChange={(label) => change({ label })} />
      {kind === 'note' && <NoteBody body={form.body} onChange={(body) => change({ body })} />}
    </FormDialog>
  );
}
