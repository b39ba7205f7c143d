import { useContext } from 'react';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useSaveLeft } from '#ui/hooks/useSaveLeft.ts';

/** Saves changes of projects that did not get to the server. No project need be open. */
export function useUnsavedProjects(): void {
  const store = useContext(StoreContext)!;
  useSaveLeft(async (hasAny, isLeaving) => {
    if (!hasAny('project')) return;
    const { saveLeftProjects } = await loadOnDemand(() => import('./state/saveLeftProjects.ts'));
    await saveLeftProjects(store, isLeaving);
  });
}
