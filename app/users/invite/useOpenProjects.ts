/*
 * Gives the open projects from the shared state and fills that state when needed. The answer of
 * the request isn't returned directly: the effect stores it, and the groups are built from the
 * stored projects.
 */
import { useEffect, useMemo } from 'react';
import { startStopwatch } from '#core/lib/clock.ts';
import { loadOnlyProjects } from '#core/services/projects.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { openByClient } from './chooserLines.ts';

/** The company's open projects by client. They are asked for when the page came without any. */
export function useOpenProjects() {
  const { state, setItem } = useAppContext();
  const { projects, projectsAge, isWorkspaceLoading } = state;
  // An empty list alone could mean not loaded yet; with an age it means there are none.
  const isKnown = projectsAge !== undefined || projects.length > 0;
  const { data, failure, reload } = useRequest(isKnown || isWorkspaceLoading ? undefined : 'projects', () =>
    loadOnlyProjects(),
  );
  useEffect(() => {
    if (!data) return;
    setItem('projects', data.projects);
    setItem('projectsAge', startStopwatch());
  }, [data, setItem]);
  const groups = useMemo(() => openByClient(projects), [projects]);
  // Still loading between the answer and its storing, so no empty list flashes up.
  return { data: isKnown ? groups : undefined, isLoading: !isKnown && failure === undefined, failure, reload };
}
