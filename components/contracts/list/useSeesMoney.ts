import type { MoneyKind } from '#core/records/amount.ts';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';

/** Whether the person may read amounts of contracts now: owners may, unless they hide them from who looks on. */
export function useSeesMoney(): (kind: MoneyKind) => boolean {
  const { isAdmin, hides } = usePresentationMode();
  return (kind) => isAdmin && !hides(kind);
}
