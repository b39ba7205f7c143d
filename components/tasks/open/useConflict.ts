/*
 * Watches whether the description being typed stands on a text that the loaded record no longer
 * has, and offers a choice while it does.
 */
import { useMemo, useSyncExternalStore } from 'react';
import type { Task } from '#core/records/task.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import type { OpenTask } from './openTask.ts';
import { forgetText, isOverrun, typeOver } from './typedTexts.ts';

/** What somebody else has made of the description that the person is writing, and the two ways on. */
export function useConflict(id: Task['id'], saved: Task | undefined): OpenTask['conflict'] {
  const theirs = saved?.detail ?? '';
  // Before the record is loaded, `theirs` is just "", which is no colleague's text, so nothing is
  // compared until then.
  const hasConflict = useSyncExternalStore(unsentTexts.subscribe, () => saved !== undefined && isOverrun(id, theirs));
  // The handlers hold on to `theirs`, so a newer text of the colleague has to give new ones.
  return useMemo(() => {
    if (!hasConflict) return undefined;
    return {
      keepMine: () => typeOver(id, theirs),
      async useTheirs() {
        const isSure = await confirmed({
          title: 'Use their version?',
          message: 'Your unsaved description will be replaced by theirs. This cannot be undone.',
          confirmLabel: 'Use theirs',
        });
        if (isSure) forgetText(id, 'detail');
      },
    };
  }, [id, hasConflict, theirs]);
}
