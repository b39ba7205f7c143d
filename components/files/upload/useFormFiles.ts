import { useCallback, useLayoutEffect, useMemo, useRef, useState } from 'react';
import type { Attachment } from '#core/records/attachment.ts';
import { type ChosenFile, isChosen, type ListedFile } from './chosenFile.ts';
import type { SetFiles } from './useUploads.ts';

/** The part of a form that outlives the page. */
export interface FormFiles {
  /** Those that are stored. */
  readonly files: readonly Attachment[];
  /** Names of the others, which stay behind when the page ends. */
  readonly unstored: readonly string[];
}

export const NO_FILES: FormFiles = { files: [], unstored: [] };

/** The files of a form that is kept with `useFormDraft`, with those of this machine that are still being stored. */
export function useFormFiles({ files: stored, unstored }: FormFiles, change: (changes: FormFiles) => void) {
  const [pending, setPending] = useState<readonly ChosenFile[]>([]);
  const files = useMemo((): readonly ListedFile[] => [...stored, ...pending], [stored, pending]);
  const latest = useRef({ files, change });
  useLayoutEffect(() => void (latest.current = { files, change }));

  /** May be called long after it was handed out: uploads take their time. */
  const setFiles: SetFiles = useCallback((changeFiles) => {
    const next = changeFiles(latest.current.files);
    latest.current.files = next;
    const chosen = next.filter(isChosen);
    setPending(chosen);
    latest.current.change({
      files: next.filter((file) => !isChosen(file)),
      unstored: chosen.map(({ name }) => name),
    });
  }, []);
  return { files, setFiles, lost: pending.length === 0 ? unstored : [] };
}
