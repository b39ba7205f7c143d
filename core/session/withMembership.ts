import { sameId } from '../lib/sameId.ts';
import type { CompanyUser, SessionCompanyUser, UserData } from '../records/person.ts';
import { withoutStandIns } from '../records/record.ts';

/** What a session keeps of a member. */
const KEPT = [
  'id',
  'company_id',
  'name',
  'email',
  'color',
  'user_role',
  'status',
  'image_url',
  'created_at',
  'timezone',
  'feed_review_cycle_business_days',
] as const satisfies readonly (keyof SessionCompanyUser)[];

export const membershipOf = <Known extends Partial<CompanyUser>>(member: Known) =>
  Object.fromEntries(KEPT.map((field) => [field, member[field]])) as Pick<Known, (typeof KEPT)[number]>;

/** The session of somebody who is another one by now in the list of their company's members, such as by role or picture. */
export function withMembership(session: UserData, members: readonly CompanyUser[]): UserData {
  const member = members.find(({ id }) => sameId(id, session.companyUser?.id));
  if (!member) return session;
  const own = withoutStandIns<Partial<CompanyUser>>(member);
  return withRole(withProfile(session, own), own);
}

/** What the company calls the person may differ from what they call themselves. */
function withProfile(session: UserData, own: Partial<CompanyUser>): UserData {
  const { id: _id, company_id: _company, user_role: _role, ...fields } = membershipOf(own);
  const companyUser = laidOver(session.companyUser, fields);
  const { name, email, image_url = own.image_url } = own.user ?? {};
  return laidOver(session, { name, email, image_url, companyUser });
}

function withRole(session: UserData, { user_role }: Partial<CompanyUser>): UserData {
  const { companyUser } = session;
  if (!user_role || user_role === 'worker') return session; // workers never sign in
  if (session.role === user_role && companyUser.user_role === user_role) return session;
  return {
    ...session,
    role: user_role,
    companyUser: { ...companyUser, user_role },
    // The set-up has other steps for them now; without these, the page asks how far they are.
    setup_completed_at: undefined,
    setup_pending_count: undefined,
  };
}

/** The same record when nothing changes. Fields that are not told stay. */
function laidOver<Row extends object>(
  row: Row,
  fields: Readonly<{ [Name in keyof Row]?: Row[Name] | undefined }>,
): Row {
  const changed = Object.entries(fields).filter(
    ([name, value]) => value !== undefined && !Object.is(value, row[name as keyof Row]),
  );
  return changed.length > 0 ? { ...row, ...Object.fromEntries(changed) } : row;
}
