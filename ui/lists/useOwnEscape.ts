import { useLayoutEffect } from 'react';

/** While something is in hand, Escape puts it back and closes nothing. */
export function useOwnEscape(isActive: boolean): void {
  useLayoutEffect(() => {
    if (!isActive) return;
    const take = (event: KeyboardEvent) => event.key === 'Escape' && event.preventDefault();
    window.addEventListener('keydown', take, true);
    return () => window.removeEventListener('keydown', take, true);
  }, [isActive]);
}
