import { sameId } from '#core/lib/sameId.ts';
import { unlistProject } from '#core/projects/forgetProject.ts';
import type { Project } from '#core/records/project.ts';
import type { ProjectTasks } from '#core/services/projects.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { changeRow } from '#core/store/lists.ts';
import { SharedMap } from '#core/store/SharedMap.ts';
import type { ProjectRecord } from '../openProject.ts';
import { ownChanges } from './ownChanges.ts';

/** What the server last said of the projects that were edited, by id: a save may end after its editor is closed. */
const records = new SharedMap<ProjectRecord | typeof GONE>();
registerPersonalState(records.clear);

/** Stands for a project that was deleted, or is out of the person's reach by now. */
const GONE = 'gone';

export const projectRecords = {
  subscribe: records.subscribe,
  of(projectId: Project['id']): ProjectRecord | undefined {
    const record = records.now().get(projectId);
    return record === GONE ? undefined : record;
  },
  isGone: (projectId: Project['id']) => records.now().get(projectId) === GONE,

  /** Takes over what the server says of a project, and tells the pages that show it. */
  take(store: AppStore, projectId: Project['id'], record: ProjectRecord): void {
    const { project, project_users, tags } = record;
    records.set([projectId, record]);
    store.batch(() => {
      const users = project_users.map(({ pivot }) => pivot);
      store.setItemFn('projects', (projects) => changeRow(projects, projectId, () => ({ ...project, users })));
      if (!sameId(store.now().selectedProject?.id, projectId)) return;
      store.setItem('selectedProject', project);
      store.setItem('projectUsers', project_users);
      store.setItem('tags', tags);
    });
  },

  change(store: AppStore, projectId: Project['id'], edit: (record: ProjectRecord) => ProjectRecord): void {
    const record = projectRecords.of(projectId);
    if (record) projectRecords.take(store, projectId, edit(record));
  },

  forget: (projectId: Project['id']) => records.set([projectId, undefined]),
};

/** Leaves out the tasks, which belong to the page that lists them. */
export function toRecord({
  tasks: _tasks,
  task_users: _people,
  last_page: _last,
  total_count: _total,
  section_counts: _sections,
  completed_tasks_last_month: _completed,
  title: _title,
  ...record
}: ProjectTasks): ProjectRecord {
  return record;
}

/** The editor says so, with what somebody has written there. All else that was changed is of no use any more. */
export function loseProject(store: AppStore, projectId: Project['id']): void {
  records.set([projectId, GONE]);
  ownChanges.forgetChoices(projectId);
  unlistProject(store, projectId);
}
