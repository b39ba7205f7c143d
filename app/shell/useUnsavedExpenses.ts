import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { useSaveLeft } from '#ui/hooks/useSaveLeft.ts';

/** Saves notes of expenses that did not get to the server. The list need not be open. */
export function useUnsavedExpenses(): void {
  useSaveLeft(async (hasAny, isLeaving) => {
    if (!hasAny('expenseNote')) return;
    const { saveLeftNotes } = await loadOnDemand(() => import('#core/expenses/saveLeftNotes.ts'));
    await saveLeftNotes(isLeaving);
  });
}
