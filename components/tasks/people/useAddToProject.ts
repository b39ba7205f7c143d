import { useContext } from 'react';
import type { CompanyUser } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { assignProjectUsers } from '#core/services/projects.ts';
import { getTaskQuick } from '#core/services/tasks.ts';
import { changeRow } from '#core/store/lists.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

/**
 * Makes somebody a member of a task's project. The server takes the whole list, so it is asked first who is there now.
 * Says whether that worked; a refusal has been told.
 */
export function useAddToProject() {
  const { batch, setItem, setItemFn } = useContext(StoreContext)!;
  return async (taskId: Task['id'], projectId: Project['id'], personId: CompanyUser['id']) => {
    const newest = await getTaskQuick(taskId);
    const answer = newest.success
      ? await assignProjectUsers(projectId, [...new Set([...newest.project_users.map(({ id }) => id), personId])])
      : newest;
    if (!answer.success) {
      toastFailure(answer, "Couldn't add them to the project.");
      return false;
    }
    const { project_users } = answer;
    batch(() => {
      setItem('projectUsers', project_users);
      setItemFn('projects', (all) =>
        changeRow(all, projectId, () => ({ users: project_users.map((one) => one.pivot) })),
      );
    });
    return true;
  };
}
