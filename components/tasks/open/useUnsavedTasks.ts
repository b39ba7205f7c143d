import { useContext, useEffect } from 'react';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { partsAt } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useSaveLeft } from '#ui/hooks/useSaveLeft.ts';

/**
 * Saves new tasks, and what was typed into others, that did not get to the server. What other windows save is loaded. No
 * task need be open.
 */
export function useUnsavedTasks(): void {
  const store = useContext(StoreContext)!;
  useEffect(() => {
    const take = async (place: string) => {
      const { takeSentText } = await loadOnDemand(() => import('./takeSentText.ts'));
      await takeSentText(store, place);
    };
    return unsentTexts.onSentElsewhere(
      (place) => void (partsAt('taskText', place) && take(place).catch(() => undefined)), // the next load brings it
    );
  }, [store]);
  useSaveLeft(async (hasAny, isLeaving) => {
    if (hasAny('newTask')) {
      const { writtenTasks } = await loadOnDemand(() => import('../create/writtenTasks.ts'));
      await writtenTasks.finish(store);
    }
    if (hasAny('movedEntries')) {
      const { saveLeftEntries } = await loadOnDemand(() => import('../move/followingEntries.ts'));
      await saveLeftEntries();
    }
    if (hasAny('taskText') || hasAny('newSubtask')) {
      const { saveLeftTexts } = await loadOnDemand(() => import('./saveLeftTexts.ts'));
      await saveLeftTexts(store, isLeaving);
    }
  });
}
