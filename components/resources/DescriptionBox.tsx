/*
 * Shows the description of a resource, or a form to change it for as long as there is a draft. The
 * draft comes from `useDraft` under a key made of the id, and whether it is undefined decides
 * which view is drawn. Saving sends the trimmed text to the server, hands it to the parent through
 * `onSaved` and then ends the draft. The component keeps no copy of the saved text, so the parent
 * has to pass it back as `description`.
 */
import { Info } from 'lucide-react';
import { type KeyboardEvent, useState } from 'react';
import { toastFailure } from '#core/feedback/toastFailure.ts';
import { toastError } from '#core/feedback/toasts.tsx';
import { isComposing } from '#core/feedback/useEscape.ts';
import type { ProjectResource } from '#core/records/project.ts';
import { updateProjectFileMeta } from '#core/services/projectResources.ts';
import { Spinner } from '../forms/Spinner.tsx';
import { TextArea } from '../forms/TextArea.tsx';
import { takeFocus } from './takeFocus.ts';
import { useDraft } from './useDraft.ts';

interface DescriptionBoxProps {
  readonly id: ProjectResource['id'];
  readonly description: string;
  /**
   * Called only after the server has accepted the text, which is trimmed and may be empty.
   */
  readonly onSaved: (description: string) => void;
}

const NOT_SAVED = "Couldn't save description.";

/** Says what an entry is for, and lets people change it. */
export function DescriptionBox({ id, description, onSaved }: DescriptionBoxProps) {
  const { draft, begin, type, end } = useDraft(`description ${id}`);
  // Never goes back to false: it tells a return from the form from the first showing.
  const [hasEdited, setHasEdited] = useState(false);
  const [isSaving, setIsSaving] = useState(false);

  function edit() {
    setHasEdited(true);
    begin(description);
  }

  async function save() {
    const text = (draft ?? '').trim();
    // The buttons are disabled during a save, but the keyboard shortcut still gets here.
    if (isSaving) return;
    // A difference in outer spaces alone is no change: " Map " against "Map" closes the form
    // without a request.
    if (text === description.trim()) return end();
    setIsSaving(true);
    try {
      const answer = await updateProjectFileMeta(id, { description: text });
      // The draft isn't ended here, so the typed text stays in the form for another try.
      if (!answer.success) return toastFailure({ ...answer, message: answer.error || answer.message }, NOT_SAVED);
      onSaved(text);
      end();
    } catch (error) {
      console.error('ResourceCarousel description save failed', error);
      toastError(NOT_SAVED);
    } finally {
      // Also runs after the early return for a refusal; otherwise the form would stay locked.
      setIsSaving(false);
    }
  }

  function onKeyDown(event: KeyboardEvent) {
    // While characters are being composed, Enter and Escape belong to the input method.
    if (isComposing(event.nativeEvent)) return;
    if (event.key === 'Escape') {
      event.preventDefault();
      // Keeps Escape from handlers further out, even during a save, when it doesn't cancel the
      // form either.
      event.stopPropagation();
      if (!isSaving) end();
    } else if (event.key === 'Enter' && (event.ctrlKey || event.metaKey)) {
      event.preventDefault();
      void save();
    }
  }

  // Compared with undefined because an emptied draft is still being edited; saving it clears the
  // description.
  if (draft !== undefined) {
    return (
      <Frame>
        <TextArea
          isFocused
          rows={3}
          aria-label="Description"
          placeholder="What is this file for?"
          value={draft}
          readOnly={isSaving}
          onChange={(event) => type(event.target.value)}
          onKeyDown={onKeyDown}
        />
        <div className="mt-2 flex items-center gap-2">
          <span className="flex-1 text-11 text-ink-3">⌘↵ save · esc cancel</span>
          <button type="button" className="tlm-btn btn-secondary btn-sm" disabled={isSaving} onClick={end}>
            Cancel
          </button>
          <button type="button" className="tlm-btn btn-primary btn-sm" disabled={isSaving} onClick={() => void save()}>
            {isSaving && <Spinner size="sm" />}
            {isSaving ? 'Saving…' : 'Save'}
          </button>
        </div>
      </Frame>
    );
  }

  // The form takes the focused element with it when it closes, so the button that replaces it gets
  // `takeFocus`. On the first showing nothing does, and the focus stays where it was.
  const focus = hasEdited ? takeFocus : undefined;
  if (!description.trim()) {
    return (
      <Frame>
        <button ref={focus} type="button" className="tlm-btn btn-ghost btn-sm mx-auto flex" onClick={edit}>
          <Info className="tlm-i tlm-i-14" />
          Add description
        </button>
      </Frame>
    );
  }
  return (
    <Frame>
      <div className="flex items-start gap-2">
        <Info className="tlm-i mt-0.5 text-ink-3" />
        <p className="tlm-scrollbar max-h-40 flex-1 overflow-y-auto wrap-anywhere whitespace-pre-wrap">{description}</p>
        <button ref={focus} type="button" className="tlm-btn btn-ghost btn-sm text-primary-ink" onClick={edit}>
          Edit
        </button>
      </div>
    </Frame>
  );
}

function Frame({ children }: { readonly children: React.ReactNode }) {
  return <div className="mx-auto my-4 w-[640px] max-w-[92%] flex-none">{children}</div>;
}
