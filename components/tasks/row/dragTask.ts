import type { DragEvent } from 'react';

interface DragOptions {
  /** The day, "YYYY-MM-DD", that it is dragged out of. */
  readonly from?: string | undefined;
  readonly allowed?: 'move' | 'copyMove';
}

/**
 * For the row or card of a task, or of another entry of the plan, that can be dragged to another day: those that take it
 * read the types "text/taskId" and "text/planFrom".
 */
export const dragTask = (entryId: string, { from, allowed = 'move' }: DragOptions = {}) => ({
  draggable: true,
  onDragStart: ({ dataTransfer, currentTarget: { classList } }: DragEvent<HTMLElement>) => {
    dataTransfer.setData('text/taskId', entryId);
    if (from) dataTransfer.setData('text/planFrom', from);
    dataTransfer.effectAllowed = allowed;
    classList.add('is-in-hand'); // as the browser pictures it now
    setTimeout(() => classList.replace('is-in-hand', 'is-dragged'));
  },
  onDragEnd: ({ currentTarget: { classList } }: DragEvent<HTMLElement>) => classList.remove('is-dragged'),
});
