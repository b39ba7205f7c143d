import { useMemo } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';
import { splitQuery } from '#core/navigation/viewsInQuery.ts';
import type { Project } from '#core/records/project.ts';
import { NO_FILTERS, readFilters, type TaskFilters, writeFilters } from '#core/tasks/taskFilters.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';

/**
 * The project and the filters as the address names them, so that Back, a reload and a copied link bring them back. To
 * choose a project is a step in the history; all else changes the address in its place.
 */
export function useProjectAddress() {
  const { pathname, search } = useLocation();
  const navigate = useNavigate();
  const { own } = splitQuery(search);
  const query = useMemo(() => new URLSearchParams(own), [own]);
  const filters = useMemo(() => readFilters(query), [query]);

  const replace = useSteadyCallback((change: (query: URLSearchParams) => void) => {
    if (location.pathname === pathname) replaceQuery(change); // else another page is loading, whose address it is by now
  });

  return {
    /** Without what is open over the page. */
    query,
    projectId: query.get('id') || undefined,
    filters,
    replace,
    changeFilters: useSteadyCallback((changes: Partial<TaskFilters>) =>
      replace((now) => writeFilters(now, { ...readFilters(now), ...changes })),
    ),
    choose: useSteadyCallback((id: Project['id']) => {
      const next = new URLSearchParams(location.search);
      const isOther = next.get('id') !== id;
      next.set('id', id);
      writeFilters(next, { ...readFilters(next), tag: NO_FILTERS.tag, user: NO_FILTERS.user });
      void navigate({ search: String(next) }, { replace: !isOther });
    }),
  };
}
