import { useEffect } from 'react';

/** While something typed would be lost, the browser asks whoever closes the window or loads it anew. */
export function useHeldWindow(isHeld: boolean): void {
  useEffect(() => {
    if (!isHeld) return;
    const holdWindow = (event: Event) => event.preventDefault();
    window.addEventListener('beforeunload', holdWindow);
    return () => window.removeEventListener('beforeunload', holdWindow);
  }, [isHeld]);
}
