import { Text } from 'lucide-react';
import { useRef, useState, type KeyboardEvent } from 'react';
import { toastFailure } from '#core/feedback/toastFailure.ts';
import { toastError } from '#core/feedback/toasts.tsx';
import { isComposing } from '#core/feedback/useEscape.ts';
import { updateProjectFileMeta } from '#core/services/projectResources.ts';
import { Spinner } from '../forms/Spinner.tsx';
import { TextArea } from '../forms/TextArea.tsx';
import { Dropdown } from '../overlay/Dropdown.tsx';
import type { StoredFile } from './chooseTile.ts';

const NOT_SAVED = "Couldn't save description.";

interface FileDescriptionIconProps {
  readonly file: StoredFile;
  /** Receives the file with its new description. */
  readonly onUpdate?: (file: StoredFile) => void;
}

/** A badge at a thumbnail's corner: shows what the file is for, and lets people change it. */
export function FileDescriptionIcon({ file, onUpdate }: FileDescriptionIconProps) {
  const given = file.description || file.instructions || '';
  const [lastGiven, setLastGiven] = useState(given);
  const [description, setDescription] = useState(given);
  const [openedBy, setOpenedBy] = useState<'hover' | 'press'>();
  /** The text while it is edited. */
  const [draft, setDraft] = useState<string>();
  const [isSaving, setIsSaving] = useState(false);
  const badge = useRef<HTMLButtonElement>(null);
  const isEditing = draft !== undefined;

  if (given !== lastGiven) {
    setLastGiven(given);
    setDescription(given);
  }
  if (!description.trim() && !isEditing) return null;

  function stopEditing() {
    setDraft(undefined);
    setOpenedBy('press');
  }

  async function save() {
    const text = (draft ?? '').trim();
    if (isSaving) return;
    if (text === description.trim()) return stopEditing();
    setIsSaving(true);
    try {
      const answer = await updateProjectFileMeta(file.id, { description: text });
      if (!answer.success) return toastFailure({ ...answer, message: answer.error || answer.message }, NOT_SAVED);
      // The badge goes with its text; the tile before it takes the focus.
      if (!text) (badge.current?.parentElement?.previousElementSibling as HTMLElement | null)?.focus();
      setDescription(text);
      stopEditing();
      onUpdate?.({ ...file, description: text, instructions: text });
    } catch (error) {
      console.error('FileDescriptionIcon save failed', error);
      toastError(NOT_SAVED);
    } finally {
      setIsSaving(false);
    }
  }

  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Enter' || !(event.metaKey || event.ctrlKey) || isComposing(event.nativeEvent)) return;
    event.preventDefault();
    void save();
  }

  return (
    <span
      role="presentation"
      className="absolute top-1 right-1 flex"
      onClick={(event) => event.stopPropagation()}
      // A finger doesn't hover: its press alone opens and closes.
      onPointerEnter={({ pointerType }) => pointerType !== 'touch' && setOpenedBy(openedBy ?? 'hover')}
      onPointerLeave={({ pointerType }) => pointerType !== 'touch' && !isEditing && setOpenedBy(undefined)}
    >
      <button
        ref={badge}
        type="button"
        className="grid size-4 place-items-center rounded-full bg-[#ddf1fd] text-[#1da1f2]"
        aria-label={`Description of ${file.name || 'this file'}`}
        aria-expanded={openedBy !== undefined}
        onClick={() => !isEditing && setOpenedBy(openedBy ? undefined : 'press')}
      >
        <Text size={10} strokeWidth={3} />
      </button>
      <Dropdown
        isOpen={openedBy !== undefined}
        trigger={badge}
        placement="top"
        isSticky={isEditing}
        onClose={() => (isEditing ? !isSaving && stopEditing() : setOpenedBy(undefined))}
        // Its reach goes beyond its edge, so that the pointer gets from the badge to it.
        className="w-max max-w-[min(340px,100vw-32px)] min-w-60 rounded-card bg-raised p-3 shadow-pop before:absolute before:-inset-1.5 before:-z-1"
      >
        {isEditing ? (
          <div className="w-[316px] max-w-full">
            <TextArea
              isFocused
              rows={3}
              aria-label="Description"
              placeholder="What is this file for?"
              value={draft}
              readOnly={isSaving}
              onChange={(event) => setDraft(event.target.value)}
              onKeyDown={onKeyDown}
            />
            <div className="mt-2 flex items-center gap-2">
              <span className="flex-1 text-11 text-ink-3">⌘↵ save · esc cancel</span>
              <button type="button" className="tlm-btn btn-secondary btn-sm" disabled={isSaving} onClick={stopEditing}>
                Cancel
              </button>
              <button
                type="button"
                className="tlm-btn btn-primary btn-sm"
                disabled={isSaving}
                onClick={() => void save()}
              >
                {isSaving && <Spinner size="sm" />}
                Save
              </button>
            </div>
          </div>
        ) : (
          <>
            <p className="tlm-scrollbar max-h-[40dvh] overflow-y-auto wrap-anywhere whitespace-pre-wrap">
              {description}
            </p>
            <button
              type="button"
              ref={openedBy === 'press' ? takeFocus : undefined}
              className="tlm-btn btn-ghost btn-sm mt-2 -ml-2 text-primary-ink"
              onClick={() => setDraft(description)}
            >
              Edit
            </button>
          </>
        )}
      </Dropdown>
    </span>
  );
}

function takeFocus(button: HTMLButtonElement | null): void {
  button?.focus({ preventScroll: true });
}
