import { useEffectEvent, useLayoutEffect } from 'react';
import type { Draft } from '#core/vault/createDrafts.ts';
import { useVault } from '#core/vault/useVault.ts';

/** Has a lock keep what is typed in a form, for `useOpenedDraft`. `read` gives it, once there is something to lose. */
export function useKeepDraft<Typed extends object>(place: string, read: () => Draft<Typed> | undefined): void {
  const { keepDraft } = useVault();
  const readNow = useEffectEvent(read);
  useLayoutEffect(() => keepDraft(place, () => readNow()), [place, keepDraft]);
}
