import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { useSaveLeft } from '#ui/hooks/useSaveLeft.ts';

/** Takes back what was applied to invoices of a client's payment that was never saved. */
export function useLeftParts(): void {
  useSaveLeft(async (hasAny, isLeaving) => {
    if (!hasAny('appliedPart')) return;
    const { takeBackLeftParts } = await loadOnDemand(() => import('./takeBackParts.ts'));
    await takeBackLeftParts(isLeaving);
  });
}
