import { useEffect, useState } from 'react';
import type { Task } from '#core/records/task.ts';
import { loadProjectTasks } from '#core/services/projects.ts';
import { useLatest } from '#ui/hooks/useLatest.ts';

interface Answer {
  readonly projectId: Task['project_id'];
  readonly search: string;
  /** None when they could not be loaded. */
  readonly tasks: readonly Task[] | undefined;
}

const QUIET_MS = 250;

/**
 * The first tasks of a project that fit a search, asked for once typing pauses. Nothing while they are on their way.
 * Those of one member come with the last active ones first.
 */
export function useProjectTasks(
  projectId: Task['project_id'] | undefined,
  search = '',
  member?: number,
): Answer | undefined {
  const [answer, setAnswer] = useState<Answer>();
  const begin = useLatest();
  useEffect(() => {
    if (!projectId) return undefined;
    const isLatest = begin();
    const load = async () => {
      const found = await (member === undefined
        ? loadProjectTasks(projectId, search, '', 'asc', 1, '', '', 'all')
        : loadProjectTasks(projectId, search, 'activity', 'desc', 1, '', member, ''));
      if (isLatest()) setAnswer({ projectId, search, tasks: found.success ? found.tasks : undefined });
    };
    const timer = setTimeout(load, search ? QUIET_MS : 0);
    return () => clearTimeout(timer);
  }, [begin, projectId, search, member]);
  return answer?.projectId === projectId && answer?.search === search ? answer : undefined;
}
