import { useEffect, useMemo, useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';
import { splitQuery } from '#core/navigation/viewsInQuery.ts';
import type { Project } from '#core/records/project.ts';
import { NO_FILTERS, readFilters, type TaskFilters, writeFilters } from '#core/tasks/taskFilters.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';

export type ProjectAddress = ReturnType<typeof useProjectAddress>;

/** What an address asks for once, or tells of the way there. */
const PASSING_KEYS = ['newTask', 'import', 'from'];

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
  const [timesAgain, setTimesAgain] = useState(0);

  const replace = useSteadyCallback((change: (query: URLSearchParams) => void) => {
    if (location.pathname === pathname) replaceQuery(change); // else another page is loading, whose address it is by now
  });

  useEffect(() => {
    replace((now) => {
      writeFilters(now, readFilters(now)); // as it says by now: `filters` may lag behind it
      for (const key of PASSING_KEYS) now.delete(key);
    });
  }, [filters, replace]);

  return {
    /** Without what is open over the page. */
    query,
    projectId: query.get('id') || undefined,
    filters,
    changeFilters: useSteadyCallback((changes: Partial<TaskFilters>) =>
      replace((now) => writeFilters(now, { ...readFilters(now), ...changes })),
    ),
    /** Changes the query without a step in the history. */
    replace,
    /** How often somebody has chosen the project that was in view already. */
    timesAgain,
    /** Goes on with another project, in whose tasks neither the tag nor the person need occur. */
    choose: useSteadyCallback((id: Project['id']) => {
      const next = new URLSearchParams(location.search);
      const isOther = next.get('id') !== id;
      if (!isOther) setTimesAgain((times) => times + 1);
      nameProject(next, id);
      void navigate({ search: String(next) }, { replace: !isOther });
    }),
  };
}

/** Puts another project into a query. */
export function nameProject(query: URLSearchParams, id: Project['id']): void {
  query.set('id', id);
  query.delete('edit');
  writeFilters(query, { ...readFilters(query), tag: NO_FILTERS.tag, user: NO_FILTERS.user });
}
