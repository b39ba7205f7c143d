import { useEffect, useRef } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useDebouncedCallback } from '#ui/hooks/useDebouncedCallback.ts';

/** Calls back when the person's own time has changed, such as in the drawer beside the page or in another window. */
export function useOwnTimeChange(callback: () => void): void {
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  const own = useSelect('timers', (timers) => timers.filter((timer) => sameId(timer.company_user_id, me)));
  const known = useRef(own);
  const tell = useDebouncedCallback(callback); // the server's answer and its event tell of the same change
  useEffect(() => {
    const isChange = known.current !== own && known.current.length > 0; // at first they are loaded
    known.current = own;
    if (isChange) tell();
  }, [own, tell]);
}
