import { useEffect, useState, useSyncExternalStore } from 'react';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { typedAt } from './useMessageDraft.ts';

/** Milliseconds without a new letter. */
const PAUSE = 2000;

/**
 * Whether somebody is still writing in a room that has just been closed. The field stays until they pause: their next
 * letters would go nowhere.
 */
export function useIsWriting(place: string, isClosed: boolean): boolean {
  /** Where the field was open last. */
  const [open, setOpen] = useState<string>();
  const now = !isClosed || open === place ? place : undefined;
  if (open !== now) setOpen(now);
  const text = useSyncExternalStore(unsentTexts.subscribe, () => (isClosed ? typedAt(place) : ''));
  const isWriting = isClosed && now !== undefined;
  useEffect(() => {
    if (!isWriting) return;
    const pausing = setTimeout(() => setOpen(undefined), PAUSE);
    return () => clearTimeout(pausing);
  }, [isWriting, text]);
  return isWriting;
}
