/*
 * Signs people in, renews their tokens and puts together what a page knows of them. Both routes
 * lead through enterCompany, which picks the company to work in and refuses whoever has no active
 * membership that may sign in. Sessions are kept in records.sessions: login adds one, and a
 * refresh changes its tokens in place.
 */
import { randomBytes } from 'node:crypto';
import type { UserData } from '#core/records/person.ts';
import { type Call, Refusal, type Routes } from '../call.ts';
import { type CompanyUserRow, OPERATORS, type SessionRow } from '../demo/people.ts';
import { passwordMatches } from '../passwords.ts';
import type { Records } from '../records.ts';
import { change } from '../rows.ts';
import { setupProgress } from './setup.ts';

/** Seconds. */
const ACCESS_LASTS = 3600;
/** Milliseconds for which a replaced refresh token still counts: two tabs may ask at the same moment. */
const FORMER_TOKEN_LASTS = 60_000;

export const auth: Routes = {
  'POST login': {
    for: 'everyone',
    answer({ records, sent, clock }) {
      const email = String(sent.email ?? '')
        .trim()
        .toLowerCase();
      const user = records.users.find((row) => row.email.toLowerCase() === email);
      // An unknown address and a wrong password get the same answer, so it doesn't tell which of
      // them was wrong.
      if (!user || !passwordMatches(String(sent.password ?? ''), user.password_hash)) {
        throw new Refusal(401, 'These sign-in details are not right. Please try again.');
      }
      // Comes before the session is stored: somebody without an open company is refused and leaves
      // no session behind.
      const member = enterCompany(records, user.id);
      const session: SessionRow = { user_id: user.id, ...newTokens(clock) };
      records.sessions.push(session);
      return { status: 'active', ...userData(records, member, session) };
    },
  },

  'POST auth/refresh': {
    for: 'everyone',
    needs: ['refresh_token'],
    answer({ records, sent, clock }) {
      const now = clock.now().getTime();
      const token = sent.refresh_token;
      // Matches the current refresh token, or the one before it for less than a minute. A token
      // replaced 59,999 ms ago still counts, one replaced 60,000 ms ago doesn't.
      const session = records.sessions.find(
        ({ refresh_token, former_refresh_token, refreshed_at = 0 }) =>
          refresh_token === token || (former_refresh_token === token && now - refreshed_at < FORMER_TOKEN_LASTS),
      );
      if (!session) throw new Refusal(401, 'Please sign in again.');
      // Membership is checked at each refresh too, so somebody who was made inactive gets no new
      // tokens.
      enterCompany(records, session.user_id);
      // The late tab gets the tokens that the first one was given. Replacing them again would make
      // the first tab's refresh token the former one, and soon worthless.
      if (session.refresh_token !== token) return tokensOf(session); // the other tab was first
      return tokensOf(
        change(records.sessions, session, {
          ...newTokens(clock),
          former_refresh_token: session.refresh_token,
          refreshed_at: now,
        }),
      );
    },
  },
};

/** Leads a person into the company they worked in last, else into another one that lets them in. */
function enterCompany(records: Records, userId: number): CompanyUserRow {
  const user = records.users.find((row) => row.id === userId)!;
  const open = records.companyUsers.filter(
    (row) => row.user_id === userId && row.status === 'active' && row.user_role !== 'worker',
  );
  // If the last company is closed to them, the first open membership is taken. With none at all,
  // open[0] is undefined and the sign-in is refused.
  const member = open.find((row) => row.company_id === user.current_company_id) ?? open[0];
  if (!member) throw new Refusal(401, 'Your account is not active. Please ask the owner of your company.');
  // Remembered, so that the next sign-in or refresh leads to the same company.
  change(records.users, user, { current_company_id: member.company_id });
  return member;
}

function newTokens(clock: Call['clock']): Pick<SessionRow, 'access_token' | 'refresh_token' | 'expires_at'> {
  // 24 random bytes make a text of 32 characters that can stand in a URL as it is.
  const token = () => randomBytes(24).toString('base64url');
  return {
    access_token: token(),
    refresh_token: token(),
    expires_at: clock.now().getTime() + ACCESS_LASTS * 1000,
  };
}

/**
 * Pages are told a duration in seconds, 3600, while the session itself stores a moment in
 * milliseconds.
 */
const tokensOf = ({ access_token, refresh_token }: SessionRow) => ({
  access_token,
  refresh_token,
  expires_in: ACCESS_LASTS,
});

/** What a page keeps of the person who signed in. */
export function userData(records: Records, member: CompanyUserRow, session: SessionRow): UserData {
  // These are the membership's own values: name and email go under companyUser. The ones at the
  // top level come from the account and can differ, as a company may call somebody by another
  // name.
  const { id, user_id, company_id, name, email, color, user_role, status, timezone, created_at } = member;
  const user = records.users.find((row) => row.id === user_id)!;
  const { pending_count, setup_completed_at } = setupProgress(records, id);
  return {
    ...tokensOf(session),
    auth_token: session.access_token, // the same under its older name
    user_id,
    role: user_role as UserData['role'], // workers have no session
    name: user.name,
    email: user.email,
    image_url: user.image_url,
    is_superadmin: OPERATORS.includes(user.id),
    onboarded_at: member.onboarded_at,
    setup_completed_at,
    setup_pending_count: pending_count,
    companyUser: {
      id,
      company_id,
      name,
      email,
      color,
      user_role,
      status,
      image_url: user.image_url,
      timezone,
      created_at,
      feed_review_cycle_business_days: member.feed_review_cycle_business_days,
    },
  };
}
