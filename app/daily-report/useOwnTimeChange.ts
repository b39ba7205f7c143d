import { useEffect, useRef } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useDebouncedCallback } from '#ui/hooks/useDebouncedCallback.ts';

/** Calls back when the person's own time has changed, such as in the drawer beside the page or in another window. */
export function useOwnTimeChange(callback: () => void): void {
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  const own = useSelect('timers', (timers) => timers.filter((timer) => sameId(timer.company_user_id, me)));
  const isLoading = useSelect('isTimersInitialLoading', (isInitialLoading) => isInitialLoading);
  const known = useRef({ own, isLoading });
  const notify = useDebouncedCallback(callback); // the server's answer and its event tell of the same change
  useEffect(() => {
    const { own: former, isLoading: wasLoading } = known.current;
    known.current = { own, isLoading };
    const haveJustCome = wasLoading && !isLoading;
    if (own !== former && !haveJustCome) notify();
  }, [own, isLoading, notify]);
}
