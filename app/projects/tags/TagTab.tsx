/*
 * Shows one tag as a button that filters by it, or as a field while it is being renamed. A stored
 * width decides between the two: renaming measures the button and sets it, closing the field
 * clears it. The new title and the wish to delete go to the owner, which does the work.
 */
import { X } from 'lucide-react';
import { type KeyboardEvent, type MouseEvent, type SyntheticEvent, useState } from 'react';
import type { Tag } from '#core/records/tag.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import { TagField } from './TagField.tsx';

interface TagTabProps {
  readonly tag: Tag;
  readonly isActive: boolean;
  /** Guests filter by tags, and leave them as they are. */
  readonly isFixed: boolean;
  readonly isValid: (title: string) => boolean;
  readonly onChoose: () => void;
  readonly onRename: (title: string) => void;
  readonly onDelete: () => void;
}

/**
 * In pixels, so that a short title leaves room to type: a tab of 40 gets a field of 80, one of 120
 * keeps 120.
 */
const SMALLEST_FIELD = 80;

export function TagTab({ tag, isActive, isFixed, isValid, onChoose, onRename, onDelete }: TagTabProps) {
  const { title } = tag;
  /** Of the field in place of the tab, in pixels; none while there is no field. */
  const [width, setWidth] = useState<number>();
  const [takesFocus, setTakesFocus] = useState(false);
  if (width !== undefined) {
    return (
      <TagField
        label={`Rename tag ${title}`}
        title={title}
        width={width}
        isValid={isValid}
        onSave={onRename}
        onClose={(hadFocus) => {
          setWidth(undefined);
          // The button is mounted anew after the field, so the focus has to be given back to it by
          // hand.
          setTakesFocus(hadFocus);
        }}
      />
    );
  }

  // `currentTarget` is the button that holds the handler, not the text inside it that was hit. It
  // is measured now, as the field is about to replace it.
  const rename = ({ currentTarget }: SyntheticEvent<HTMLElement>) =>
    setWidth(Math.max(SMALLEST_FIELD, currentTarget.offsetWidth));
  // Spread on the button unless the tab is fixed. A double click also brings two plain clicks, so
  // renaming by mouse chooses the tag as well.
  const editing = {
    'aria-keyshortcuts': 'F2 Delete',
    onDoubleClick: rename,
    onContextMenu(event: MouseEvent) {
      // Keeps the browser's own menu from opening over the question.
      event.preventDefault();
      onDelete();
    },
    onKeyDown(event: KeyboardEvent<HTMLElement>) {
      if (event.key === 'F2') rename(event);
      else if (event.key === 'Delete') onDelete();
    },
  };
  return (
    <span className="group relative inline-flex">
      <button
        ref={takesFocus ? takeFocus : undefined}
        type="button"
        className="tlm-tab max-w-50 min-w-6"
        aria-pressed={isActive}
        onClick={onChoose}
        onBlur={() => setTakesFocus(false)}
        {...(!isFixed && editing)}
      >
        <span className="truncate">{title}</span>
      </button>
      {!isFixed && (
        <HoverTooltip text={`Delete "${title}"`} className="absolute top-1/2 -right-4.5 -translate-y-1/2">
          <button
            type="button"
            className="grid size-4 place-items-center rounded-chip text-ink-3 opacity-0 group-hover:opacity-100 hover:bg-fill hover:text-ink focus-visible:opacity-100 pointer-coarse:hidden"
            aria-label={`Delete tag ${title}`}
            onClick={onDelete}
          >
            <X className="tlm-i size-3" />
          </button>
        </HoverTooltip>
      )}
    </span>
  );
}
