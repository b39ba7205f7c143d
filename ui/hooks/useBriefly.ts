import { useCallback, useEffect, useState } from 'react';
import { present } from '#core/lib/clock.ts';

/** For what a button says for a while after it was pressed, such as "Copied". */
export function useBriefly(ms: number): readonly [isShown: boolean, show: () => void] {
  const [since, setSince] = useState<number>();
  useEffect(() => {
    if (since === undefined) return;
    const timer = setTimeout(() => setSince(undefined), ms);
    return () => clearTimeout(timer);
  }, [since, ms]);
  return [since !== undefined, useCallback(() => setSince(present()), [])];
}
