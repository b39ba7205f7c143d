import { useEffectEvent, useLayoutEffect, useRef } from 'react';
import { useVault } from '#core/vault/useVault.ts';

/**
 * Has a lock keep what is typed in a form, for `useOpenedDraft`. `read` gives it, once there is something to lose. Returns
 * what has to be given each save, with whether it worked: then nothing of it need be kept.
 */
export function useKeepDraft<Typed extends object>(place: string, read: () => Typed | undefined) {
  const { keepDraft } = useVault();
  const saving = useRef<Promise<boolean>>(undefined);
  const readNow = useEffectEvent(() => {
    const typed = read();
    return typed && { typed, saving: saving.current };
  });
  useLayoutEffect(() => keepDraft(place, () => readNow()), [place, keepDraft]);
  return (save: Promise<boolean>): void => {
    saving.current = save.catch(() => false);
    void saving.current.then(() => (saving.current = undefined));
  };
}
