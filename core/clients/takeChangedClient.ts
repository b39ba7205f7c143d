import { sameId } from '../lib/sameId.ts';
import type { Client } from '../records/client.ts';
import type { Project } from '../records/project.ts';
import type { AppStore } from '../store/createAppStore.ts';

/** Lays what is new of a client over the one in the list. Its projects, which show its name and colour, follow. */
export function takeChangedClient(store: AppStore, changes: Partial<Client> & Pick<Client, 'id'>): void {
  store.batch(() => {
    store.updateItem('clients', changes);
    const client = store.now().clients.find(({ id }) => sameId(id, changes.id));
    if (!client) return;
    const shown = { client_name: client.name, client_color: client.color, client_status: client.status };
    const isOutdated = (project: Project) =>
      sameId(project.client_id, client.id) &&
      (project.client_name !== client.name ||
        project.client_color !== client.color ||
        project.client_status !== client.status);
    store.setItemFn('projects', (projects) =>
      projects.some(isOutdated)
        ? projects.map((project) => (isOutdated(project) ? { ...project, ...shown } : project))
        : projects,
    );
  });
}
