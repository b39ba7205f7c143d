import { useContext, useMemo, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import { loadProjects } from '#core/services/projects.ts';
import { mergeLoaded } from '#core/store/mergeLoaded.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { useCatchUp } from '#ui/hooks/useCatchUp.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { listProjects } from './strip/listProjects.ts';

/**
 * The projects of the strip. The server is asked for them when the one that the address names is not among those known,
 * and to catch up. A closed one can be in view, too: then the strip shows the others as well.
 */
export function useProjects(namedId: Project['id'] | undefined) {
  const store = useContext(StoreContext)!;
  const known = useSelect('projects', (all) => all);
  const me = useSelect('userData', (userData) => userData);
  const [isInactiveOn, setIsInactiveOn] = useState(false);
  const theirs = useMemo(() => listProjects(known, me), [known, me]);
  const named = theirs.find(({ id }) => sameId(id, namedId));
  const withInactive = isInactiveOn || (named !== undefined && named.status !== 'open');
  const strip = useMemo(
    () => (withInactive ? theirs : theirs.filter(({ status }) => status === 'open')),
    [theirs, withInactive],
  );

  /** The last one that was in view: when it is gone from the list, it was deleted or left. */
  const [seenId, setSeenId] = useState(named?.id);
  if (named && named.id !== seenId) setSeenId(named.id);
  const isMissing = namedId !== undefined && !named && namedId !== seenId;
  const [missingId, setMissingId] = useState(isMissing ? namedId : undefined);
  if (isMissing && namedId !== missingId) setMissingId(namedId);

  const request = useRequest(
    `projects ${withInactive} ${missingId ?? ''}`,
    async (signal) => {
      const before = store.now().projects;
      const isForAll = withInactive || isMissing; // that one may be closed
      const answer = await loadProjects({ include_inactive: isForAll ? 1 : 0 }, signal);
      if (!answer.success || signal.aborted) return answer;
      store.setItemFn('projects', (now) =>
        mergeLoaded({ now, before }, answer.projects, ({ status }) => isForAll || status === 'open'),
      );
      return answer;
    },
    theirs.length > 0 && !isMissing ? NOTHING_NEW : undefined,
  );
  useCatchUp(() => void request.reload());

  return { strip, named, withInactive, setIsInactiveOn, request, isLoading: isMissing && request.isLoading };
}

const NOTHING_NEW = { success: true, projects: [], total_count: 0, section_counts: {}, last_page: 1 } as const;
