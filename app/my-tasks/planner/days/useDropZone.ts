import { type DragEvent, useState } from 'react';
import { usePlannerActions } from '../state/PlannerState.ts';
import { acceptEntry, hasLeft, readEntry } from './dropEntry.ts';

/** Where something lands that is not dropped on a card. */
export const LAST = '';

const cardUnder = ({ target }: DragEvent) =>
  (target as Element).closest<HTMLElement>('[data-entry]')?.dataset['entry'] ?? LAST;

/** A day takes what is dropped on it: before the card under the pointer, else at its end. */
export function useDropZone(date: string) {
  const { move, reorder } = usePlannerActions();
  /** Id of the card before which it would land; none while nothing is held over the day. */
  const [place, setPlace] = useState<string>();
  const dropZone = {
    onDragOver: (event: DragEvent) => acceptEntry(event) && setPlace(cardUnder(event)),
    onDragLeave: (event: DragEvent) => hasLeft(event) && setPlace(undefined),
    onDrop(event: DragEvent) {
      setPlace(undefined);
      const entry = readEntry(event);
      if (!entry) return;
      event.preventDefault();
      const [id, from] = entry;
      const before = cardUnder(event);
      if (before === LAST) void move(id, from, date);
      else if (before !== id) void reorder(date, id, before);
    },
  };
  return { place, dropZone };
}
