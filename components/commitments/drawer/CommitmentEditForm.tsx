/*
 * Edits the text and due day of a commitment in place, with unsaved words kept in a form draft
 * under its id. Saving sends just the fields that differ from the stored ones, and the form closes
 * only if that succeeded and nothing was typed meanwhile. Both fields share one key handler, so
 * Enter saves and Escape closes from either.
 */
import { type KeyboardEvent, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { linkFields } from '#core/commitments/linkFields.ts';
import { readDay } from '#core/lib/time.ts';
import type { Commitment } from '#core/records/planning.ts';
import { DraftNotice } from '#ui/dialogs/DraftNotice.tsx';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { MentionInput } from '#ui/mentions/MentionInput.tsx';
import { toPieces } from '../composer/composerText.ts';
import { useSuggestions } from '../composer/useSuggestions.tsx';
import type { CommitmentChanges } from './CommitmentRow.tsx';

/** Under which its unsaved words are kept. */
export const EDIT_COMMITMENT = 'Edit commitment';

interface CommitmentEditFormProps {
  readonly commitment: Commitment;
  /** Takes the focus at first. */
  readonly isFocused: boolean;
  /** Says whether it was saved. */
  readonly onSave: (changes: CommitmentChanges) => Promise<boolean>;
  /** `hadFocus`: nobody has moved on to something else meanwhile. */
  readonly onClose: (hadFocus: boolean) => void;
}

const PARTS = [
  { label: 'Text', fields: ['text'] },
  { label: 'Due date', fields: ['due'] },
] as const;

/** A commitment's text and day, edited in its row. */
export function CommitmentEditForm({ commitment, isFocused, onSave, onClose }: CommitmentEditFormProps) {
  const { id, description, due_date } = commitment;
  // The date field knows days only, so a due time such as "2026-12-25 14:00:00" is held as
  // "2026-12-25". Comparing with this value later, and not with `due_date`, keeps an untouched
  // time from being overwritten.
  const stored = { text: description, due: readDay(due_date)?.format('YYYY-MM-DD') ?? '' };
  const [{ text, due }, change, draft] = useFormDraft(EDIT_COMMITMENT, stored, { of: id, parts: PARTS });
  const [isSaving, setIsSaving] = useState(false);
  const suggestions = useSuggestions();
  const box = useRef<HTMLDivElement>(null);
  const field = useRef<HTMLInputElement>(null);
  const latest = useRef({ text, due });
  // Refreshed after each render, so a `save` that is still waiting can see newer input than the
  // `text` and `due` it closed over.
  useLayoutEffect(() => void (latest.current = { text, due }));
  // Puts the caret behind the last character, ready to write on.
  useEffect(() => {
    if (!isFocused) return;
    const { value } = field.current!;
    field.current!.focus();
    field.current!.setSelectionRange(value.length, value.length);
  }, [isFocused]);

  const close = () => {
    draft.forget();
    // Read before `onClose`, which may take the form away and the focus with it. The body is the
    // active element when nothing else has the focus, so that counts as not having moved on.
    const now = document.activeElement;
    onClose(now === document.body || box.current?.contains(now) === true);
  };
  const save = async () => {
    // The buttons are disabled during a save, but Enter still gets here and would send the changes
    // twice.
    if (isSaving) return;
    const typed = text.trim();
    // A field is left out unless it changed. New text brings along the link fields worked out from
    // the new and old wording, and an emptied day becomes null.
    const changes: CommitmentChanges = {
      ...(typed !== description && { description: typed, ...linkFields(typed, description) }),
      ...(due !== stored.due && { due_date: due || null }),
    };
    // Nothing differs, so the form closes without a request.
    if (Object.keys(changes).length === 0) return close();
    setIsSaving(true);
    const isSaved = await onSave(changes);
    setIsSaving(false);
    // Compares what was sent with what stands there now. If they differ, the form stays open and
    // the newer words aren't lost with the draft.
    const isAllSent = latest.current.text === text && latest.current.due === due;
    if (isSaved && isAllSent) close(); // else somebody wrote on meanwhile
  };
  const onKeyDown = (event: KeyboardEvent) => {
    // Comes before the early returns, so that keys this form ignores don't reach the list either.
    event.stopPropagation(); // the list around it has keys of its own
    // Enter that confirms a character being composed must not save. With Shift held, keys keep
    // their usual effect, as `preventDefault` is never reached.
    if (isComposing(event.nativeEvent) || event.shiftKey) return;
    if (event.key === 'Enter') void save();
    else if (event.key === 'Escape') close();
    else return;
    event.preventDefault();
  };
  return (
    <div ref={box} className="rounded-control bg-fill p-2">
      {draft.outdated.length > 0 && <DraftNotice draft={draft} isBusy={isSaving} />}
      <div className="tlm-commitment-box px-3 py-2">
        <MentionInput
          {...suggestions}
          ref={field}
          aria-label="Commitment"
          className="min-h-10 text-13 leading-5"
          pieces={toPieces(text.replace(/\r\n?/g, '\n'))}
          onType={(typed) => change({ text: typed })}
          onKeyDown={onKeyDown}
        />
      </div>
      <div className="mt-2 flex items-center gap-2">
        <TextInput
          type="date"
          aria-label="Due date"
          size="sm"
          className="w-35"
          value={due}
          onChange={({ target }) => change({ due: target.value })}
          onKeyDown={onKeyDown}
        />
        <button type="button" className="tlm-btn btn-secondary btn-sm ml-auto" disabled={isSaving} onClick={close}>
          Cancel
        </button>
        <button
          type="button"
          className="tlm-btn btn-primary btn-sm"
          disabled={isSaving}
          aria-busy={isSaving}
          onClick={() => void save()}
        >
          Save
        </button>
      </div>
    </div>
  );
}
