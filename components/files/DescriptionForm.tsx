import { type KeyboardEvent, useState } from 'react';
import type { ProjectResource } from '#core/records/project.ts';
import { updateProjectFileMeta } from '#core/services/projectResources.ts';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { isComposing } from '#ui/overlay/useEscape.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError } from '#ui/toasts/toasts.ts';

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

const NOT_SAVED = "Couldn't save description.";

/** Where people write what a file is for. */
export function DescriptionForm({ id, description, draft, onType, onSaved, onEnd, complaint }: DescriptionFormProps) {
  const [isSaving, setIsSaving] = useState(false);

  async function save() {
    const text = draft.trim();
    if (isSaving) return;
    if (text === description.trim()) return onEnd();
    setIsSaving(true);
    try {
      const answer = await updateProjectFileMeta(id, { description: text });
      if (!answer.success) return toastFailure({ ...answer, message: answer.error || answer.message }, NOT_SAVED);
      onSaved(text);
      onEnd();
    } catch (error) {
      console.error(complaint, error);
      toastError(NOT_SAVED);
    } finally {
      setIsSaving(false);
    }
  }

  function onKeyDown(event: KeyboardEvent) {
    if (isComposing(event.nativeEvent)) return;
    if (event.key === 'Escape') {
      event.preventDefault();
      event.stopPropagation();
      if (!isSaving) onEnd();
    } else if (event.key === 'Enter' && (event.ctrlKey || event.metaKey)) {
      event.preventDefault();
      void save();
    }
  }

  return (
    <div role="presentation" onKeyDown={onKeyDown}>
      <TextArea
        isFocused
        rows={3}
        aria-label="Description"
        placeholder="What is this file for?"
        value={draft}
        readOnly={isSaving}
        onChange={(event) => onType(event.target.value)}
      />
      <div className="mt-2 flex items-center gap-2">
        <span className="flex-1 text-11 text-ink-3">⌘↵ save · esc cancel</span>
        <button type="button" className="tlm-btn btn-secondary btn-sm" disabled={isSaving} onClick={onEnd}>
          Cancel
        </button>
        <button type="button" className="tlm-btn btn-primary btn-sm" disabled={isSaving} onClick={() => void save()}>
          {isSaving && <Spinner size="sm" />}
          {isSaving ? 'Saving…' : 'Save'}
        </button>
      </div>
    </div>
  );
}
