import { startTransition, useEffect, useState } from 'react';

/**
 * A list in two steps: first what the window has room for, which can then be used while the rest is drawn. Rows have at
 * least so many pixels.
 */
export function useRestLater<Entry>(list: readonly Entry[], rowHeight: number): readonly Entry[] {
  const [isWhole, setIsWhole] = useState(false);
  useEffect(() => startTransition(() => setIsWhole(true)), []);
  const first = Math.ceil(window.innerHeight / rowHeight);
  return isWhole || list.length <= first ? list : list.slice(0, first);
}
