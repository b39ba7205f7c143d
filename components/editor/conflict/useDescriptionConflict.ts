import { useMemo, useSyncExternalStore } from 'react';
import { typedText } from '#core/session/typedText.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';

/** What somebody else has made of a description that the person is writing, and the two ways on. */
export interface Conflict {
  readonly keepMine: () => void;
  /** Asks first. */
  readonly useTheirs: () => void;
}

/** `place` is where the person's own is kept; `theirs` what the server says, once that is known. */
export function useDescriptionConflict(place: string, theirs: string | undefined): Conflict | undefined {
  const hasConflict = useSyncExternalStore(
    unsentTexts.subscribe,
    () => theirs !== undefined && typedText.isOverrun(place, theirs),
  );
  return useMemo(() => {
    if (!hasConflict || theirs === undefined) return undefined;
    return {
      keepMine: () => typedText.typeOver(place, theirs),
      async useTheirs() {
        const isSure = await confirmed({
          title: 'Use their version?',
          message: 'Your unsaved description will be replaced by theirs. This cannot be undone.',
          confirmLabel: 'Use theirs',
        });
        if (isSure) typedText.forget(place);
      },
    };
  }, [place, hasConflict, theirs]);
}
