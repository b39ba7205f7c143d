/*
 * Asks for a note, a next step and a day to return to a promise, and passes them to the caller to
 * save. The fields live in a form draft, which is forgotten only after the save went through. The
 * form sits inside the fade and gets everything but `isOpen`.
 */
import { TrendingUp } from 'lucide-react';
import { useState } from 'react';
import { dayIn } from '#core/lib/time.ts';
import type { CommitmentProgress } from '#core/services/commitments.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { DayInput } from '#ui/forms/DayInput.tsx';
import { FormField } from '#ui/forms/FormField.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';

interface CommitmentProgressDialogProps {
  readonly isOpen: boolean;
  /** What was promised. */
  readonly title?: string | undefined;
  readonly onClose: () => void;
  /** Resolves to false when it was not saved: the dialog stays then, with all that was typed. */
  readonly onSubmit: (progress: CommitmentProgress) => Promise<boolean | void>;
}

/**
 * Pairs the field names with the labels a person knows them by; the names must match the keys of
 * the blank form.
 */
const PARTS = [
  { label: 'What did you do?', fields: ['note'] },
  { label: 'Next step', fields: ['next_step'] },
  { label: 'Bring it back on', fields: ['next_date'] },
] as const;

/** Asks what was done for a promise, and when the person goes on with it. */
export function CommitmentProgressDialog({ isOpen, ...props }: CommitmentProgressDialogProps) {
  return (
    <FadeOut isOpen={isOpen} ms={200}>
      <ProgressForm {...props} />
    </FadeOut>
  );
}

function ProgressForm({ title, onClose, onSubmit }: Omit<CommitmentProgressDialogProps, 'isOpen'>) {
  // Worked out once and kept, since the suggested day is also what `isChanged` compares with.
  // Computed anew on each render, it would shift at midnight and an untouched form would count as
  // changed.
  const [blank] = useState(() => ({ note: '', next_step: '', next_date: dayIn(1) }));
  const [form, change, draft] = useFormDraft('Made some progress', blank, { of: title, parts: PARTS, isNew: true });
  const { note, next_step, next_date } = form;

  const save = async () => {
    // A cleared day is sent as null, not as an empty string. Notes are trimmed only here, so the
    // fields keep what was typed.
    const progress = { note: note.trim(), next_step: next_step.trim(), next_date: next_date || null };
    // Only an explicit false means it wasn't saved; a caller that resolves to nothing counts as
    // success. If the promise rejects, the lines below don't run either, so the draft is kept.
    if ((await onSubmit(progress)) === false) return;
    draft.forget();
    onClose();
  };

  return (
    <FormDialog
      title="Made some progress"
      icon={<TrendingUp className="tlm-i text-warning-ink" />}
      className="w-[420px]"
      isChanged={note !== '' || next_step !== '' || next_date !== blank.next_date}
      draft={draft}
      onClose={onClose}
      save={save}
      saveLabel="Log & carry forward"
      canSave={note.trim() !== '' || next_date !== ''}
    >
      {title && <p className="truncate text-ink-2">{title}</p>}
      <TextField
        name="note"
        label="What did you do?"
        rows={2}
        isFocused
        placeholder="Sent the draft over, waiting on their sign-off…"
        value={note}
        onChange={(text) => change({ note: text })}
      />
      <TextField
        name="next_step"
        label="Next step (optional)"
        placeholder="Follow up once they reply"
        value={next_step}
        onChange={(text) => change({ next_step: text })}
      />
      <FormField name="next_date" label="Bring it back on" value={next_date}>
        {(control) => <DayInput {...control} value={next_date} onChange={(day) => change({ next_date: day })} />}
      </FormField>
    </FormDialog>
  );
}
