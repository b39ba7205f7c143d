import { answerIn } from '../api/answerIn.ts';
import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { longJob } from '../api/longJob.ts';
import { NO_ANSWER } from '../api/noAnswer.ts';
import { pictureForm } from '../api/pictureForm.ts';
import { failureOf, transfer, TransferRefused } from '../api/transfer.ts';
import { withoutReporting } from '../errors/captureClientError.ts';
import { apiPath } from '../lib/apiPath.ts';
import { sameId } from '../lib/sameId.ts';
import type { Amount } from '../records/amount.ts';
import {
  type CompanyRole,
  type CompanyUser,
  companyUser,
  inviteReport,
  listedMember,
  type PendingInvite,
  pendingInvite,
  type UserData,
} from '../records/person.ts';
import { answer, list, maybe, neededFlag } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';

type MemberText = 'name' | 'email' | 'aliases' | 'address' | 'phone' | 'color' | 'timezone';

/** Fields without a value are not sent; an empty text clears a field. */
export type MemberChanges = Partial<Pick<CompanyUser, MemberText | 'user_role' | 'status'>> & {
  readonly default_user_rate?: Amount | null;
  readonly default_multiplier?: Amount | null;
};

export interface NewInvite {
  readonly email: string;
  readonly user_role: CompanyRole;
  readonly name?: string;
  readonly color?: string;
  /** Opens the invitation to whoever holds it: from `makeUuid`, a new one for each request. */
  readonly token?: string;
  /** Projects that the person will be on. */
  readonly project_ids?: readonly string[];
}

interface Member {
  readonly company_user: CompanyUser;
}
const member = answer<Member>({ company_user: companyUser });

export const memberList = answer<{
  readonly users: readonly CompanyUser[];
  readonly pending_invites: readonly PendingInvite[];
}>({
  users: list(listedMember),
  pending_invites: maybe(list(pendingInvite)),
});

/** The members of the current company, and those who were invited. */
export function loadUsers(signal?: AbortSignal) {
  return api.expecting(memberList).get('load-users', {}, signal);
}

/**
 * Who a session is of, as its own token lets the server tell it, whoever is signed in here. None when the session names
 * somebody whom its token doesn't know.
 */
export async function findMemberOf({ access_token, auth_token, user_id }: UserData): Promise<CompanyUser | undefined> {
  const signed = { Authorization: `Bearer ${access_token || auth_token}` };
  const { signal } = new AbortController(); // with one, a request shares no answer: this one is another person's
  const answer = await api.expecting(memberList).get('load-users', {}, signed, false, signal);
  return answer.success ? answer.users.find((one) => sameId(one.user_id, user_id)) : undefined;
}

export function updateCompanyUser(
  id: number,
  data: MemberChanges,
  signal?: AbortSignal,
): Promise<ServiceResult<Member>> {
  return api.expecting(member).put(apiPath`company_users/${id}`, data, {}, signal);
}

/** Tags a member as a partner who owns the company too, or takes the tag off. */
export function toggleCompanyOwner(id: number): Promise<ServiceResult<{ is_owner: boolean }>> {
  return api.expecting<{ is_owner: boolean }>({ is_owner: neededFlag }).post(apiPath`company_users/${id}/toggle-owner`);
}

export function saveCompanyUserProfile(
  id: number,
  data: Pick<MemberChanges, 'name' | 'color'>,
  avatar: File | null = null,
): Promise<ServiceResult<Member>> {
  return avatar ? api.uploadAvatar(id, avatar, data) : updateCompanyUser(id, data);
}

/**
 * Changes the person's own name, address and picture in every company they belong to. Servers may refuse another address
 * without the `current_password`.
 */
export function updateGlobalProfile(
  fields: {
    readonly name?: string;
    readonly email?: string;
    readonly current_password?: string;
    readonly remove_avatar?: boolean;
  },
  avatar: File | null = null,
): Promise<ServiceResult<{ avatar_url?: string | null }>> {
  const headers = { 'X-Requested-With': 'XMLHttpRequest' };
  const init = avatar
    ? { headers, body: pictureForm(avatar, fields) }
    : { headers: { ...headers, ...jsonBody, Accept: 'application/json' }, body: JSON.stringify(fields) };
  return transfer(
    'users/profile',
    { method: 'POST', ...init },
    (response): Promise<{ avatar_url?: string | null }> => response.json(),
    (answer): ServiceResult<{ avatar_url?: string | null }> => answerIn(answer),
  ).catch((error: unknown) => {
    if (error instanceof TransferRefused) return failureOf(error, (status) => `HTTP ${status}: ${error.text}`);
    withoutReporting(() => console.error('Global user update error:', error));
    return { success: false, message: NO_ANSWER };
  });
}

/** Adds somebody who never signs in but whose time is tracked. */
export function addWorker(data: {
  readonly name: string;
  readonly email: string;
  readonly user_role: 'worker';
  readonly color: string;
}): Promise<ServiceResult<Member>> {
  return api.expecting(member).post('add-worker', data);
}

export function inviteUser(data: NewInvite): Promise<ServiceResult<{ invite: PendingInvite }>> {
  return api.expecting({ invite: pendingInvite }).post('invite', data);
}

/** Invites several people at once; each gets a mail with a link that lasts for 7 days. */
export function inviteTeamBulk(
  invites: readonly { readonly email: string; readonly name: string; readonly user_role: CompanyRole }[],
) {
  return api.expecting(inviteReport).post('invites/bulk', { invites }, jsonBody, longJob());
}

/** Sends the invitation again. Its `token` tells a request that is repeated after a lost answer from a new one. */
export function reinviteUser(data: {
  readonly invite_id: number;
  readonly name: string | null;
  readonly email: string;
  readonly token: string;
}): Promise<ServiceResult> {
  return api.post('re-invite', data);
}

export function deletePendingInvite(id: number): Promise<ServiceResult> {
  return api.delete(apiPath`pending_invites/${id}`);
}
