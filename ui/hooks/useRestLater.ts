import { startTransition, useEffect, useState } from 'react';

/** A list in two steps: first what fits a screen, which can then be used while the rest is drawn. */
export function useRestLater<Entry>(list: readonly Entry[], first: number): readonly Entry[] {
  const [isWhole, setIsWhole] = useState(false);
  useEffect(() => startTransition(() => setIsWhole(true)), []);
  return isWhole || list.length <= first ? list : list.slice(0, first);
}
