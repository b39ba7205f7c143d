import { useEffect, useEffectEvent, useRef } from 'react';
import { type Id, sameId } from '#core/lib/sameId.ts';
import { useSelect } from '#core/store/useAppContext.ts';

/** Milliseconds. What the person closes together with its project has faded out by then, and has nothing to ask. */
const CLOSING_MS = 1000;

/** Calls back when a project has left the person's list of projects: it may be gone, or only closed. */
export function useUnlisted(projectId: Id, callback: () => void): void {
  const isListed = useSelect('projects', (projects) => projects.some(({ id }) => sameId(id, projectId)));
  const wasListed = useRef(false);
  const call = useEffectEvent(callback);
  useEffect(() => {
    if (isListed) wasListed.current = true;
    if (isListed || !wasListed.current) return undefined;
    const calling = setTimeout(() => call(), CLOSING_MS);
    return () => clearTimeout(calling);
  }, [isListed]);
}
