import { useContext } from 'react';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useSaveLeft } from '#ui/hooks/useSaveLeft.ts';

/** Saves what was typed into the note for today and did not get to the server. The drawer need not be open. */
export function useUnsavedNote(): void {
  const store = useContext(StoreContext)!;
  useSaveLeft(async (hasAny) => {
    if (!hasAny('todayNote')) return;
    const { saveTypedNote } = await loadOnDemand(() => import('./todayNote.ts'));
    await saveTypedNote(store);
  });
}
