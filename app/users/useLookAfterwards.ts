import { useEffect, useEffectEvent, useRef } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { ServiceFailure } from '#core/records/result.ts';

/**
 * For a form, to be told how each try has ended: whoever closes it after a lost answer finds the list loaded anew, since the
 * server may have done what it was asked.
 */
export function useLookAfterwards(reload: () => unknown): (failure: ServiceFailure | undefined) => void {
  const isUnsure = useRef(false);
  const look = useEffectEvent(reload);
  useEffect(() => () => void (isUnsure.current && look()), []);
  return (failure) => void (isUnsure.current = failure !== undefined && (isUnsure.current || isUnanswered(failure)));
}
