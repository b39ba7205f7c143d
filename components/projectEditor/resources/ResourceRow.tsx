/*
 * Draws one entry of the resource list, and a plainer copy of it for dragging. What a row offers
 * depends on two things: whether the person may edit and whether the entry is stored. A row keeps
 * no state and reports each step to the list through its callbacks. An upload still under way is a
 * browser `File`, which is checked for before the record's kind is asked.
 */
import { GripVertical, Pencil, Star, Trash2 } from 'lucide-react';
import { safeLink } from '#core/lib/links.ts';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import { addressOf, isFeatured, kindOf, labelOf } from '#core/projects/resources.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { useSortableEntry } from '#ui/lists/useSortableEntry.ts';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import type { ThumbnailFile } from '../../files/thumbnail/chooseTile.ts';
import { FileThumbnail } from '../../files/thumbnail/FileThumbnail.tsx';
import type { EditedResource } from '../openProject.ts';
import { isFile, isStored, keyOf, type StoredEntry } from './storedEntry.ts';

interface ResourceRowProps {
  readonly entry: EditedResource;
  readonly mayEdit: boolean;
  readonly onOpen: (entry: EditedResource) => void;
  /**
   * Takes a stored entry, as `onEdit` does, so `Buttons` must check with `isStored` before it
   * offers either. `onOpen` and `onRemove` take unsaved entries too.
   */
  readonly onFeature: (entry: StoredEntry, isFeatured: boolean) => void;
  readonly onDescribe: (file: ThumbnailFile) => void;
  readonly onEdit: (entry: StoredEntry) => void;
  readonly onRemove: (entry: EditedResource) => void;
}

/** A file, link or note of the list. What is not saved yet can only be taken out. */
export function ResourceRow({ entry, mayEdit, onOpen, onDescribe, ...steps }: ResourceRowProps) {
  // A fixed row gets just the ref and the style from the sortable hook, so it has its place in the
  // list but can't be picked up. Its grip is still drawn for those who may edit, though disabled.
  const isFixed = !mayEdit || !isStored(entry);
  // `handle` goes on the grip, while `fixed` goes on the tile, the second line and the buttons,
  // which have clicks of their own.
  const { entry: row, handle, fixed } = useSortableEntry(keyOf(entry), isFixed);
  const label = withoutDirectionMarks(labelOf(entry));
  const isNote = kindOf(entry) === 'note';
  // Shared by the tile, the label and 'View note', so all three lead to the same place.
  const open = () => onOpen(entry);

  return (
    <div
      {...(isFixed ? { ref: row.ref, style: row.style } : row)}
      className="flex h-13 items-center gap-3 rounded-control px-2 hover:bg-fill"
    >
      {mayEdit && (
        <HoverTooltip text="Drag to reorder" className="inline-flex flex-none">
          <button
            type="button"
            {...handle}
            disabled={isFixed}
            aria-label={`Drag to reorder: ${label}`}
            className="tlm-target text-ink-3 disabled:opacity-40"
          >
            <GripVertical className="tlm-i tlm-i-14" />
          </button>
        </HoverTooltip>
      )}
      <span className="flex-none" {...fixed}>
        <HoverTooltip text={isNote && 'View note'} className="inline-flex">
          <FileThumbnail file={entry} size="sm" onClickItem={open} onFileUpdate={onDescribe} />
        </HoverTooltip>
      </span>
      <span className="grid min-w-0 flex-1 grid-cols-1 justify-items-start">
        {/* For the pointer: keys and readers have the tile, which is named alike. */}
        <button
          type="button"
          tabIndex={-1}
          aria-hidden
          className="max-w-full truncate font-medium hover:underline"
          title={label}
          onClick={open}
        >
          {label}
        </button>
        <span className="flex max-w-full text-12 text-ink-3" {...fixed}>
          {isNote ? (
            <button type="button" className="tlm-target hover:text-ink hover:underline" onClick={open}>
              View note
            </button>
          ) : (
            <Address entry={entry} />
          )}
        </span>
      </span>
      {mayEdit && (
        <span className="flex flex-none items-center gap-1 pointer-coarse:gap-2" {...fixed}>
          <Buttons entry={entry} label={label} {...steps} />
        </span>
      )}
    </div>
  );
}

/**
 * The second line of a row that isn't a note. Stored files get nothing here, and neither does a
 * link without an address.
 */
function Address({ entry }: Pick<ResourceRowProps, 'entry'>) {
  const address = addressOf(entry);
  if (entry instanceof File) return 'Uploading…';
  if (kindOf(entry) !== 'link' || !address) return null;
  const href = safeLink(address);
  // An address that `safeLink` gives no href for is still shown, as text that can't be clicked.
  if (!href) return <span className="truncate">{address}</span>;
  return (
    <a
      href={href}
      target="_blank"
      rel="noopener noreferrer"
      className="min-w-0 truncate hover:text-ink hover:underline"
    >
      {address}
    </a>
  );
}

interface ButtonsProps extends Pick<ResourceRowProps, 'entry' | 'onFeature' | 'onEdit' | 'onRemove'> {
  readonly label: string;
}

/**
 * There are three cases: an upload under way shows a spinner and no buttons, another unsaved entry
 * can just be removed, and a stored one can also be featured and edited.
 */
function Buttons({ entry, label, onFeature, onEdit, onRemove }: ButtonsProps) {
  if (entry instanceof File) return <Spinner />;
  // The star sends the opposite of this: clicking it on a featured entry calls `onFeature(entry,
  // false)`.
  const isShown = isFeatured(entry);
  // Decided in the same order as in `EditEntryDialog`, so the button's word fits the dialog it
  // opens: a file record of type 'link' says 'Rename'.
  const kind = isFile(entry) ? 'file' : kindOf(entry);
  return (
    <>
      {isStored(entry) && (
        <>
          <span className={isShown ? '[&_.tlm-i]:fill-current' : ''}>
            <IconButton
              Icon={Star}
              label={isShown ? 'Unfeature (hide from header)' : 'Feature in header'}
              subject={label}
              onClick={() => onFeature(entry, !isShown)}
            />
          </span>
          <IconButton
            Icon={Pencil}
            label={{ note: 'Edit note', link: 'Edit', file: 'Rename' }[kind]}
            subject={label}
            onClick={() => onEdit(entry)}
          />
        </>
      )}
      <IconButton Icon={Trash2} label="Remove resource" subject={label} onClick={() => onRemove(entry)} />
    </>
  );
}

/** The entry that is being moved. */
export function ResourceInHand({ entry }: Pick<ResourceRowProps, 'entry'>) {
  // Doesn't call `useSortableEntry`, because the row in the list already does so under this key.
  // It has the height of a row, so the copy matches what was picked up.
  return (
    <div className="flex h-13 cursor-grabbing items-center gap-3 rounded-control bg-raised px-2 shadow-pop">
      <GripVertical className="tlm-i tlm-i-14 text-ink-3" />
      <FileThumbnail file={entry} size="sm" showDescriptionIcon={false} />
      <span className="truncate font-medium">{withoutDirectionMarks(labelOf(entry))}</span>
    </div>
  );
}
