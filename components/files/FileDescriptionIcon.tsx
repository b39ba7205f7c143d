/*
 * A badge that opens a dropdown with a file's description and, after Edit, the form that changes
 * it. Two states steer it: `openedBy` tells whether the dropdown is open and through what, and
 * `draft` is a string only during editing. Edit fills the draft from the description; saving runs
 * `update` and then `stopEditing`, which leads back to the reading view. While there is a draft,
 * neither a leaving pointer, nor a press on the badge, nor the dropdown's `onClose` closes it.
 */
import { Text } from 'lucide-react';
import { useRef, useState } from 'react';
import { Dropdown } from '../overlay/Dropdown.tsx';
import type { StoredFile } from './chooseTile.ts';
import { DescriptionForm } from './DescriptionForm.tsx';

interface FileDescriptionIconProps {
  readonly file: StoredFile;
  /** Receives the file with its new description. */
  readonly onUpdate?: (file: StoredFile) => void;
}

/** A badge at a thumbnail's corner: shows what the file is for, and lets people change it. */
export function FileDescriptionIcon({ file, onUpdate }: FileDescriptionIconProps) {
  // An empty `description` falls through to `instructions`. That is why `update` writes both:
  // otherwise an emptied description would bring the old instructions back.
  const given = file.description || file.instructions || '';
  const [lastGiven, setLastGiven] = useState(given);
  const [description, setDescription] = useState(given);
  const [openedBy, setOpenedBy] = useState<'hover' | 'press'>();
  /** The text while it is edited. */
  const [draft, setDraft] = useState<string>();
  const badge = useRef<HTMLButtonElement>(null);
  const isEditing = draft !== undefined;

  // Setting state while rendering makes React render again before it shows the outcome. The local
  // text gives way only when the given one changes: with 'A' given and 'B' saved, 'B' stays until
  // something other than 'A' is given.
  if (given !== lastGiven) {
    setLastGiven(given);
    setDescription(given);
  }
  // Stands after the hooks, which must run in the same order on each render. During editing the
  // badge stays even if the given text turns empty, or the draft would vanish from view.
  if (!description.trim() && !isEditing) return null;

  // The dropdown stays open to show the result. 'press' also makes the Edit button take the focus,
  // which would otherwise be lost with the form.
  function stopEditing() {
    setDraft(undefined);
    setOpenedBy('press');
  }

  // The form calls this before its `onEnd`, while the badge is still in the page, so its neighbour
  // can be found from it.
  function update(text: string) {
    // The badge goes with its text; the tile before it takes the focus.
    if (!text) (badge.current?.parentElement?.previousElementSibling as HTMLElement | null)?.focus();
    setDescription(text);
    onUpdate?.({ ...file, description: text, instructions: text });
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
        onClose={() => !isEditing && setOpenedBy(undefined)}
        // Its reach goes beyond its edge, so that the pointer gets from the badge to it.
        className="w-max max-w-[min(340px,100vw-32px)] min-w-60 rounded-card bg-raised p-3 shadow-pop before:absolute before:-inset-1.5 before:-z-1"
      >
        {draft !== undefined ? (
          <div className="w-[316px] max-w-full">
            <DescriptionForm
              id={file.id}
              description={description}
              draft={draft}
              onType={setDraft}
              onSaved={update}
              onEnd={stopEditing}
              complaint="FileDescriptionIcon save failed"
            />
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

/**
 * Serves as a ref: React calls it with the button when that appears and with null when it goes.
 * Declared outside the component, it stays the same function, so a later render doesn't grab the
 * focus again.
 */
function takeFocus(button: HTMLButtonElement | null): void {
  button?.focus({ preventScroll: true });
}
