import { type Audience, Refusal } from './call.ts';
import type { Clock } from './clock.ts';
import { type CompanyUserRow, OPERATORS, type SessionRow } from './demo/people.ts';
import type { Records } from './records.ts';

/** The session that a token belongs to, unless the token has run out. */
export function sessionOf(records: Records, token: string | undefined, clock: Clock): SessionRow | undefined {
  const now = clock.now().getTime();
  return records.sessions.find((row) => row.access_token === token && row.expires_at > now);
}

/** Whose token it is, as a member of the company that they are in now. */
export function whoAsks(records: Records, token: string | undefined, clock: Clock): CompanyUserRow | undefined {
  const session = sessionOf(records, token, clock);
  const user = session && records.users.find((row) => row.id === session.user_id);
  return (
    user && records.companyUsers.find((row) => row.user_id === user.id && row.company_id === user.current_company_id)
  );
}

const ROLES: Record<Exclude<Audience, 'everyone' | 'operators'>, readonly string[]> = {
  'signed-in': ['admin', 'user', 'guest_user'],
  staff: ['admin', 'user'],
  owners: ['admin'],
};

export function admit(audience: Audience, me: CompanyUserRow | undefined): void {
  if (audience === 'everyone') return;
  if (!me || me.status !== 'active') throw new Refusal(401, 'Unauthenticated.');
  const may = audience === 'operators' ? OPERATORS.includes(me.user_id) : ROLES[audience].includes(me.user_role);
  if (!may) throw new Refusal(403, 'Access denied.');
}
