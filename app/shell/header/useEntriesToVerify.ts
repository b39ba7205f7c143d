import { useState } from 'react';
import { getChangelogPending } from '#core/services/changelog.ts';
import { useLatest } from '#ui/hooks/useLatest.ts';
import { useEachVisit } from './useEachVisit.ts';

const FIVE_MINUTES = 5 * 60_000;

/** How many entries of the changelog wait for the operators. */
export function useEntriesToVerify(isOperator: boolean): number {
  const [count, setCount] = useState(0);
  const begin = useLatest();
  useEachVisit(
    async (force) => {
      const isLatest = begin();
      const answer = await getChangelogPending({ force });
      if (answer.success && typeof answer.count === 'number' && isLatest()) setCount(answer.count);
    },
    FIVE_MINUTES,
    isOperator,
  );
  return count;
}
