import { useState } from 'react';
import { flushSync } from 'react-dom';
import type { Task } from '#core/records/task.ts';

export const rowOf = (id: Task['id']) => document.querySelector<HTMLElement>(`[data-task-id="${CSS.escape(id)}"]`);

/** Which of the listed tasks the keys work on. `order` is how they stand there. */
export function useFeedFocus(order: readonly Task['id'][]) {
  const [chosenId, setFocusedId] = useState<Task['id']>();
  const place = chosenId === undefined ? -1 : order.indexOf(chosenId);

  return {
    /** None once its task has left the list. */
    focusedId: place < 0 ? undefined : chosenId,
    focus: setFocusedId,
    clear() {
      if (document.activeElement?.matches('[data-task-id]')) (document.activeElement as HTMLElement).blur();
      setFocusedId(undefined);
    },
    /** To the next task or the one before; to the first where none has the focus. */
    move(step: 1 | -1) {
      const next = order[place < 0 ? 0 : Math.max(0, Math.min(place + step, order.length - 1))];
      if (next === undefined) return;
      flushSync(() => setFocusedId(next)); // a row out of view is drawn with the focus
      const row = rowOf(next);
      row?.focus({ preventScroll: true });
      const isCalm = matchMedia('(prefers-reduced-motion: reduce)').matches;
      row?.scrollIntoView({ block: 'nearest', behavior: isCalm ? 'auto' : 'smooth' });
    },
  };
}
