import { useEffect, useRef } from 'react';
import { writeStored } from '#core/lib/storage.ts';
import type { Project } from '#core/records/project.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

export const LAST_PROJECT = 'lastProjectId';
export const LAST_TASK = 'lastTaskId';

/** Remembers the project in view and the task that is open over it, for a visit whose address names none. */
export function useLastIds(projectId: Project['id'] | undefined): void {
  const { editTaskId, currentView } = useAppContext().state;
  const taskId = editTaskId ?? (currentView?.type === 'task' ? currentView.id : undefined);
  const former = useRef(taskId);

  useEffect(() => {
    if (projectId) writeStored(LAST_PROJECT, projectId);
  }, [projectId]);
  useEffect(() => {
    if (taskId || former.current) writeStored(LAST_TASK, String(taskId ?? '')); // one that was closed stays closed
    former.current = taskId;
  }, [taskId]);
}
