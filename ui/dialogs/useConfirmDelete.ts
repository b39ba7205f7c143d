import { useCallback, useEffect, useRef } from 'react';
import { type ConfirmOptions, confirmDelete } from './confirmDelete.tsx';

/** `confirmDelete` for what is only known while the component is there: its question goes with it. */
export function useConfirmDelete(): (options: ConfirmOptions) => void {
  const withdraw = useRef(() => {});
  useEffect(() => () => queueMicrotask(withdraw.current), []); // React is still drawing
  return useCallback((options) => void (withdraw.current = confirmDelete(options)), []);
}
