import { useContext, useEffect, useEffectEvent } from 'react';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { registerSender } from '#core/session/sendUnsentTexts.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useReconnect } from '#ui/hooks/useReconnect.ts';

/** Saves changes of projects that a closed program has left, and others as soon as the server can be reached again. */
export function useUnsavedProjects(): void {
  const store = useContext(StoreContext)!;
  const save = async (isLeaving: boolean) => {
    await unsentTexts.whenRead();
    if (![...unsentTexts.now().keys()].some((place) => place.startsWith('project '))) return;
    const { saveLeftProjects } = await loadOnDemand(() => import('./state/saveLeftProjects.ts'));
    await saveLeftProjects(store, isLeaving);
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
