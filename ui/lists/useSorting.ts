import type { DndContextProps, DragEndEvent, UniqueIdentifier } from '@dnd-kit/core';
import { useState } from 'react';
import { useOwnEscape } from './useOwnEscape.ts';

interface SortingOptions<Key extends UniqueIdentifier> {
  /** Of the entries, in their order. */
  readonly ids: readonly Key[];
  /** What people who don't see the list are told of an entry. */
  readonly nameOf: (id: Key) => string;
  /** Called when an entry is dropped at another place; `arrayMove` makes the new list. */
  readonly onMove: ((from: number, to: number) => void) | undefined;
}

interface Sorting<Key> {
  readonly inHand: Key | undefined;
  /** For the `DndContext` around the list. */
  readonly context: Pick<DndContextProps, 'accessibility' | 'onDragStart' | 'onDragEnd' | 'onDragCancel'>;
}

/** What all lists have in common whose entries people put into another order. */
export function useSorting<Key extends UniqueIdentifier>({ ids, nameOf, onMove }: SortingOptions<Key>): Sorting<Key> {
  const [inHand, setInHand] = useState<Key>();
  useOwnEscape(inHand !== undefined);

  const say = (text: (name: string) => string) => (event: Pick<DragEndEvent, 'active'>) =>
    text(nameOf(event.active.id as Key));
  const dropped = say((name) => `Dropped ${name}.`);
  const isBack = say((name) => `${name} is back at its place.`);
  const placeOf = (id: UniqueIdentifier) => `${ids.indexOf(id as Key) + 1} of ${ids.length}`;
  return {
    inHand,
    context: {
      accessibility: {
        screenReaderInstructions: {
          draggable:
            'Press the space bar to pick it up, the arrow keys to move it, Enter to drop it, Escape to cancel.',
        },
        announcements: {
          onDragStart: say((name) => `Picked up ${name}.`),
          onDragOver: ({ active, over }) => (over ? `${nameOf(active.id as Key)}: ${placeOf(over.id)}.` : undefined),
          onDragEnd: (event) => (event.over ? dropped(event) : isBack(event)),
          onDragCancel: isBack,
        },
      },
      onDragStart: ({ active }) => setInHand(active.id as Key),
      onDragCancel: () => setInHand(undefined),
      onDragEnd: ({ active, over }) => {
        setInHand(undefined);
        const [from, to] = [ids.indexOf(active.id as Key), ids.indexOf(over?.id as Key)];
        if (from >= 0 && to >= 0 && from !== to) onMove?.(from, to);
      },
    },
  };
}
