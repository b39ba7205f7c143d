/*
 * Removes a project by marking it and its tasks as deleted, while its integrations and shared
 * vault rows are taken out of the records. The refusal for the support project comes before the
 * first change, so a refused request leaves everything as it was. Running timers and the followers
 * of the project's chat are notified at the end, when the project already carries its mark.
 */
import { type Call, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { SUPPORT_PROJECT } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import { notifyFollowers } from '../chat/notifyFollowers.ts';
import { notifyOfTasks } from '../tasks/taskEvents.ts';
import { notifyOfTimers } from '../time/changeTimers.ts';
import { removeIntegrations } from './integrations.ts';
import type { ProjectRow } from './projectRecords.ts';
import { findProject } from './projects.ts';

export const projectRemoval: Routes = {
  // Its tasks, contracts, chats and vault go with it. The time that was tracked stays, on its terms, to be billed and paid.
  'DELETE projects/<id>': {
    for: 'owners',
    answer(call) {
      const project = findProject(call.path.id, call);
      if (project.id === SUPPORT_PROJECT) throw new Refusal(422, 'Support tickets come here, so this project stays.');
      // One moment for the project and its tasks, so that they carry the same time.
      const deleted_at = serverTime(call.clock.now());
      removeTasks(project, deleted_at, call);
      removeVault(project, call);
      const { records } = call;
      removeIntegrations(({ project_id }) => project_id === project.id, records);
      // The marked row stays in the list, so that a repeated request from the same company to
      // create it is refused with 409 and does not make it anew.
      change(records.projects, project, { deleted_at });
      // Time goes on, and leads nowhere now.
      notifyOfTimers(
        records.timers.filter((row) => row.project_id === project.id && row.status === 'running'),
        call,
      );
      notifyFollowers({ chat_type: 'project', chat_id: project.id }, call);
      return {};
    },
  },
};

/**
 * Tasks that were deleted earlier keep their own time and are not announced again. The rows that
 * change returns, already marked, are what notifyOfTasks gets.
 */
function removeTasks(project: ProjectRow, deleted_at: string, call: Call): void {
  const { tasks } = call.records;
  const here = tasks.filter((task) => task.project_id === project.id && !task.deleted_at);
  notifyOfTasks(
    here.map((task) => change(tasks, task, { deleted_at })),
    call,
  );
}

/** All that its keys open. Items of people's own vaults only lose their project. */
function removeVault({ id }: ProjectRow, { records }: Call): void {
  // A row with null belongs to no project and counts as elsewhere, so it stays.
  const isElsewhere = (row: { readonly project_id: string | null }) => row.project_id !== id;
  records.vaultKeys = records.vaultKeys.filter(isElsewhere);
  records.vaultRequests = records.vaultRequests.filter(isElsewhere);
  records.vaultItems = records.vaultItems.filter(isElsewhere);
  records.resourceVaults = records.resourceVaults.filter(isElsewhere);
  records.personalEntries = records.personalEntries.filter(isElsewhere);
  records.personalVaultItems = records.personalVaultItems.map((row) =>
    isElsewhere(row) ? row : { ...row, project_id: null },
  );
}
