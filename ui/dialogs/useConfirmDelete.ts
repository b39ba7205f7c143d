import { useCallback, useEffect, useRef } from 'react';
import { type ConfirmOptions, confirmDelete } from './confirmDelete.tsx';

/** `confirmDelete` for what is only known while the component is there: its question goes with it. */
export function useConfirmDelete(): (options: ConfirmOptions) => void {
  const withdraw = useRef<() => void>(undefined);
  useEffect(() => () => queueMicrotask(() => withdraw.current?.()), []); // React is still drawing
  return useCallback((options) => {
    // Once it is answered, nothing of what it was about stays here.
    const question = confirmDelete(options, () => {
      if (withdraw.current === question) withdraw.current = undefined;
    });
    withdraw.current = question;
  }, []);
}
