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
 * The projects of the strip, and the one that the address names. The server is asked for them when that one is not among
 * those known, when the closed ones are to be shown, and to catch up.
 */
export function useProjects(namedId: Project['id'] | undefined) {
  const store = useContext(StoreContext)!;
  const known = useSelect('projects', (all) => all);
  const me = useSelect('userData', (userData) => userData);
  const theirs = useMemo(() => listProjects(known, me), [known, me]);
  const named = theirs.find(({ id }) => sameId(id, namedId));

  /** What the person chose; a closed project in view brings the others along. */
  const [choice, setChoice] = useState<boolean>();
  if (choice === false && named?.status === 'open') setChoice(undefined);
  const withInactive = choice ?? (named !== undefined && named.status !== 'open');
  const strip = useMemo(
    () => (withInactive ? theirs : theirs.filter(({ status }) => status === 'open')),
    [theirs, withInactive],
  );

  /** Was in view last: when it is gone, somebody has deleted it or taken the person out of it. */
  const [seenId, setSeenId] = useState(named?.id);
  if (named && named.id !== seenId) setSeenId(named.id);
  const isUnknown = namedId !== undefined && !named && namedId !== seenId;
  const [askedId, setAskedId] = useState(isUnknown ? namedId : undefined);
  if (isUnknown && namedId !== askedId) setAskedId(namedId);

  const request = useRequest(
    `projects ${choice === true} ${askedId}`,
    async (signal) => {
      const before = store.now().projects;
      const isForAll = withInactive || isUnknown; // that one may be closed
      const answer = await loadProjects({ include_inactive: isForAll ? 1 : 0 }, signal);
      if (!answer.success || signal.aborted) return answer;
      const isCovered = ({ status }: Project) => isForAll || status === 'open';
      store.setItemFn('projects', (now) => mergeLoaded({ now, before }, answer.projects, isCovered));
      return answer;
    },
    theirs.length > 0 && !isUnknown ? NOTHING_NEW : undefined,
  );
  useCatchUp(() => void request.reload());

  return {
    strip,
    inView: strip.find(({ id }) => sameId(id, namedId)),
    hasClosed: theirs.length > strip.length,
    withInactive,
    showInactive: setChoice,
    request,
    /** Until it is known whether there is the one that the address names. */
    isLoading: isUnknown && request.isLoading,
  };
}

const NOTHING_NEW = { success: true, projects: [], total_count: 0, section_counts: {}, last_page: 1 } as const;
