import {
  closestCenter,
  type CollisionDetection,
  DndContext,
  DragOverlay,
  PointerSensor,
  type UniqueIdentifier,
  useSensor,
  useSensors,
} from '@dnd-kit/core';
import { SortableContext, sortableKeyboardCoordinates, verticalListSortingStrategy } from '@dnd-kit/sortable';
import { type ReactNode, useMemo } from 'react';
import { createPortal } from 'react-dom';
import { useOverlayZWhen } from '../overlay/overlayStack.ts';
import { isNear } from './isNear.ts';
import { KeySensor } from './KeySensor.ts';
import { useSorting } from './useSorting.ts';

interface SortableListProps<Key extends UniqueIdentifier> {
  /** Of the entries, in their order. Keep the same list while nothing changes. */
  readonly ids: readonly Key[];
  /** Called when an entry is dropped at another place; `arrayMove` makes the new list. */
  readonly onMove: (from: number, to: number) => void;
  /** What people who don't see the list are told of an entry. */
  readonly nameOf: (id: Key) => string;
  /** The entry in hand. It lies above the page, so that no dialog or scrolling list cuts it off. */
  readonly drawInHand: (id: Key) => ReactNode;
  /** The entries; each takes its part with `useSortableEntry`. */
  readonly children: ReactNode;
}

/** A list whose entries people put into another order: by pointer, or with the space bar, the arrow keys and Enter. */
export function SortableList<Key extends UniqueIdentifier>({
  ids,
  onMove,
  nameOf,
  drawInHand,
  children,
}: SortableListProps<Key>) {
  const { inHand, context } = useSorting({ ids, nameOf, onMove });
  const level = useOverlayZWhen(inHand !== undefined);
  const items = useMemo(() => [...ids], [ids]);
  const sensors = useSensors(
    useSensor(PointerSensor, { activationConstraint: { distance: 4 } }), // else a click would be a drag
    useSensor(KeySensor, { coordinateGetter: sortableKeyboardCoordinates }),
  );
  return (
    <DndContext {...context} sensors={sensors} collisionDetection={findEntry}>
      <SortableContext items={items} strategy={verticalListSortingStrategy}>
        {children}
      </SortableContext>
      {createPortal(
        <DragOverlay zIndex={level} className="rounded-control shadow-pop">
          {inHand !== undefined && drawInHand(inHand)}
        </DragOverlay>,
        document.body,
      )}
    </DndContext>
  );
}

/** The entry whose place the one in hand would take. Keys never leave the list. */
const findEntry: CollisionDetection = (now) =>
  now.pointerCoordinates && !isNear(now.pointerCoordinates, now.droppableRects.values()) ? [] : closestCenter(now);
