import { useEffect, useState } from 'react';
import type { Task } from '#core/records/task.ts';
import { loadProjectTasks } from '#core/services/projects.ts';

interface Answer {
  readonly projectId: Task['project_id'];
  readonly search: string;
  /** None when they could not be loaded. */
  readonly tasks: readonly Task[] | undefined;
}

const QUIET_MS = 250;

/** The first tasks of a project that fit a search, asked for once typing pauses. Nothing while they are on their way. */
export function useProjectTasks(projectId: Task['project_id'] | undefined, search = ''): Answer | undefined {
  const [answer, setAnswer] = useState<Answer>();
  useEffect(() => {
    if (!projectId) return undefined;
    let isLate = false;
    const load = async () => {
      const found = await loadProjectTasks(projectId, search, '', 'asc', 1, '', '', 'all');
      if (!isLate) setAnswer({ projectId, search, tasks: found.success ? found.tasks : undefined });
    };
    const timer = setTimeout(load, search ? QUIET_MS : 0);
    return () => {
      clearTimeout(timer);
      isLate = true;
    };
  }, [projectId, search]);
  return answer?.projectId === projectId && answer?.search === search ? answer : undefined;
}
