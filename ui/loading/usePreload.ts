import { useEffect } from 'react';
import { whenIdle } from '#core/lib/whenIdle.ts';
import { type Load, preload } from './onDemand.tsx';

/** Fetches the code of what is likely to be opened next, so that it opens at once. */
export function usePreload<Props>(load: Load<Props> | undefined): void {
  useEffect(() => {
    let isWanted = load !== undefined;
    void whenIdle()
      .then(() => (isWanted ? preload(load!) : undefined))
      .catch(() => undefined); // it is loaded again, and a failure told, when somebody opens it
    return () => void (isWanted = false);
  }, [load]);
}
