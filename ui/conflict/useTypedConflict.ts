import { useMemo, useSyncExternalStore } from 'react';
import { typedText } from '#core/session/typedText.ts';
import { describePlace } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { type Conflict, conflictBetween } from './conflict.ts';

interface Options {
  readonly isOneLine?: boolean;
  /** For a text that saves itself: so does what the person decides. */
  readonly save?: () => void;
}

/** `place` is where the person's own text is kept; `theirs` what the server says, once that is known. */
export function useTypedConflict(
  place: string,
  theirs: string | undefined,
  { isOneLine = false, save }: Options = {},
): Conflict | undefined {
  const hasConflict = useSyncExternalStore(
    unsentTexts.subscribe,
    () => theirs !== undefined && typedText.isOverrun(place, theirs),
  );
  return useMemo(() => {
    if (!hasConflict || theirs === undefined) return undefined;
    const { name, isFormatted } = describePlace(place)!;
    return conflictBetween({
      name,
      isFormatted,
      isOneLine,
      isUncertain: typedText.read(place)?.from === undefined,
      theirs,
      readMine: () => typedText.read(place)?.text ?? '',
      goOnWith(text) {
        typedText.typeOver(place, theirs, text);
        save?.();
      },
    });
  }, [place, hasConflict, theirs, isOneLine, save]);
}
