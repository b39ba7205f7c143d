import { useEffect } from 'react';
import type { Timer } from '#core/records/timer.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useDebouncedCallback } from '#ui/hooks/useDebouncedCallback.ts';

/** Calls back when time that a list has as reviewed waits for a review again: somebody has changed it meanwhile. */
export function useEndedReview(listed: readonly Timer[] | undefined, callback: () => void): void {
  const ended = useSelect('timers', (timers) => {
    const waiting = new Set(timers.filter((timer) => !isReviewed(timer)).map(({ id }) => String(id)));
    return listed?.filter((timer) => isReviewed(timer) && waiting.has(String(timer.id))).map(({ id }) => id) ?? [];
  });
  // Whoever ends a review in the list itself has it there a moment after the event.
  const tell = useDebouncedCallback(() => ended.length > 0 && callback());
  useEffect(() => tell(), [ended, tell]);
}

const isReviewed = ({ reviewed_by_company_user_id }: Timer) => Boolean(reviewed_by_company_user_id);
