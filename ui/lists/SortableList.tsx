import {
  closestCenter,
  DndContext,
  type DragEndEvent,
  DragOverlay,
  KeyboardSensor,
  PointerSensor,
  type UniqueIdentifier,
  useSensor,
  useSensors,
} from '@dnd-kit/core';
import { SortableContext, sortableKeyboardCoordinates, verticalListSortingStrategy } from '@dnd-kit/sortable';
import { type ReactNode, useLayoutEffect, useMemo, useState } from 'react';
import { createPortal } from 'react-dom';
import { useOverlayZWhen } from '../overlay/overlayStack.ts';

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
  const [inHand, setInHand] = useState<Key>();
  const level = useOverlayZWhen(inHand !== undefined);
  useOwnEscape(inHand !== undefined);
  const items = useMemo(() => [...ids], [ids]);
  const sensors = useSensors(
    useSensor(PointerSensor, { activationConstraint: { distance: 4 } }), // else a click would be a drag
    useSensor(KeyboardSensor, { coordinateGetter: sortableKeyboardCoordinates }),
  );

  const placeOf = (id: UniqueIdentifier) => `${items.indexOf(id as Key) + 1} of ${items.length}`;
  const say = (text: (name: string) => string) => (event: Pick<DragEndEvent, 'active'>) =>
    text(nameOf(event.active.id as Key));
  const drop = ({ active, over }: DragEndEvent) => {
    setInHand(undefined);
    const [from, to] = [items.indexOf(active.id as Key), items.indexOf(over?.id as Key)];
    if (from >= 0 && to >= 0 && from !== to) onMove(from, to);
  };

  return (
    <DndContext
      sensors={sensors}
      collisionDetection={closestCenter}
      accessibility={{
        screenReaderInstructions: {
          draggable:
            'Press the space bar to pick it up, the arrow keys to move it, Enter to drop it, Escape to cancel.',
        },
        announcements: {
          onDragStart: say((name) => `Picked up ${name}.`),
          onDragOver: ({ active, over }) => (over ? `${nameOf(active.id as Key)}: ${placeOf(over.id)}.` : undefined),
          onDragEnd: say((name) => `Dropped ${name}.`),
          onDragCancel: say((name) => `${name} is back at its place.`),
        },
      }}
      onDragStart={({ active }) => setInHand(active.id as Key)}
      onDragEnd={drop}
      onDragCancel={() => setInHand(undefined)}
    >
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

/** While something is in hand, Escape puts it back and closes nothing. */
function useOwnEscape(isActive: boolean): void {
  useLayoutEffect(() => {
    if (!isActive) return;
    const take = (event: KeyboardEvent) => event.key === 'Escape' && event.preventDefault();
    window.addEventListener('keydown', take, true);
    return () => window.removeEventListener('keydown', take, true);
  }, [isActive]);
}
