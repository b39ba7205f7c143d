import { type KeyboardEvent, useState } from 'react';
import { linkFields } from '#core/commitments/linkFields.ts';
import { readDay } from '#core/lib/time.ts';
import type { Commitment } from '#core/records/planning.ts';
import { DraftNotice } from '#ui/dialogs/DraftNotice.tsx';
import { DayInput } from '#ui/forms/DayInput.tsx';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import type { CommitmentChanges } from './CommitmentRow.tsx';

/** Under which its unsaved words are kept. */
export const EDIT_COMMITMENT = 'Edit commitment';

interface CommitmentEditFormProps {
  readonly commitment: Commitment;
  /** Says whether it was saved. */
  readonly onSave: (changes: CommitmentChanges) => Promise<boolean>;
  readonly onClose: () => void;
}

const PARTS = [
  { label: 'Text', fields: ['text'] },
  { label: 'Due date', fields: ['due'] },
] as const;

/** A commitment's text and day, edited in its row. Links stand in the text as they are stored. */
export function CommitmentEditForm({ commitment, onSave, onClose }: CommitmentEditFormProps) {
  const { id, description, due_date } = commitment;
  const stored = { text: description, due: readDay(due_date)?.format('YYYY-MM-DD') ?? '' };
  const [{ text, due }, change, draft] = useFormDraft(EDIT_COMMITMENT, stored, { of: id, parts: PARTS });
  const [isSaving, setIsSaving] = useState(false);

  const close = () => {
    draft.forget();
    onClose();
  };
  const save = async () => {
    if (isSaving) return;
    const typed = text.trim();
    const changes: CommitmentChanges = {
      ...(typed !== description && { description: typed, ...linkFields(typed, description) }),
      ...(due !== stored.due && { due_date: due || null }),
    };
    if (Object.keys(changes).length === 0) return close();
    setIsSaving(true);
    const isSaved = await onSave(changes);
    setIsSaving(false);
    if (isSaved) close();
  };
  const onKeyDown = (event: KeyboardEvent) => {
    event.stopPropagation(); // the list around it has keys of its own
    if (isComposing(event.nativeEvent) || event.shiftKey) return;
    if (event.key === 'Enter') void save();
    else if (event.key === 'Escape') close();
    else return;
    event.preventDefault();
  };
  return (
    <div className="rounded-control bg-fill p-2">
      {draft.outdated.length > 0 && <DraftNotice draft={draft} isBusy={isSaving} />}
      <TextArea
        aria-label="Commitment"
        rows={2}
        isFocused
        value={text}
        onChange={({ target }) => change({ text: target.value })}
        onKeyDown={onKeyDown}
      />
      <div className="mt-2 flex items-center gap-2">
        <DayInput
          aria-label="Due date"
          size="sm"
          value={due}
          onChange={(day) => change({ due: day })}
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
