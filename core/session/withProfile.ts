import type { CompanyUser, UserData } from '../records/person.ts';

/** The session of somebody whose profile was changed. */
export function withProfile(session: UserData, { name, color, image_url }: CompanyUser): UserData {
  return { ...session, image_url, companyUser: { ...session.companyUser, name, color, image_url } };
}
