/*
 * Answers requests for the logins shared in a project's vault and for those a person keeps alone.
 * Each handler first looks up the vault, project or item through a helper that ends the request
 * when the asker may not go on, so the records change only after that. Shared items hang on a
 * project and need a key to it, while personal ones are matched by the person's user id. Promotion
 * links the two lists: an item leaves one and enters the other under the same id.
 */
import { sameId } from '#core/lib/sameId.ts';
import type { VaultItem } from '#core/records/vault.ts';
import { type Call, found, type Routes } from '../../call.ts';
import type { Records } from '../../records.ts';
import { change, nextId } from '../../rows.ts';
import { line } from '../../sentFields.ts';
import { findProject, visibleProjects } from '../projects/projects.ts';
import { nonce, readSealed, sealedValue } from './sealed.ts';
import { findOpenVault, findOwnProject, keyFor, keysOf, refuse } from './vaultAccess.ts';
import type { PersonalVaultItemRow, VaultItemRow } from './vaultRecords.ts';

/**
 * Adding, editing and promoting all read these fields. The personal list names its fields one by
 * one, so a field added here has to be added there too.
 */
const LOGIN = { encrypted_blob: sealedValue, blob_iv: nonce };

/** The logins of a project's vault, and those that a person keeps beside them. */
export const vaultItems: Routes = {
  'GET vault/<vaultId>/items': {
    for: 'staff',
    answer(call) {
      const { records, me, path } = call;
      // Membership is enough at this point. findOpenVault would refuse with 403, and a member
      // without a key could not learn whether the vault has been set up.
      const project = findOwnProject(path.vaultId, call);
      const key = keyFor(me, project, records);
      if (!key) {
        // Spreading false adds nothing. With no keys at all both flags are sent; once anybody
        // holds one, a member without a key gets needs_access alone.
        return { needs_access: true, ...(keysOf(project, records).length === 0 && { vault_uninitialized: true }) };
      }
      return {
        wrapped_key: key.encrypted_vault_key,
        items: records.vaultItems
          .filter((row) => row.project_id === project.id)
          .map(({ project_id: _project, ...item }): VaultItem => item),
      };
    },
  },

  'POST vault/<vaultId>/items': {
    for: 'staff',
    answer(call) {
      const { records, path } = call;
      const { id: project_id } = findOpenVault(path.vaultId, call);
      const item = newItem(nextItemId(records), project_id, call);
      records.vaultItems.push(item);
      return { id: item.id };
    },
  },

  'PUT vault/<vaultId>/items/<id>': {
    for: 'staff',
    answer(call) {
      const item = findItem(call);
      // The owner is not compared here, unlike in deletion: everybody who can open the vault may
      // edit its items.
      change(call.records.vaultItems, item, { ...readSealed(LOGIN, call.sent), domain: line(call.sent.domain) });
      return {};
    },
  },

  'DELETE vault/<vaultId>/items/<id>': {
    for: 'staff',
    answer(call) {
      const { records, me } = call;
      const item = findItem(call);
      // This is the id of the company user, not the user_id that personal items go by. refuse
      // throws, so nothing is removed for anybody else.
      if (item.owner_company_user_id !== me.id) refuse(409, 'Only whoever added this item can delete it.');
      records.vaultItems = records.vaultItems.filter((row) => row !== item);
      return {};
    },
  },

  // The personal item goes; what it holds comes sealed anew, for the project.
  'POST vault/<vaultId>/items/<id>/promote': {
    for: 'staff',
    answer(call) {
      const { records, path } = call;
      const { id: project_id } = findOpenVault(path.vaultId, call);
      const personal = findPersonalItem(call);
      // The shared item is built before the personal one goes: if reading the sent fields throws,
      // the personal item is still there.
      records.vaultItems.push(newItem(personal.id, project_id, call));
      records.personalVaultItems = records.personalVaultItems.filter((row) => row !== personal);
      return {};
    },
  },

  // With those of no project, which no page would show otherwise.
  'GET vault/personal': {
    for: 'staff',
    answer(call) {
      const { records, me, sent } = call;
      // Without a project_id in the request, all visible projects count. Items of projects that
      // the person no longer sees stay on record but are left out.
      const projects = visibleProjects(call).filter(({ id }) => !sent.project_id || id === sent.project_id);
      const isHere = ({ project_id }: PersonalVaultItemRow) =>
        project_id === null || projects.some(({ id }) => id === project_id);
      return {
        items: records.personalVaultItems
          .filter((row) => row.user_id === me.user_id && isHere(row))
          .map(({ id, encrypted_blob, blob_iv }): VaultItem => ({ id, encrypted_blob, blob_iv })),
      };
    },
  },

  'POST vault/personal': {
    for: 'staff',
    answer(call) {
      const { records, me, sent } = call;
      // An empty project_id counts as none and is stored as null.
      const project_id = sent.project_id ? findProject(sent.project_id, call).id : null;
      const item = { id: nextItemId(records), user_id: me.user_id, project_id, ...readSealed(LOGIN, sent) };
      records.personalVaultItems.push(item);
      return { id: item.id };
    },
  },

  'DELETE vault/personal/<id>': {
    for: 'staff',
    answer(call) {
      const { records } = call;
      const item = findPersonalItem(call);
      records.personalVaultItems = records.personalVaultItems.filter((row) => row !== item);
      return {};
    },
  },
};

/**
 * The id is passed in because promotion reuses the old one. Whoever sends the request becomes the
 * owner.
 */
const newItem = (id: number, project_id: string, { me, sent }: Call): VaultItemRow => ({
  id,
  project_id,
  owner_company_user_id: me.id,
  ...readSealed(LOGIN, sent),
  domain: line(sent.domain),
});

/** Both kinds are numbered together, so that a personal item keeps its id when it moves. */
const nextItemId = (records: Records) => nextId([...records.vaultItems, ...records.personalVaultItems]);

function findItem(call: Call): VaultItemRow {
  const { records, path } = call;
  const project = findOpenVault(path.vaultId, call);
  // The project is compared as well as the id, so a key to one vault does not reach an item of
  // another.
  return found(
    records.vaultItems.find((row) => sameId(row.id, path.id) && row.project_id === project.id),
    'Item',
  );
}

/**
 * Somebody else's item gives the same answer as an id that does not exist.
 */
function findPersonalItem({ records, me, path }: Call): PersonalVaultItemRow {
  return found(
    records.personalVaultItems.find((row) => sameId(row.id, path.id) && row.user_id === me.user_id),
    'Item',
  );
}
