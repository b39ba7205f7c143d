import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { useSaveLeft } from '#ui/hooks/useSaveLeft.ts';

/** Saves what was typed beside invoices and did not get to the server. No invoice need be open. */
export function useUnsavedInvoices(): void {
  useSaveLeft(async (hasAny, isLeaving) => {
    if (!hasAny('invoiceText') && !hasAny('invoiceLine')) return;
    const { saveLeftTexts } = await loadOnDemand(() => import('./edits/saveLeftTexts.ts'));
    await saveLeftTexts(isLeaving);
  });
}
