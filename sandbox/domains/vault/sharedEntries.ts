import type { StoredEntry } from '#core/records/vault.ts';
import { type Call, invalid, type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { keyFor } from './vaultAccess.ts';
import { findOpenPlace, findPlace, isAt } from './vaultPlaces.ts';

/** Logins and notes that a project's people share for a file, link or note. They are stored as they come. */
export const sharedEntries: Routes = {
  // Without the vault's key one learns how many there are, and nothing else.
  'GET vault/resources/<id>/vault': {
    for: 'staff',
    answer(call) {
      const { records, me } = call;
      const place = findPlace(call);
      const { vault_logins = [], vault_notes = [] } = records.resourceVaults.find((row) => isAt(row, place)) ?? {};
      const has_vault_data = vault_logins.length + vault_notes.length > 0;
      const project = records.projects.find(({ id }) => id === place.project_id)!;
      if (keyFor(me, project, records)) return { vault_logins, vault_notes, has_vault_data };
      const blank = (entries: readonly StoredEntry[]) => entries.map(() => ({}));
      return {
        needs_access: true,
        vault_logins: blank(vault_logins),
        vault_notes: blank(vault_notes),
        has_vault_data,
      };
    },
  },

  // Both lists, whole.
  'PUT vault/resources/<id>/vault': {
    for: 'staff',
    answer(call) {
      const { records } = call;
      const place = findOpenPlace(call);
      const lists = { vault_logins: listOf('vault_logins', call), vault_notes: listOf('vault_notes', call) };
      const row = records.resourceVaults.find((other) => isAt(other, place));
      if (row) change(records.resourceVaults, row, lists);
      else records.resourceVaults.push({ ...place, ...lists });
      // What a file left in the vault of its former project has come by now.
      records.resourceVaults = records.resourceVaults.filter(
        (other) =>
          isAt(other, place) || other.resource_id !== place.resource_id || other.resource_type !== place.resource_type,
      );
      return {};
    },
  },
};

function listOf(name: 'vault_logins' | 'vault_notes', { sent }: Call): readonly StoredEntry[] {
  const list = sent[name];
  if (Array.isArray(list) && list.every((entry) => typeof entry === 'object' && entry !== null)) return list;
  throw invalid({ [name]: [`The ${name.replace('_', ' ')} have to be a list of entries.`] });
}
