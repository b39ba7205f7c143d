import type { DragEvent } from 'react';
import { toastError } from '#ui/toasts/toasts.ts';

/** What was dropped. Browsers pass a folder for a file as well, though nobody can read it: that is told. */
export function droppedFiles({ dataTransfer }: DragEvent): readonly File[] {
  const items = [...dataTransfer.items].filter(({ kind }) => kind === 'file');
  const files = [...dataTransfer.files].filter((_, at) => !items[at]?.webkitGetAsEntry()?.isDirectory);
  if (files.length < dataTransfer.files.length) toastError("A folder can't be added. Drop the files that are in it.");
  return files;
}
