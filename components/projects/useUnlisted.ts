import { useEffect, useEffectEvent, useRef } from 'react';
import { type Id, sameId } from '#core/lib/sameId.ts';
import { useSelect } from '#core/store/useAppContext.ts';

/** Calls back when a project leaves the person's list of projects: it may be gone, or only closed. */
export function useUnlisted(projectId: Id, callback: () => void): void {
  const isListed = useSelect('projects', (projects) => projects.some(({ id }) => sameId(id, projectId)));
  const wasListed = useRef(isListed);
  const call = useEffectEvent(callback);
  useEffect(() => {
    if (wasListed.current && !isListed) call();
    wasListed.current = isListed;
  }, [isListed]);
}
