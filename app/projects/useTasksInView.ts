/*
 * Fetches a project together with its filtered tasks and puts the answer into the shared store,
 * where other parts of the page read it.
 */
import { useContext } from 'react';
import type { Project } from '#core/records/project.ts';
import { loadProjectTasks } from '#core/services/projects.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import type { TaskFilters } from '#core/tasks/taskFilters.ts';
import { useRequest } from '#ui/loading/useRequest.ts';

/** Loads the project and the first page of its tasks into the store. */
export function useTasksInView(projectId: Project['id'] | undefined, { search, tag, user, status }: TaskFilters) {
  const store = useContext(StoreContext)!;
  // Without a project there is no key. Otherwise a change of project or filter gives another key,
  // and so another request.
  const key = projectId && JSON.stringify([projectId, search, tag, user, status]);
  return useRequest(key, async (signal) => {
    const answer = await loadProjectTasks(projectId!, search, 'priority', 'asc', 1, tag, user, status, signal);
    // An answer that comes after its request was aborted belongs to former filters, and must not
    // overwrite what the store holds by now.
    if (!answer.success || signal.aborted) return answer;
    store.batch(() => {
      store.setItem('selectedProject', answer.project);
      store.setItem('projectUsers', answer.project_users);
      store.setItem('tags', answer.tags);
      store.setItem('tasks', answer.tasks);
      store.setItem('taskUsers', answer.task_users);
    });
    return answer;
  });
}
