import { type DragEvent, useState } from 'react';
import { containsFiles } from '#core/lib/files.ts';
import { droppedFiles } from './droppedFiles.ts';

/** Whether files are dragged over an element, and its handlers, which take them. An element inside it may take them first. */
export function useFileDrop(onFiles: (files: readonly File[]) => void) {
  const [isDraggedOver, setIsDraggedOver] = useState(false);
  const onDrag = (event: DragEvent) => {
    const isTaken = event.defaultPrevented;
    if (!containsFiles(event)) return;
    event.preventDefault(); // else the browser would open them
    setIsDraggedOver(event.type !== 'drop' && !isTaken);
    if (event.type !== 'drop' || isTaken) return;
    const files = droppedFiles(event);
    if (files.length > 0) onFiles(files);
  };
  return {
    isDraggedOver,
    dropProps: {
      onDragEnter: onDrag,
      onDragOver: onDrag,
      onDrop: onDrag,
      onDragLeave: ({ currentTarget, relatedTarget }: DragEvent) => {
        if (!currentTarget.contains(relatedTarget as Node | null)) setIsDraggedOver(false);
      },
    },
  };
}
