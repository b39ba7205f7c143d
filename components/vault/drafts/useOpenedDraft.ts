import { useEffect, useState } from 'react';
import { useVault } from '#core/vault/useVault.ts';
import { toastNotification } from '#ui/toasts/toasts.ts';

/** What was typed at a place of the vault when that was locked, if anything was: its form goes on with it. */
export function useOpenedDraft<Typed extends object>(place: string): Typed | undefined {
  const { openDraft } = useVault();
  const [typed] = useState(() => openDraft(place) as Typed | undefined);
  useEffect(() => {
    if (typed) toastNotification('What you typed is back.', undefined, undefined, { toastId: 'vault draft' });
  }, [typed]);
  return typed;
}
