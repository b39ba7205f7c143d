import type { Task } from '#core/records/task.ts';
import { loadProjectTasks } from '#core/services/projects.ts';
import { pause } from '#ui/loading/pause.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

const QUIET_MS = 250;

/**
 * The first tasks of a project that fit a search, asked for once typing pauses. Those of one member come with the
 * last active ones first.
 */
export function useProjectTasks(projectId: Task['project_id'] | undefined, search = '', member?: number) {
  return useRequest(projectId ? JSON.stringify([projectId, search, member]) : undefined, async (signal) => {
    if (search) await pause(QUIET_MS, signal);
    return member === undefined
      ? loadProjectTasks(projectId!, search, '', 'asc', 1, '', '', 'all', signal)
      : loadProjectTasks(projectId!, search, 'activity', 'desc', 1, '', member, '', signal);
  });
}
