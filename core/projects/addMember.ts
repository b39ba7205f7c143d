import { sameId } from '../lib/sameId.ts';
import type { CompanyUser } from '../records/person.ts';
import type { Project } from '../records/project.ts';
import { assignProjectUsers, loadProjectDetails } from '../services/projects.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { changeRow } from '../store/lists.ts';

/**
 * Makes somebody a member of a project. The server takes the whole list, so it is asked first who is there now: nobody
 * whom a colleague has added meanwhile drops off.
 */
export async function addMember(store: AppStore, projectId: Project['id'], personId: CompanyUser['id']) {
  const newest = await loadProjectDetails(projectId);
  if (!newest.success) return newest;
  const ids = new Set([...newest.project_users.map(({ id }) => id), personId]);
  const answer = await assignProjectUsers(projectId, [...ids]);
  if (!answer.success) return answer;
  const { project_users } = answer;
  const inView = store.now().selectedProject;
  store.batch(() => {
    if (!inView || sameId(inView.id, projectId)) store.setItem('projectUsers', project_users);
    store.setItemFn('projects', (projects) =>
      changeRow(projects, projectId, () => ({ users: project_users.map(({ pivot }) => pivot) })),
    );
  });
  return answer;
}
