import { Text } from 'lucide-react';
import { useRef, useState } from 'react';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { useDraft } from '#ui/hooks/useDraft.ts';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import { DescriptionForm } from '../DescriptionForm.tsx';
import type { StoredFile } from '../isStoredFile.ts';
import { useMayEditFiles } from '../useMayEditFiles.ts';
import { identityOf } from '../viewedResource.ts';
import type { ThumbnailFile } from './chooseTile.ts';

interface FileDescriptionIconProps {
  readonly file: StoredFile<ThumbnailFile>;
  /** Receives the file with its new description. */
  readonly onUpdate?: (file: ThumbnailFile) => void;
}

/** A badge at a thumbnail's corner: shows what the file is for, and lets people change it. */
export function FileDescriptionIcon({ file, onUpdate }: FileDescriptionIconProps) {
  const given = file.description || file.instructions || '';
  const [lastGiven, setLastGiven] = useState(given);
  const [description, setDescription] = useState(given);
  const [openedBy, setOpenedBy] = useState<'hover' | 'press'>();
  const { draft, begin, type, end } = useDraft(placeOf('fileDescription', identityOf(file)));
  const mayEdit = useMayEditFiles();
  const badge = useRef<HTMLButtonElement>(null);
  const isEditing = openedBy === 'press' && draft !== undefined;

  if (given !== lastGiven) {
    setLastGiven(given);
    setDescription(given);
  }
  if (!description.trim() && draft === undefined) return null;

  function onSaved(text: string) {
    setDescription(text);
    onUpdate?.({ ...file, description: text, instructions: text });
    if (text) return;
    setOpenedBy(undefined);
    // The badge goes with its text; the tile before it takes the focus.
    (badge.current?.parentElement?.previousElementSibling as HTMLElement | null)?.focus();
  }

  /** A finger doesn't hover: its press alone opens and closes. Nor does the pointer disturb what is being written. */
  const onHover = (pointer: string, isOver: boolean) => {
    if (pointer !== 'touch' && !isEditing) setOpenedBy(isOver ? (openedBy ?? 'hover') : undefined);
  };

  return (
    <span
      role="presentation"
      className="absolute top-1 right-1 flex"
      onClick={(event) => event.stopPropagation()}
      onPointerEnter={({ pointerType }) => onHover(pointerType, true)}
      onPointerLeave={({ pointerType }) => onHover(pointerType, false)}
    >
      <button
        ref={badge}
        type="button"
        className="grid size-4 place-items-center rounded-full bg-[#ddf1fd] text-[#1da1f2]"
        aria-label={`Description of ${withoutDirectionMarks(file.name || 'this file')}`}
        aria-expanded={openedBy !== undefined}
        onClick={() => setOpenedBy(openedBy && !isEditing ? undefined : 'press')}
      >
        <Text size={10} strokeWidth={3} />
      </button>
      <Dropdown
        isOpen={openedBy !== undefined}
        label="Description"
        trigger={badge}
        placement="top"
        isSticky={isEditing}
        onClose={() => setOpenedBy(undefined)}
        // Its reach goes beyond its edge, so that the pointer gets from the badge to it. Text and form differ in height.
        className="min-h-0! w-max max-w-[min(340px,100vw-32px)] min-w-60 rounded-card bg-raised p-3 shadow-pop before:absolute before:-inset-1.5 before:-z-1"
      >
        {isEditing ? (
          <div className="w-[316px] max-w-full">
            <DescriptionForm
              id={file.id}
              description={description}
              draft={draft}
              onType={type}
              onSaved={onSaved}
              onEnd={end}
              complaint="FileDescriptionIcon save failed"
            />
          </div>
        ) : (
          <>
            <p className="tlm-scrollbar max-h-[40dvh] overflow-y-auto wrap-anywhere whitespace-pre-wrap">
              {description}
            </p>
            {mayEdit && (
              <button
                ref={openedBy === 'press' ? takeFocus : undefined}
                type="button"
                className="tlm-btn btn-ghost btn-sm mt-2 -ml-2 outline-offset-0 text-primary-ink"
                onClick={() => {
                  setOpenedBy('press');
                  if (draft === undefined) begin(description);
                }}
              >
                Edit
              </button>
            )}
          </>
        )}
      </Dropdown>
    </span>
  );
}
