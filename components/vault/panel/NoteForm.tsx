/*
 * Lets the label, the content and the encryption of a note be changed inside EntryForm, which
 * holds the typed values and draws the switch for isPersonal. Unlike a login, a note needs no step
 * before it is saved: save is among the spread handlers and receives the values as they were
 * typed.
 */
import { Lock } from 'lucide-react';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import type { NoteEntry, TypedNote } from '../entries/entries.ts';
import { EntryForm, type FormHandlers } from './EntryForm.tsx';

const FIELD = 'px-3 py-2 text-13';

export function NoteForm({ entry, ...handlers }: FormHandlers<TypedNote> & { readonly entry: NoteEntry }) {
  // Only these four values enter the form, so the entry's id stays out of what is typed. The list
  // passes the entry itself to the vault next to them.
  const { label, content, encrypted, isPersonal } = entry;
  return (
    <EntryForm {...handlers} name="Note" entry={entry} initial={{ label, content, encrypted, isPersonal }}>
      {({ label, content, encrypted }, change) => (
        <>
          <TextInput
            isFocused
            aria-label="Note label"
            placeholder="Note label"
            className={`col-span-full ${FIELD}`}
            value={label}
            onChange={({ target }) => change({ label: target.value })}
          />
          <TextArea
            rows={3}
            aria-label="Note content"
            placeholder="Note content"
            className={`col-span-full field-sizing-content max-h-50 min-h-19 ${FIELD}`}
            value={content}
            onChange={({ target }) => change({ content: target.value })}
          />
          <label className="col-span-full flex items-center gap-2">
            <Checkbox checked={encrypted} onChange={({ target }) => change({ encrypted: target.checked })} />
            <Lock className="tlm-i tlm-i-14 text-ink-3" aria-hidden="true" />
            Encrypt this note
          </label>
        </>
      )}
    </EntryForm>
  );
}
