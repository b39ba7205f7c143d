import { sameId } from '../lib/sameId.ts';
import type { CompanyUser, SessionCompanyUser, UserData } from '../records/person.ts';
import { withoutStandIns } from '../records/record.ts';

/** The session of somebody who is another one by now in the list of their company's members, such as by role or picture. */
export function withMembership(session: UserData, members: readonly CompanyUser[]): UserData {
  const own = members.find(({ id }) => sameId(id, session.companyUser?.id));
  return own ? withRole(withProfile(session, withoutStandIns<Partial<CompanyUser>>(own)), own) : session;
}

/** What a session keeps of a member. */
export const membershipOf = ({
  id,
  company_id,
  name,
  email,
  color,
  user_role,
  status,
  image_url,
  created_at,
  timezone,
  feed_review_cycle_business_days,
}: CompanyUser): SessionCompanyUser => ({
  id,
  company_id,
  name,
  email,
  color,
  user_role,
  status,
  image_url,
  created_at,
  timezone,
  feed_review_cycle_business_days,
});

/** What the company calls the person may differ from what they call themselves. */
function withProfile(session: UserData, own: Partial<CompanyUser>): UserData {
  const { id: _id, company_id: _company, user_role: _role, ...fields } = membershipOf(own as CompanyUser);
  const companyUser = laidOver(session.companyUser, fields);
  const { name = own.name, email } = own.user ?? {};
  return laidOver(session, { name, email, image_url: own.image_url, companyUser });
}

function withRole(session: UserData, own: CompanyUser): UserData {
  const { companyUser } = session;
  const { user_role } = withoutStandIns<Partial<CompanyUser>>(own);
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
