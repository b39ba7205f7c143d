import { useSortable } from '@dnd-kit/sortable';
import type { CSSProperties, PointerEvent } from 'react';

/**
 * An entry of a `SortableList`. `entry` goes to its element, which can be dragged as a whole, `handle` to the button in it
 * that does the same by keyboard and finger, `fixed` to what must not start a drag.
 */
export function useSortableEntry(id: string | number, isDisabled = false) {
  const { attributes, listeners, setNodeRef, setActivatorNodeRef, transform, transition, isDragging } = useSortable({
    id,
    disabled: isDisabled,
  });
  const style: CSSProperties = {
    transform: transform ? `translate(${Math.round(transform.x)}px, ${Math.round(transform.y)}px)` : undefined,
    transition,
    opacity: isDragging ? 0.4 : undefined,
  };
  return {
    entry: { ref: setNodeRef, style, ...listeners },
    handle: { ...attributes, ref: setActivatorNodeRef, style: { cursor: 'grab', touchAction: 'none' } },
    fixed: { onPointerDown: (event: PointerEvent) => event.stopPropagation() },
  };
}
