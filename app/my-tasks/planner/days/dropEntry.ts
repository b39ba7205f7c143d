import type { DragEvent } from 'react';

/** An entry of the plan, and the planned day that it comes from. */
export type DroppedEntry = readonly [id: string, from: string | undefined];

export function readEntry({ dataTransfer }: DragEvent): DroppedEntry | undefined {
  const id = dataTransfer.getData('text/taskId');
  return id ? [id, dataTransfer.getData('text/planFrom') || undefined] : undefined;
}

/** While something is dragged, only the types of what it carries can be read. */
export function acceptEntry(event: DragEvent): boolean {
  if (!event.dataTransfer.types.includes('text/taskid')) return false;
  event.preventDefault();
  event.dataTransfer.dropEffect = 'move';
  return true;
}

/** Whether a drag has left the element, and not just gone on to something in it. */
export const hasLeft = ({ currentTarget, relatedTarget }: DragEvent) => !currentTarget.contains(relatedTarget as Node);
