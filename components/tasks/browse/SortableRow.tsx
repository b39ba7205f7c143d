/*
 * Makes one task row draggable through a handle, and works out from the indices of the running
 * drag whether this row must draw the bar for the drop.
 */
import { useSortable } from '@dnd-kit/sortable';
import { GripVertical } from 'lucide-react';
import type { ReactNode } from 'react';
import type { ListedTask } from '#core/store/state.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';

interface SortableRowProps {
  readonly task: ListedTask;
  /** It can't be moved now. */
  readonly isFixed?: boolean;
  readonly children: ReactNode;
}

/** A row with its handle. While another one is dragged, a bar says where that would go. */
export function SortableRow({ task, isFixed = false, children }: SortableRowProps) {
  const sortable = useSortable({ id: task.id, disabled: isFixed });
  const { attributes, listeners, isDragging, index, activeIndex, overIndex, items } = sortable;
  // The gap where the task would land, counted from the top. In a list of 5, dragging row 1 over
  // row 3 gives 4, the gap above row 4; dragging row 3 over row 1 gives 1.
  const place = overIndex > activeIndex ? overIndex + 1 : overIndex;
  const isTarget = activeIndex >= 0 && overIndex >= 0 && overIndex !== activeIndex;
  const isAbove = isTarget && place === index;
  // A drop at the very end gives a place equal to `items.length`, which no row has as its index,
  // so the last row draws the bar at its lower edge.
  const isBelow = isTarget && place === items.length && index === items.length - 1;
  return (
    <div ref={sortable.setNodeRef} className={`task-sortable ${isDragging ? 'opacity-40' : ''}`}>
      {children}
      {!isFixed && (
        <button
          ref={sortable.setActivatorNodeRef}
          type="button"
          {...attributes}
          {...listeners}
          className="task-handle"
          aria-label={rowLabel('Drag to reorder', task.title)}
          onKeyDown={(event) => {
            // This handler stands after the spread `listeners` and so replaces theirs; without
            // this call the keyboard could not drag.
            listeners?.['onKeyDown']?.(event);
            if (isDragging) event.preventDefault(); // the arrows move the row, and not the focus
          }}
        >
          <GripVertical className="tlm-i tlm-i-14" />
        </button>
      )}
      {(isAbove || isBelow) && (
        <i
          className={`pointer-events-none absolute right-0 left-8 z-2 h-1 rounded-full bg-primary-bright ${isAbove ? '-top-[3px]' : '-bottom-[3px]'}`}
        />
      )}
    </div>
  );
}
