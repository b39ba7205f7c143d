import type { Project, ProjectUser } from '#core/records/project.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import type { ProjectRecord } from '../openProject.ts';
import { type Bases, editedProject, listChange } from './changes.ts';
import { ownChanges } from './ownChanges.ts';
import { projectRecords } from './projectRecords.ts';
import { projectSaves, saveSoon } from './saveProject.ts';

/** What the person's changes of a project are told from. */
export const basesOf = (projectId: Project['id'], record: ProjectRecord): Bases =>
  [{}, ...projectSaves.underWay(projectId)].map((sent) => editedProject(record, sent));

/** Company user ids of who is in a project, with the latest choices. */
export function memberIdsOf(projectId: Project['id']): readonly number[] {
  const record = projectRecords.of(projectId);
  return record ? editedProject(record, ownChanges.of(projectId)).assigned : [];
}

/** Sets who is to be in a project, also when its editor is closed. Who is put back has the rate of `former` again. */
export function changeMembers(
  store: AppStore,
  projectId: Project['id'],
  ids: readonly number[],
  former?: ProjectUser,
): void {
  const record = projectRecords.of(projectId);
  if (!record) return;
  const before = basesOf(projectId, record).map(({ assigned }) => assigned);
  const change = listChange(before, ids);
  const known = ownChanges.of(projectId).assigned?.former ?? [];
  const back = [...known, ...(former ? [former] : [])].filter((one) => change?.added.includes(one.company_user_id));
  ownChanges.set(projectId, 'assigned', change && { ...change, ...(back.length > 0 && { former: back }) });
  saveSoon(store, projectId);
}
