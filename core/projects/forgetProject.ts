import { sameId } from '../lib/sameId.ts';
import type { Project } from '../records/project.ts';
import type { AppStore } from '../store/createAppStore.ts';

/** A project is gone, or out of the person's reach: no page and no list of chats leads to it any more. */
export function unlistProject(store: AppStore, projectId: Project['id']): void {
  const isIt = (id: unknown) => sameId(id as Project['id'], projectId);
  store.batch(() => {
    store.setItemFn('projects', (projects) => projects.filter(({ id }) => !isIt(id)));
    store.setItemFn('chats', (chats) => chats.filter((chat) => !isIt(chat.project_id)));
    if (!isIt(store.now().selectedProject?.id)) return;
    store.setItem('selectedProject', undefined);
    store.setItem('tasks', []);
  });
}

const otherWindows = 'BroadcastChannel' in globalThis ? new BroadcastChannel('lost projects') : undefined;

/** What the person deletes or leaves in another window is gone here, too: no event tells of it. Returns the end of it. */
export function followOtherWindows(store: AppStore): () => void {
  const lose = ({ data }: MessageEvent<Project['id']>) => unlistProject(store, data);
  otherWindows?.addEventListener('message', lose);
  return () => otherWindows?.removeEventListener('message', lose);
}

/** The person has deleted or left a project: it is gone in all their windows, and what is open of it here closes. */
export function forgetProject(store: AppStore, projectId: Project['id']): void {
  otherWindows?.postMessage(projectId);
  store.batch(() => {
    unlistProject(store, projectId);
    const { editProjectId, currentView } = store.now();
    if (sameId(editProjectId, projectId)) store.setItem('editProjectId', undefined);
    if (currentView?.type === 'project' && sameId(currentView.id as Project['id'], projectId))
      store.closeView({ force: true });
  });
}
