import { explained } from '#core/api/explained.ts';
import { turnOfProject } from '#core/projects/turnOfProject.ts';
import type { Project } from '#core/records/project.ts';
import type { ClientProject } from '#core/services/clients.ts';
import { updateProject } from '#core/services/projects.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { changeRow } from '#core/store/lists.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastUndoable } from '#ui/toasts/toasts.ts';

/** Closes a project, which can be undone, or opens it again. `onChanged` is called whenever the server has it. */
export async function setProjectStatus(
  store: AppStore,
  project: ClientProject,
  status: Project['status'],
  onChanged: (status: Project['status']) => void,
): Promise<void> {
  const { id, acronym, name } = project;
  const answer = await inOwnTurn(turnOfProject(id), () => updateProject({ id, acronym, status }));
  if (!answer.success) {
    return toastFailure(explained(answer), `${name} couldn't be ${status === 'closed' ? 'closed' : 'opened again'}.`);
  }
  store.setItemFn('projects', (projects) => changeRow(projects, id, () => ({ status })));
  onChanged(status);
  if (status === 'closed') {
    toastUndoable(`${name} is closed`, () => setProjectStatus(store, project, 'open', onChanged));
  }
}
