/*
 * Handles how a member of a project comes by its vault key. Asking stores a pending request and
 * notifies the present members who hold a key; one of them then grants it by storing a key sealed
 * for the asker, or denies it. A person may have several requests for one vault on record, and the
 * last of them decides what happens next. Approval is written only by the grant, so an approved
 * request goes with a key.
 */
import type { VaultAccessRequest } from '#core/records/vault.ts';
import { membersPresent } from '../../admit.ts';
import { type Call, found, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import type { Records } from '../../records.ts';
import { change, nextId } from '../../rows.ts';
import { oneOf, readFields } from '../../sentFields.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import type { ProjectRow } from '../projects/projectRecords.ts';
import { visibleProjects } from '../projects/projects.ts';
import { readSealed, wrappedKey } from './sealed.ts';
import { findOpenVault, findOwnProject, keyFor, keysOf, publicKeyOf, refuse, teamOf } from './vaultAccess.ts';
import type { VaultRequestRow } from './vaultRecords.ts';

/** Asking for the key of a project's vault, and giving it. */
export const vaultRequests: Routes = {
  'GET vault/<vaultId>/my-access-request': {
    for: 'staff',
    answer(call) {
      const project = findOwnProject(call.path.vaultId, call);
      // Somebody who has never asked gets 'none', which no stored request has as its status.
      return { status: lastRequest(call.me, project, call.records)?.status ?? 'none' };
    },
  },

  'POST vault/<vaultId>/request-access': {
    for: 'staff',
    answer(call) {
      const { records, me, path, clock } = call;
      const project = findOwnProject(path.vaultId, call);
      if (keysOf(project, records).length === 0) refuse(409, 'Nobody has set up this vault yet.');
      if (keyFor(me, project, records)) refuse(409, 'You already have access to this vault.');
      if (!publicKeyOf(me.user_id, records)) refuse(409, 'Set a master password first.');
      const last = lastRequest(me, project, records);
      // Asking again while a request is pending gives the same id and notifies nobody twice. After
      // a denial the code goes on and adds a new request.
      if (last?.status === 'pending') return { request_id: last.id };

      const request: VaultRequestRow = {
        id: nextId(records.vaultRequests),
        project_id: project.id,
        user_id: me.user_id,
        status: 'pending',
        created_at: serverTime(clock.now()),
      };
      records.vaultRequests.push(request);
      notifyKeyHolders(project, call);
      return { request_id: request.id };
    },
  },

  // Those that the person who asks can grant.
  'GET vault/access-requests/all': {
    for: 'staff',
    answer: (call) => ({
      data: answerableRequests(call)
        .filter(({ status }) => status === 'pending')
        .flatMap(({ id, project_id, user_id }): VaultAccessRequest[] => {
          // answerableRequests has matched the request to a visible project, so the lookup is
          // taken to succeed.
          const project = call.records.projects.find((row) => row.id === project_id)!;
          const requester = teamOf(project, call.records).find((member) => member.user_id === user_id);
          if (!requester) return []; // has left the project
          return [
            {
              id,
              vault_id: project_id,
              requester_user_id: user_id,
              requester_name: requester.name,
              requester_email: requester.email,
              project_name: project.name,
            },
          ];
        }),
    }),
  },

  // Granting takes two requests, of which this is the first and does it all.
  'POST vault/<vaultId>/grant-access': {
    for: 'staff',
    answer(call) {
      const { records, path, sent } = call;
      // Whoever grants needs a key to this vault, not just membership in the project.
      const project = findOpenVault(path.vaultId, call);
      const { encrypted_vault_key } = readSealed({ encrypted_vault_key: wrappedKey }, sent);
      // Both ids are compared as text, so 4 and "4" find the same member.
      const member = teamOf(project, records).find(({ user_id }) => String(user_id) === String(sent.user_id));
      if (!member) return refuse(409, 'Only people who are in this project can get access to its vault.');
      const { user_id, name } = member;
      if (!publicKeyOf(user_id, records)) refuse(409, `${name} has no master password yet.`);
      const request = lastRequest(member, project, records);
      // A member who already has a key keeps it, and no second row is added, yet a request still
      // pending is approved below. No request is needed either: a key may be given to somebody who
      // never asked.
      if (!keyFor(member, project, records)) {
        // Only the last request counts. If the member was denied and has asked again, that one is
        // pending and the key can be given.
        if (request?.status === 'denied') refuse(409, `Somebody else has denied ${name}’s request.`);
        records.vaultKeys.push({ project_id: project.id, user_id, encrypted_vault_key });
      }
      if (request?.status === 'pending') change(records.vaultRequests, request, { status: 'approved' });
      return {};
    },
  },

  'PUT vault/access-requests/<id>': {
    for: 'staff',
    needs: ['status'],
    answer(call) {
      const { status } = readFields({ status: oneOf('approved', 'denied') }, call.sent);
      const request = found(
        answerableRequests(call).find(({ id }) => String(id) === call.path.id),
        'Request',
      );
      // This is where the second request of a grant ends: the first has already set 'approved', so
      // asking for the same status changes nothing. Repeating a denial is harmless in the same
      // way.
      if (request.status === status) return {};
      if (request.status !== 'pending') refuse(409, 'Somebody else has already answered this request.');
      // The request is still pending here, which means no grant has gone before. Only a denial
      // gets past this line.
      if (status === 'approved') refuse(409, 'Whoever asks needs a key first.');
      change(call.records.vaultRequests, request, { status });
      return {};
    },
  },
};

/** How somebody last asked for a vault's key. */
export function lastRequest(
  { user_id }: CompanyUserRow,
  project: ProjectRow,
  { vaultRequests: requests }: Records,
): VaultRequestRow | undefined {
  // Requests are pushed at the end, so the last match is the newest. With a denied one followed by
  // a pending one, this gives the pending one. Sorting the list otherwise would change who can be
  // granted a key.
  return requests.findLast((row) => row.project_id === project.id && row.user_id === user_id);
}

/** The requests for all vaults that the person who asks can open. */
function answerableRequests(call: Call): VaultRequestRow[] {
  // Both conditions are needed: a project may be visible to somebody who has no key to its vault,
  // and that person cannot answer for it.
  const vaults = visibleProjects(call).filter((project) => keyFor(call.me, project, call.records));
  return call.records.vaultRequests.filter((row) => vaults.some(({ id }) => id === row.project_id));
}

function notifyKeyHolders(project: ProjectRow, { records, me, notify }: Call): void {
  // The asker is not among the readers, since the handler has already refused anybody with a key.
  for (const reader of membersPresent(records).filter((member) => keyFor(member, project, records))) {
    notify(reader.user_id, {
      item_type: 'VAULT_ACCESS_REQUEST',
      title: 'Vault access requested',
      message: `${me.name} asks for access to the vault of ${project.name}`,
      link: '/vault',
      users_list: [reader.user_id],
      users_to_notify: [reader.user_id],
    });
  }
}
