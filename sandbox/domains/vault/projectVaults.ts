/*
 * Lists the vaults of projects, founds them and hands out their wrapped keys. A vault is no record
 * of its own: it counts as founded once records.vaultKeys has a row for its project, and its id is
 * the project's. foundVault adds the first row and wrap-keys adds rows for others on the team. The
 * server stores keys that were wrapped elsewhere and never unwraps them here.
 */
import type { ProjectVault, VaultMember } from '#core/records/vault.ts';
import { type Call, invalid, type Routes } from '../../call.ts';
import type { ProjectRow } from '../projects/projectRecords.ts';
import { visibleProjects } from '../projects/projects.ts';
import { readSealed, wrappedKey } from './sealed.ts';
import { findOpenVault, findOwnProject, keyFor, keysOf, publicKeyOf, refuse, teamOf } from './vaultAccess.ts';
import { lastRequest } from './vaultRequests.ts';

/** The vaults of projects and who has their keys. */
export const projectVaults: Routes = {
  // Owners also find those of projects that they are not in, since they see to the vaults of the whole company.
  'GET vault': {
    for: 'staff',
    answer(call) {
      const { records, me } = call;
      const isIn = (project: ProjectRow) => teamOf(project, records).some(({ id }) => id === me.id);
      const vaults = visibleProjects(call).filter((project) => me.user_role === 'admin' || isIn(project));
      return {
        data: vaults.map((project): ProjectVault => {
          // Having no key can mean that nobody has founded the vault yet or that only others hold
          // keys; vault_uninitialized tells the two apart.
          const key = keyFor(me, project, records);
          return {
            id: project.id,
            project_id: project.id,
            project_name: project.name,
            encrypted_vault_key: key?.encrypted_vault_key ?? null,
            has_access: key !== undefined,
            vault_uninitialized: keysOf(project, records).length === 0,
            is_owned_by_my_company: project.owner_company_id === me.company_id,
          };
        }),
      };
    },
  },

  // Two pages call the same step by two names.
  'POST vault/<vaultId>/bootstrap': {
    for: 'staff',
    answer: (call) => foundVault(readSealed({ wrapped_key: wrappedKey }, call.sent).wrapped_key, call),
  },
  'POST vault/<vaultId>/initialize': {
    for: 'staff',
    answer: (call) => foundVault(readSealed({ encrypted_vault_key: wrappedKey }, call.sent).encrypted_vault_key, call),
  },

  // For sharing keys with them, so those who were denied one are left out until they ask again.
  'GET vault/<vaultId>/members': {
    for: 'staff',
    answer(call) {
      const { records } = call;
      const project = findOwnProject(call.path.vaultId, call);
      return {
        members: teamOf(project, records)
          .map((member) => ({ member, has_access: keyFor(member, project, records) !== undefined }))
          .filter(({ member, has_access }) => has_access || lastRequest(member, project, records)?.status !== 'denied')
          .map(({ member: { user_id }, has_access }): VaultMember => ({
            user_id,
            public_key: publicKeyOf(user_id, records),
            has_access,
          })),
      };
    },
  },

  // Pages send it unasked for everybody without a key. Who has asked for one waits for somebody's decision instead.
  'POST vault/<vaultId>/wrap-keys': {
    for: 'staff',
    answer(call) {
      const { records, path, sent } = call;
      const project = findOpenVault(path.vaultId, call);
      if (!Array.isArray(sent.keys)) throw invalid({ keys: ['The keys have to be a list.'] });
      // The whole list is read before any key is stored, so one broken entry refuses them all. For
      // a null entry the spread gives an empty object, which readSealed refuses for want of
      // wrapped_key.
      const keys = sent.keys.map((key: { readonly user_id?: unknown } | null) => ({
        user_id: String(key?.user_id),
        ...readSealed({ wrapped_key: wrappedKey }, { ...key }),
      }));
      // Goes through the team and not through the sent list, so ids of outsiders have no effect.
      // Ids are compared as text: '9' matches 9.
      const granted = teamOf(project, records).flatMap((member) => {
        const key = keys.find(({ user_id }) => user_id === String(member.user_id));
        // Somebody who never asked counts as approved; a waiting or denied request leaves the
        // member out.
        const { status = 'approved' } = lastRequest(member, project, records) ?? {};
        if (!key || status !== 'approved') return [];
        const { user_id } = member;
        // An existing key stays as it is, so sending the same list twice can grant [9] first and
        // then [].
        if (keyFor(member, project, records) || !publicKeyOf(user_id, records)) return [];
        records.vaultKeys.push({ project_id: project.id, user_id, encrypted_vault_key: key.wrapped_key });
        return user_id;
      });
      return { granted };
    },
  },
};

/**
 * Stores the founder's own key as the first of the vault. A second founding could bring a
 * different vault key, and entries sealed under one would not open with the other, so it is
 * refused as soon as the project has any key.
 */
function foundVault(encrypted_vault_key: string, call: Call): object {
  const { records, me, path } = call;
  const project = findOwnProject(path.vaultId, call);
  if (keysOf(project, records).length > 0) {
    refuse(409, 'This vault was already initialized by somebody else. Request access to it.');
  }
  if (!publicKeyOf(me.user_id, records)) refuse(409, 'Set a master password first.');
  records.vaultKeys.push({ project_id: project.id, user_id: me.user_id, encrypted_vault_key });
  return {};
}
