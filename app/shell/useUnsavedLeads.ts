import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { useSaveLeft } from '#ui/hooks/useSaveLeft.ts';

/** Saves what was typed of leads and did not get to the server. None need be open. */
export function useUnsavedLeads(): void {
  useSaveLeft(async (hasAny, isLeaving) => {
    if (!hasAny('leadField')) return;
    const { saveLeftFields } = await loadOnDemand(() => import('#core/crm/saveLeftFields.ts'));
    await saveLeftFields(isLeaving);
  });
}
