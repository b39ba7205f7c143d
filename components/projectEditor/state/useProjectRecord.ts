import { useContext, useEffect, useLayoutEffect, useState, useSyncExternalStore } from 'react';
import { isOutOfReach } from '#core/api/isOutOfReach.ts';
import type { Project } from '#core/records/project.ts';
import type { ServiceSuccess } from '#core/records/result.ts';
import { loadProjectTasks, type ProjectTasks } from '#core/services/projects.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useCatchUp } from '#ui/hooks/useCatchUp.ts';
import { failureText } from '#ui/loading/failureText.ts';
import { useLatestAnswer } from '#ui/loading/useLatestAnswer.ts';
import { useUnlisted } from '../../projects/useUnlisted.ts';
import { projectAt } from './ownChanges.ts';
import { loseProject, projectRecords, toRecord } from './projectRecords.ts';

/** What the server says of a project, kept current while it is edited. */
export function useProjectRecord(projectId: Project['id']) {
  const store = useContext(StoreContext)!;
  const saved = useSyncExternalStore(projectRecords.subscribe, () => projectRecords.of(projectId));
  const isLost = useSyncExternalStore(projectRecords.subscribe, () => projectRecords.isGone(projectId));
  const [failure, setFailure] = useState<string>();
  const { ask, outdate } = useLatestAnswer<ServiceSuccess<ProjectTasks>>(
    projectId,
    (signal) => loadProjectTasks(projectId, '', '', 'asc', 1, '', '', '', signal),
    (answer) => {
      setFailure(answer.success ? undefined : failureText(answer));
      if (answer.success) projectRecords.take(store, projectId, toRecord(answer));
      else if (isOutOfReach(answer)) loseProject(store, projectId);
    },
  );
  // A project that was out of reach may be accessible again when it is reopened.
  useLayoutEffect(() => {
    if (projectRecords.isGone(projectId)) projectRecords.forget(projectId);
  }, [projectId]);
  // An answer under way was asked for before this change.
  useEffect(() => void (saved && outdate(projectId)), [outdate, projectId, saved]);
  useCatchUp(() => void ask());
  // No event tells of what the person saves in another window.
  useEffect(
    () => unsentTexts.onSentElsewhere((place) => void (projectAt(place) === projectId && ask())),
    [projectId, ask],
  );
  useUnlisted(projectId, () => !projectRecords.isGone(projectId) && void ask());
  return {
    saved,
    isGone: isLost,
    failure: saved ? undefined : failure,
    reload() {
      setFailure(undefined);
      void ask();
    },
  };
}
