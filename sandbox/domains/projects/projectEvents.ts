import { membersPresent } from '../../admit.ts';
import type { Call } from '../../call.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import type { ProjectRow } from './projectRecords.ts';
import { projectRecord, visibleProjects } from './projects.ts';

/** Everybody who sees a project on a page now. */
export function readersOfProject({ id }: Pick<ProjectRow, 'id'>, { records }: Pick<Call, 'records'>): CompanyUserRow[] {
  return membersPresent(records).filter((me) => visibleProjects({ records, me }).some((row) => row.id === id));
}

/** Brings a project into the lists of people who did not see it yet, in all their windows. */
export function notifyOfNewProject(project: ProjectRow, call: Call, readers = readersOfProject(project, call)): void {
  for (const me of readers) {
    call.notify(me.user_id, {
      item_type: 'NEW_PROJECT',
      value: JSON.stringify(projectRecord(project, { ...call, me })),
      users_list: [me.user_id],
    });
  }
}
