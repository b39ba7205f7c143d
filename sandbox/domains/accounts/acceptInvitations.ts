import { type Call, invalid, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { passwordMatches } from '../../passwords.ts';
import type { Records } from '../../records.ts';
import { change, nextId } from '../../rows.ts';
import { notifyColleagues } from '../company/members.ts';
import { newMember } from '../company/newMember.ts';
import { openToGuests } from '../projects/openToGuests.ts';
import type { ProjectRow } from '../projects/projectRecords.ts';
import { keepEarnedRates } from '../time/keepEarnedRates.ts';
import { findAccount, openAccount, readAddress } from './accounts.ts';
import type { InviteRow } from './invitationRecords.ts';
import type { CompanyUserRow } from './peopleRecords.ts';

/** Milliseconds. */
const INVITATION_LASTS = 7 * 86_400_000;

/** What people do who have followed the link of an invitation. */
export const acceptInvitations: Routes = {
  'GET invite-data': {
    for: 'everyone',
    needs: ['email', 'token'],
    answer: (call) => ({ data: invitationData(openInvite(call, 'member'), call) }),
  },

  'POST accept-invite': {
    for: 'everyone',
    needs: ['email', 'token', 'name', 'password'],
    names: ['name'],
    answer(call) {
      const member = accept(openInvite(call, 'member'), call);
      return { user: { id: member.user_id }, company_user: { id: member.id } };
    },
  },

  'GET guset-invite-token': {
    for: 'everyone',
    needs: ['email', 'token'],
    answer: (call) => ({ data: invitationData(openInvite(call, 'client'), call) }),
  },

  'POST accept-guest_invite': {
    for: 'everyone',
    needs: ['email', 'token', 'name', 'password'],
    names: ['name'],
    answer(call) {
      accept(openInvite(call, 'client'), call);
      return {};
    },
  },
};

export const isOpen = ({ created_at }: InviteRow, clock: Call['clock']): boolean =>
  created_at > serverTime(new Date(clock.now().getTime() - INVITATION_LASTS));

/** The invitation that a link belongs to. Guests of a client have a page of their own. */
function openInvite({ records, sent, clock }: Call, as: 'member' | 'client'): InviteRow {
  const invite = records.invites.find(
    (row) =>
      row.token === sent.token &&
      readAddress(row.email) === readAddress(sent.email) &&
      (row.client_id === null ? 'member' : 'client') === as &&
      isOpen(row, clock),
  );
  if (!invite)
    throw new Refusal(404, 'This invitation was used or withdrawn, or has run out. Please ask for a new one.');
  return invite;
}

function invitationData({ company_id, invited_by }: InviteRow, { records }: Call) {
  return {
    company: records.companies.find((row) => row.id === company_id)!.name,
    company_user: records.companyUsers.find((row) => row.id === invited_by)!.name,
  };
}

/** Makes the invited person a member, with the projects that were chosen for them. */
function accept(invite: InviteRow, call: Call): CompanyUserRow {
  const { records, sent, clock } = call;
  const name = String(sent.name).trim();
  const known = findAccount(records, invite.email);
  // A link must not change the password of an account that somebody uses elsewhere.
  if (known && !passwordMatches(String(sent.password), known.password_hash)) {
    throw invalid({ password: ['You have an account with this address already. Please enter its password.'] });
  }
  const former = records.companyUsers.find((row) => row.user_id === known?.id && row.company_id === invite.company_id);
  if (former && (former.status === 'inactive' || former.user_role === 'worker')) {
    throw new Refusal(422, "You can't sign in to this company now. Please ask its owner.");
  }
  const account = known ?? openAccount(records, name, invite.email, sent.password);
  records.invites = records.invites.filter((row) => row !== invite);

  const member = former
    ? raiseGuest(former, invite, records)
    : {
        ...newMember(nextId(records.companyUsers), invite.company_id, account, serverTime(clock.now())),
        name,
        color: invite.color,
        user_role: invite.user_role,
      };
  if (!former) records.companyUsers.push(member);
  joinProjects(invite, member, call);
  notifyColleagues(member, call);
  return member;
}

/** A teammate's invitation takes a guest into the team. All others who are here stay who they are. */
const raiseGuest = (member: CompanyUserRow, { user_role }: InviteRow, { companyUsers }: Records): CompanyUserRow =>
  member.user_role === 'guest_user' ? change(companyUsers, member, { user_role }) : member;

/** Joins a new member to the client and the projects that the invitation names. */
function joinProjects({ client_id, project_ids }: InviteRow, member: CompanyUserRow, call: Call) {
  const { records } = call;
  const offered = records.projects.filter(
    (project) => client_id === null || project.client_id === client_id, // it may have gone to another one since
  );
  const chosen = offered.filter(({ id }) => project_ids?.includes(id) ?? client_id !== null);
  if (member.user_role === 'guest_user') leaveFormerProjects(client_id, chosen, member, call);

  const { projectUsers, clientUsers } = records;
  const isMine = (link: { readonly company_user_id: number }) => link.company_user_id === member.id;
  const link = { company_user_id: member.id, default_user_rate: null };
  if (client_id !== null && !clientUsers.some((row) => isMine(row) && row.client_id === client_id)) {
    clientUsers.push({ id: nextId(clientUsers), client_id, ...link });
  }
  openToGuests(chosen, [member.id], records);
  const joined = projectUsers.filter(isMine).map((row) => row.project_id);
  for (const { id: project_id } of chosen) {
    if (!joined.includes(project_id)) projectUsers.push({ id: nextId(projectUsers), project_id, ...link });
  }
}

/**
 * Who was taken off a client is still in its projects, out of sight. Once they belong to it again, these would all be back:
 * they leave those that aren't chosen.
 */
function leaveFormerProjects(
  client_id: string | null,
  chosen: readonly ProjectRow[],
  member: CompanyUserRow,
  call: Call,
): void {
  const { records } = call;
  const clients = new Set([client_id, ...chosen.map((project) => project.client_id)]);
  for (const link of records.clientUsers) if (link.company_user_id === member.id) clients.delete(link.client_id);
  const left = records.projects.filter(
    (project) => project.client_id && clients.has(project.client_id) && !chosen.includes(project),
  );
  const isLeft = (id: string | undefined) => left.some((project) => project.id === id);
  const links = records.projectUsers.filter((row) => row.company_user_id === member.id && isLeft(row.project_id));
  keepEarnedRates(links, ({ project }) => isLeft(project?.id), { ...call, me: member });
  records.projectUsers = records.projectUsers.filter((row) => !links.includes(row));
}
