/*
 * Draws a tag as a row that can be dragged or removed, and the box it shares with the copy shown
 * during a drag. useSortableEntry supplies the props: entry goes on the list item, handle on the
 * grip button, and fixed on the wrapper of the remove button.
 */
import { GripVertical, X } from 'lucide-react';
import type { ReactNode } from 'react';
import type { Tag } from '#core/records/tag.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { useSortableEntry } from '#ui/lists/useSortableEntry.ts';

interface ProjectTagRowProps {
  readonly tag: Tag;
  readonly onDelete: () => void;
}

/** A tag that can be dragged to another place in the list, or taken out. */
export function ProjectTagRow({ tag, onDelete }: ProjectTagRowProps) {
  // The id has to be among those given to the surrounding SortableList, which is how the row and
  // its place are matched.
  const { entry, handle, fixed } = useSortableEntry(tag.id);
  return (
    <li {...entry}>
      <TagBox
        title={tag.title}
        grip={
          <button type="button" {...handle} aria-label={`Move ${tag.title}`} className="tlm-target">
            <GripVertical className="tlm-i tlm-i-14" />
          </button>
        }
      >
        <span {...fixed}>
          <IconButton Icon={X} label="Remove" subject={tag.title} onClick={onDelete} />
        </span>
      </TagBox>
    </li>
  );
}

/**
 * Without a grip the box draws a bare icon, so the copy in the hand adds no second button to move
 * the same tag.
 */
interface TagBoxProps {
  readonly title: string;
  readonly grip?: ReactNode;
  readonly children?: ReactNode;
}

/** How a tag looks in the list and in the hand. */
export function TagBox({ title, grip = <GripVertical className="tlm-i tlm-i-14" />, children }: TagBoxProps) {
  return (
    <div className="flex h-8 cursor-grab items-center gap-2 rounded-control border border-dashed border-field bg-raised pr-1 pl-2 text-ink-3">
      {grip}
      <span className="min-w-0 flex-1 truncate text-ink">{title}</span>
      {children}
    </div>
  );
}
