import { useState } from 'react';
import { getChangelog } from '#core/services/changelog.ts';
import { useLatest } from '#ui/hooks/useLatest.ts';
import { useEachVisit } from './useEachVisit.ts';

const HALF_AN_HOUR = 30 * 60_000;

/** Whether the product has changes that the person has not seen, and what takes the mark away. */
export function useUnseenChanges(): readonly [hasUnseen: boolean, markSeen: () => void] {
  const [hasUnseen, setHasUnseen] = useState(false);
  const begin = useLatest();
  useEachVisit(async (force) => {
    const isLatest = begin();
    const answer = await getChangelog({ force });
    if (answer.success && isLatest()) setHasUnseen(answer.has_unseen);
  }, HALF_AN_HOUR);
  return [hasUnseen, () => setHasUnseen(false)];
}
