import { type Audience, Refusal } from './call.ts';
import type { Clock } from './clock.ts';
import type { CompanyUserRow, SessionRow } from './domains/accounts/peopleRecords.ts';
import { OPERATORS } from './domains/operator/operators.ts';
import { keyOf } from './domains/settings/apiTokens.ts';
import type { Records } from './records.ts';

/** The session that a token belongs to, unless the token has run out. */
export function sessionOf(records: Records, token: string | undefined, clock: Clock): SessionRow | undefined {
  const now = clock.now().getTime();
  return records.sessions.find((row) => row.access_token === token && row.expires_at > now);
}

/** A person's memberships in the companies that let them in. Workers never sign in, nor does anybody of a closed company. */
export function openMemberships({ companyUsers, companies }: Records, userId: number): CompanyUserRow[] {
  return companyUsers.filter(
    (row) =>
      row.user_id === userId &&
      row.status === 'active' &&
      row.user_role !== 'worker' &&
      companies.find(({ id }) => id === row.company_id)?.is_active,
  );
}

/** A person's membership in the company that they are in now; none once it has shut them out. */
export function currentMembership(records: Records, userId: number): CompanyUserRow | undefined {
  const company = records.users.find((row) => row.id === userId)!.current_company_id;
  return openMemberships(records, userId).find((row) => row.company_id === company);
}

/** Everybody in the company that their pages show now. Events are for them. */
export function membersPresent(records: Records): CompanyUserRow[] {
  return records.users.flatMap((user) => currentMembership(records, user.id) ?? []);
}

/** Whose token it is: that of a signed-in device, or a personal key. */
export function whoAsks(records: Records, token: string | undefined, clock: Clock): CompanyUserRow | undefined {
  const session = sessionOf(records, token, clock) ?? keyOf(records, token);
  return session && currentMembership(records, session.user_id);
}

const MAY: Record<Exclude<Audience, 'everyone'>, (me: CompanyUserRow) => boolean> = {
  'signed-in': () => true,
  staff: ({ user_role }) => user_role !== 'guest_user',
  owners: ({ user_role }) => user_role === 'admin',
  operators: ({ user_id }) => OPERATORS.includes(user_id),
};

export function admit(audience: Audience, me: CompanyUserRow | undefined): void {
  if (audience === 'everyone') return;
  if (!me) throw new Refusal(401, 'Unauthenticated.');
  if (!MAY[audience](me)) throw new Refusal(403, 'Access denied.');
}
