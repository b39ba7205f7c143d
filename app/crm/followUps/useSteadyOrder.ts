import { type FocusEvent, type PointerEvent, useMemo, useRef, useState } from 'react';
import { startStopwatch } from '#core/lib/clock.ts';
import type { Id } from '#core/lib/sameId.ts';
import { useOnClock } from '#ui/hooks/useOnClock.ts';
import { keepOrder } from './keepOrder.ts';

/** Milliseconds after which nobody aims any more who has left pointer or focus on a row. */
const REST = 180_000;

/**
 * For a list that is sorted by the clock: while somebody aims at a row, all keep their places. What it gives belongs to
 * the element around them.
 */
export function useSteadyOrder<Item extends { readonly id: Id }>(sorted: readonly Item[]) {
  const sinceUsed = useRef<() => number>(undefined);
  const isAimedAt = useOnClock(() => Number(sinceUsed.current !== undefined && sinceUsed.current() < REST)) === 1;
  const [shown, setShown] = useState(sorted);
  const wanted = isAimedAt ? keepOrder(shown, sorted) : sorted;
  const isSame = wanted.length === shown.length && wanted.every((item, at) => item === shown[at]);
  if (!isSame) setShown(wanted);

  const aim = useMemo(() => {
    const note = () => void (sinceUsed.current = startStopwatch());
    return {
      onPointerMove: note,
      onKeyDown: note,
      onFocus: note,
      onPointerLeave({ currentTarget }: PointerEvent) {
        if (!currentTarget.contains(document.activeElement)) sinceUsed.current = undefined;
      },
      onBlur({ currentTarget, relatedTarget }: FocusEvent) {
        if (!currentTarget.contains(relatedTarget)) sinceUsed.current = undefined;
      },
    };
  }, []);
  return { items: isSame ? shown : wanted, aim };
}
