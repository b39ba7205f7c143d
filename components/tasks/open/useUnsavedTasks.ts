import { useContext, useEffect, useEffectEvent } from 'react';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { registerSender } from '#core/session/sendUnsentTexts.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useReconnect } from '#ui/hooks/useReconnect.ts';

/**
 * Saves new tasks, and what was typed into others, that did not get to the server: at the start, what a closed program has
 * left, and as soon as the server can be reached again. No task need be open.
 */
export function useUnsavedTasks(): void {
  const store = useContext(StoreContext)!;
  const save = async (isLeaving: boolean) => {
    await unsentTexts.whenRead();
    const has = (start: string) => [...unsentTexts.now().keys()].some((place) => place.startsWith(start));
    if (has('new task ')) {
      const { writtenTasks } = await loadOnDemand(() => import('../create/writtenTasks.ts'));
      await writtenTasks.finish(store);
    }
    if (has('moved entries ')) {
      const { saveLeftEntries } = await loadOnDemand(() => import('../move/followingEntries.ts'));
      await saveLeftEntries();
    }
    if (has('task ')) {
      const { saveLeftTexts } = await loadOnDemand(() => import('./saveLeftTexts.ts'));
      await saveLeftTexts(store, isLeaving);
    }
  };
  const saveLeft = () => void save(false).catch(() => undefined); // without its code, the next start tries again
  useReconnect(saveLeft);
  const onStart = useEffectEvent(saveLeft);
  const onEnd = useEffectEvent(() => save(true));
  useEffect(() => {
    onStart();
    return registerSender(() => onEnd());
  }, []);
}
