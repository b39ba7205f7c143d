import { useState } from 'react';
import { flushSync } from 'react-dom';
import type { Task } from '#core/records/task.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { type FeedPlace, stepFrom } from './stepFrom.ts';

export const rowOf = (id: Task['id']) => document.querySelector<HTMLElement>(`[data-task-id="${CSS.escape(id)}"]`);

/** Which of the listed tasks the keys work on. `order` is how they stand there. */
export function useFeedFocus(order: readonly Task['id'][]) {
  const [place, setPlace] = useState<FeedPlace>();
  const focus = useSteadyCallback((id: Task['id']) => {
    if (id !== place?.id) setPlace({ id, order });
  });

  return {
    /** None once its task has left the list. */
    focusedId: place && order.includes(place.id) ? place.id : undefined,
    focus,
    clear() {
      if (document.activeElement?.matches('[data-task-id]')) (document.activeElement as HTMLElement).blur();
      setPlace(undefined);
    },
    /** To the next task or the one before; to the first where none had the focus. */
    move(step: 1 | -1) {
      const next = place ? stepFrom(place, step, order) : order[0];
      if (next === undefined) return;
      flushSync(() => setPlace({ id: next, order })); // a row out of view is drawn with the focus
      const row = rowOf(next);
      row?.focus({ preventScroll: true });
      const isCalm = matchMedia('(prefers-reduced-motion: reduce)').matches;
      row?.scrollIntoView({ block: 'nearest', behavior: isCalm ? 'auto' : 'smooth' });
    },
  };
}
