import { sameId } from '#core/lib/sameId.ts';
import type { Company } from '#core/records/company.ts';
import type { CompanyUser, SessionCompanyUser, UserData } from '#core/records/person.ts';

/** Who the person is in their company. Sessions of earlier versions may lack it. */
export function ownMember(session: UserData, members: readonly CompanyUser[]): Partial<SessionCompanyUser> {
  const { companyUser } = session as Partial<UserData>;
  return companyUser ?? members.find(({ user_id }) => sameId(user_id, session.user_id)) ?? { name: session.name };
}

/** What that company is called, if anybody knows. */
export function companyNameOf(
  { company_id }: Partial<SessionCompanyUser>,
  companies: readonly Pick<Company, 'id' | 'name'>[],
  selected: Pick<Company, 'name'> | undefined,
): string | undefined {
  return (companies.find(({ id }) => sameId(id, company_id)) ?? selected)?.name || undefined;
}
