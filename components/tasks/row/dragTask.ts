import type { DragEvent } from 'react';

/** For a row that can be dragged to another day: those that take it read the type "text/taskId". */
export const dragTask = (taskId: string) => ({
  draggable: true,
  onDragStart: ({ dataTransfer, currentTarget: { classList } }: DragEvent<HTMLElement>) => {
    dataTransfer.setData('text/taskId', taskId);
    dataTransfer.effectAllowed = 'move';
    classList.add('is-in-hand'); // as the browser pictures it now
    setTimeout(() => classList.replace('is-in-hand', 'is-dragged'));
  },
  onDragEnd: ({ currentTarget: { classList } }: DragEvent<HTMLElement>) => classList.remove('is-dragged'),
});
