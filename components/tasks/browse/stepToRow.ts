import type { KeyboardCoordinateGetter } from '@dnd-kit/core';
import type { SortableData } from '@dnd-kit/sortable';

const STEPS: Readonly<Record<string, number>> = { ArrowDown: 1, ArrowUp: -1 };

/**
 * An arrow key takes the row in hand to the one above or below, which is drawn, since those around the view are. At either
 * end of the list it stays.
 */
export const stepToRow: KeyboardCoordinateGetter = (event, { currentCoordinates, context }) => {
  const step = STEPS[event.code];
  if (!step) return undefined;
  event.preventDefault();
  const place = (context.over ?? context.active)?.data.current as SortableData | undefined;
  if (!place) return undefined;
  const { items, index } = place.sortable;
  const next = context.droppableContainers.get(items[index + step])?.node.current;
  if (!next) return undefined;
  return { x: currentCoordinates.x, y: next.getBoundingClientRect().top };
};
