/*
 * Moves a task and its sub-tasks to another project together with the vault entries of their
 * files. The request is checked first, then the rows for the new and the former place are worked
 * out, and only then are records written. The sender has to seal the logins anew, since the server
 * stores them without opening them.
 */
import { sameId } from '#core/lib/sameId.ts';
import type { StoredEntry } from '#core/records/vault.ts';
import { type Call, invalid, type Routes } from '../../call.ts';
import { findProject } from '../projects/projects.ts';
import { changeTask } from '../tasks/taskChanges.ts';
import { vaultsOf } from '../tasks/taskFiles.ts';
import { findTask } from '../tasks/tasks.ts';
import { findOpenVault, refuse } from './vaultAccess.ts';
import { isAt } from './vaultPlaces.ts';
import type { ResourceVaultRow } from './vaultRecords.ts';

interface Update {
  readonly file_id: number | string;
  readonly vault_logins: readonly StoredEntry[];
}

export const moveWithVault: Routes = {
  // The logins of its files come along, sealed for the people of the new project: all of them, or nothing moves.
  'POST tasks/<id>/move-with-vault': {
    for: 'signed-in',
    needs: ['new_project_id'],
    answer(call) {
      const { records, sent } = call;
      const task = findTask(call.path.id, call);
      const project = findProject(sent.new_project_id, call);
      if (task.parent_task_id) throw invalid({ new_project_id: ['A sub-task moves with its task.'] });
      if (project.id === task.project_id) return {};

      const updates = readUpdates(call);
      const moving = records.tasks.filter((row) => row.id === task.id || row.parent_task_id === task.id);
      const vaults = moving.flatMap((row) => vaultsOf(row, records));
      // Both vaults have to be open to the person, but only if a file has a vault row; otherwise
      // no key is asked for.
      if (vaults.length > 0) {
        findOpenVault(task.project_id, call);
        findOpenVault(project.id, call);
      }
      const moved = vaults.map((row): ResourceVaultRow => {
        // A file without an update counts as an empty list, which passes only if its row holds no
        // logins: 0 sent against 1 stored ends in 409.
        const { vault_logins = [] } = updates.find(({ file_id }) => sameId(file_id, row.resource_id)) ?? {};
        if (vault_logins.length !== row.vault_logins.length) {
          refuse(409, 'The logins of this task have changed meanwhile. Open it again before you move it.');
        }
        const plain = row.vault_notes.filter((note) => !note.encrypted);
        // An earlier move may have left sealed notes at the destination; they join the plain ones
        // that travel.
        const there = records.resourceVaults.find((other) => isAt(other, { ...row, project_id: project.id }));
        return { ...row, project_id: project.id, vault_logins, vault_notes: [...plain, ...(there?.vault_notes ?? [])] };
      });
      // Sealed notes stay behind until they come sealed anew, so that they are not lost in between.
      const left = vaults.map((row) => ({
        ...row,
        vault_logins: [],
        vault_notes: row.vault_notes.filter((note) => note.encrypted),
      }));
      // Matches rows at the old and the new place alike, so that neither is left with two rows
      // once the new ones are added.
      const isReplaced = (row: ResourceVaultRow) => [...moved, ...left].some((other) => isAt(row, other));
      records.resourceVaults = [...records.resourceVaults.filter((row) => !isReplaced(row)), ...moved, ...left];
      // What people keep with the files for themselves alone goes wherever these go.
      const files = moving.flatMap((row) => row.files);
      // The match is on the former project, which task.project_id must still name here, so this
      // comes before changeTask.
      records.personalEntries = records.personalEntries.map((row) =>
        files.some((file) => isAt(row, { resource_id: file.id, resource_type: 'file', project_id: task.project_id! }))
          ? { ...row, project_id: project.id }
          : row,
      );
      changeTask(task, { project_id: project.id, project_contract_id: null, tag_ids: [] }, call);
      return {};
    },
  },
};

/**
 * A missing or null list counts as no updates. A null inside the list fails isUpdate and is
 * refused as invalid input instead of raising a TypeError later.
 */
function readUpdates({ sent }: Call): readonly Update[] {
  const updates = sent.vault_updates ?? [];
  const isUpdate = (update: Partial<Update> | null) =>
    Array.isArray(update?.vault_logins) &&
    update.vault_logins.every((login: unknown) => typeof login === 'object' && login !== null);
  if (Array.isArray(updates) && updates.every(isUpdate)) return updates;
  throw invalid({ vault_updates: ['The logins have to be lists of entries.'] });
}
