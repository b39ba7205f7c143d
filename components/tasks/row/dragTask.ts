import type { DragEvent } from 'react';

interface DragOptions {
  /** The planned day that it comes from. */
  readonly from?: string;
  readonly effect?: DataTransfer['effectAllowed'];
}

/** For what can be dragged to another day, a task or another entry of the plan: days read the type "text/taskId". */
export const dragTask = (id: string, { from, effect = 'move' }: DragOptions = {}) => ({
  draggable: true,
  onDragStart: (event: DragEvent<HTMLElement>) => {
    // On phones a long press would begin it, where one only means to scroll or to read.
    if (window.matchMedia('(pointer: coarse)').matches) return event.preventDefault();
    const { dataTransfer, currentTarget } = event;
    const { classList } = currentTarget;
    dataTransfer.setData('text/taskId', id);
    if (from) dataTransfer.setData('text/planFrom', from);
    dataTransfer.effectAllowed = effect;
    classList.add('is-in-hand'); // as the browser pictures it now
    setTimeout(() => classList.replace('is-in-hand', 'is-dragged'));
  },
  onDragEnd: ({ currentTarget: { classList } }: DragEvent<HTMLElement>) => classList.remove('is-dragged'),
});
