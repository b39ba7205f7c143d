import { useContext, useEffect, useEffectEvent, useMemo, useState } from 'react';
import { startStopwatch } from '#core/lib/clock.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import { loadProjects } from '#core/services/projects.ts';
import { mergeLoaded } from '#core/store/mergeLoaded.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { whenWorkspaceLoaded } from '#core/store/whenWorkspaceLoaded.ts';
import { useCatchUp } from '#ui/hooks/useCatchUp.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { toastWarning } from '#ui/toasts/toasts.ts';
import { listProjects } from './strip/listProjects.ts';

/**
 * The projects of the strip, and the one that the address names. The workspace's load brings them; the server is
 * asked for them again when that one is not among those known, when the closed ones are to be shown, and to catch up.
 */
export function useProjects(namedId: Project['id'] | undefined) {
  const store = useContext(StoreContext)!;
  const known = useSelect('projects', (all) => all);
  const me = useSelect('userData', (userData) => userData);
  const theirs = useMemo(() => listProjects(known, me), [known, me]);
  /** Was in view last: when it is gone, somebody has deleted it or taken the person out of it. */
  const [seenId, setSeenId] = useState<Project['id']>();
  // An address that names none, such as the plain one of the page, leaves it there.
  const sought = theirs.find(({ id }) => sameId(id, namedId ?? seenId));
  if (sought && sought.id !== seenId) setSeenId(sought.id);

  /** What the person chose; a closed project in view brings the others along. */
  const [choice, setChoice] = useState<boolean>();
  if (choice === false && sought?.status === 'open') setChoice(undefined);
  const withInactive = choice ?? (sought !== undefined && sought.status !== 'open');
  const strip = useMemo(
    () => (withInactive ? theirs : theirs.filter(({ status }) => status === 'open')),
    [theirs, withInactive],
  );

  const isUnknown = namedId !== undefined && !sought && namedId !== seenId;
  const [askedId, setAskedId] = useState(isUnknown ? namedId : undefined);
  if (isUnknown && namedId !== askedId) setAskedId(namedId);

  const request = useRequest(
    `projects ${choice === true} ${askedId}`,
    async (signal) => {
      if (store.now().isWorkspaceLoading && !withInactive) {
        await whenWorkspaceLoaded(store);
        const { projects, userData } = store.now();
        const loaded = listProjects(projects, userData);
        const isEnough = askedId === undefined ? loaded.length > 0 : loaded.some(({ id }) => sameId(id, askedId));
        if (isEnough) return NOTHING_NEW;
      }
      const before = store.now().projects;
      const isForAll = withInactive || isUnknown; // that one may be closed
      const answer = await loadProjects({ include_inactive: isForAll ? 1 : 0 }, signal);
      if (!answer.success || signal.aborted) return answer;
      const isCovered = ({ status }: Project) => isForAll || status === 'open';
      store.setItemFn('projects', (now) => mergeLoaded({ now, before }, answer.projects, isCovered));
      store.setItem('projectsAge', startStopwatch());
      const isInView = ({ id }: Project) => sameId(id, seenId);
      const inView = before.find(isInView);
      if (inView && !store.now().projects.some(isInView))
        toastWarning(`“${inView.name}” is no longer among your open projects.`);
      return answer;
    },
    theirs.length > 0 && !isUnknown ? NOTHING_NEW : undefined,
  );
  const age = useSelect('projectsAge', (passed) => passed);
  useCatchUp(() => void request.reload(), { sinceLoad: request.failure ? undefined : age });
  // No event tells that a project was deleted, but its tasks go with it.
  const isEmptied = useSelect('tasks', (tasks) => tasks.length > 0 && tasks.every(({ deleted_at }) => deleted_at));
  const seeWhatIsLeft = useEffectEvent(() => void request.reload());
  useEffect(() => {
    if (isEmptied) seeWhatIsLeft();
  }, [isEmptied]);

  return {
    strip,
    inView: sought && strip.includes(sought) ? sought : undefined,
    hasClosed: theirs.length > strip.length,
    withInactive,
    showInactive: setChoice,
    request,
    /** The address names one that was never in view and isn't among those known. */
    isUnknown,
    /** Whether there is the one that the address names. */
    isUnsure: isUnknown && request.data === undefined,
  };
}

const NOTHING_NEW = { success: true, projects: [], total_count: 0, section_counts: {}, last_page: 1 } as const;
