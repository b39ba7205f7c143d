/*
 * A small form that edits the description of one project file. The draft belongs to the parent:
 * typing goes out through `onType` and comes back as `draft`, while the form follows just the
 * running submission and its notice. Saving sends the trimmed draft to the server, reports it
 * through `onSaved` and then ends through `onEnd`. Cancelling ends at once when nothing differs,
 * and otherwise asks first. Buttons and keys share the same `submit` and `cancel`.
 */
import { type KeyboardEvent, useRef } from 'react';
import type { ProjectResource } from '#core/records/project.ts';
import { updateProjectFileMeta } from '#core/services/projectResources.ts';
import { askToDiscard } from '#ui/dialogs/askToDiscard.ts';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { useSubmission } from '#ui/forms/useSubmission.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';

interface DescriptionFormProps {
  readonly id: ProjectResource['id'];
  /** As it is saved. */
  readonly description: string;
  /** As it is being written. */
  readonly draft: string;
  readonly onType: (draft: string) => void;
  readonly onSaved: (description: string) => void;
  /** It is saved, given up, or was left as it is. */
  readonly onEnd: () => void;
  /** What the console gets when saving breaks. */
  readonly complaint: string;
}

const DISCARD = { message: 'The description that you typed will be lost.' };

/** Where people write what a file is for. A refusal leaves the text, and nothing typed is given up unasked. */
export function DescriptionForm({ id, description, draft, onType, onSaved, onEnd, complaint }: DescriptionFormProps) {
  const form = useRef<HTMLDivElement>(null);
  const { running, run, notice } = useSubmission(form, "Couldn't save description.");
  const isSaving = running !== undefined;
  const text = draft.trim();
  // Both sides are trimmed, so spaces at the ends count as no change: with 'Plan' saved, ' Plan '
  // ends without a request or a question.
  const isChanged = text !== description.trim();

  async function save() {
    if (!isChanged) return onEnd();
    try {
      const answer = await updateProjectFileMeta(id, { description: text });
      // The early return skips both callbacks, so the parent keeps the form and its draft. The
      // reason in `error` goes before `message`.
      if (!answer.success) return { ...answer, message: answer.error || answer.message };
      // Comes before `onEnd`, so that the parent has the new text when it takes the form away. The
      // text may be empty: clearing a description is a change like others.
      onSaved(text);
      onEnd();
    } catch (error) {
      console.error(complaint, error);
      return {};
    }
  }
  const submit = () => void run('save', save);
  const cancel = () => (isChanged ? askToDiscard({ onConfirm: onEnd }, DISCARD) : onEnd());

  function onKeyDown(event: KeyboardEvent) {
    // While an input method composes a character, Enter and Escape belong to it and must neither
    // save nor cancel.
    if (isComposing(event.nativeEvent)) return;
    if (event.key === 'Escape') {
      event.preventDefault();
      // Keeps handlers further up, such as those of a surrounding overlay, from acting on the same
      // Escape. This holds during saving too, when the key cancels nothing.
      event.stopPropagation();
      if (!isSaving) cancel();
    } else if (event.key === 'Enter' && (event.ctrlKey || event.metaKey)) {
      event.preventDefault();
      submit();
    }
  }

  return (
    <div ref={form} role="presentation" onKeyDown={onKeyDown}>
      <TextArea
        isFocused
        rows={3}
        aria-label="Description"
        placeholder="What is this file for?"
        value={draft}
        readOnly={isSaving}
        onChange={(event) => onType(event.target.value)}
      />
      {notice && <FailureNotice className="mt-2">{notice}</FailureNotice>}
      <div className="mt-2 flex items-center gap-2">
        <span className="flex-1 text-11 text-ink-3">⌘↵ save · esc cancel</span>
        <button type="button" className="tlm-btn btn-secondary btn-sm" disabled={isSaving} onClick={cancel}>
          Cancel
        </button>
        <button type="button" className="tlm-btn btn-primary btn-sm" disabled={isSaving} onClick={submit}>
          {isSaving && <Spinner size="sm" />}
          {isSaving ? 'Saving…' : 'Save'}
        </button>
      </div>
    </div>
  );
}
