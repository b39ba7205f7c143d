import type { CompanyUser, SessionCompanyUser, UserData } from '#core/records/person.ts';

/** The signed-in person: as a member of the company, as a user, and the company. */
export const ME = 1001;
export const MY_USER_ID = 1;
export const MY_COMPANY_ID = 101;

const emailOf = (name: string) => `${name.split(' ')[0]!.toLowerCase()}@example.test`;

type SessionFields = Partial<Omit<UserData, 'companyUser'>> & { readonly companyUser?: Partial<SessionCompanyUser> };

/** The session of an owner. Another role holds for the membership too, unless that names its own. */
export function sampleUserData({ companyUser, ...fields }: SessionFields = {}): UserData {
  const { role = 'admin', name = 'Mara Lindqvist', email = emailOf(name) } = fields;
  return {
    user_id: MY_USER_ID,
    role,
    name,
    email,
    ...fields,
    companyUser: {
      id: ME,
      company_id: MY_COMPANY_ID,
      name,
      email,
      color: '#673AB7',
      user_role: role,
      ...companyUser,
    },
  };
}

/** A member of the signed-in person's company. */
export function sampleCompanyUser(fields: Partial<CompanyUser> = {}): CompanyUser {
  const { id = 1002, user_id = id % 1000, name = 'Theo Okafor', image_url = null } = fields;
  return {
    id,
    company_user_id: id,
    user_id,
    company_id: MY_COMPANY_ID,
    name,
    email: emailOf(name),
    color: null,
    image_url,
    avatar_url: null,
    user_role: 'user',
    status: 'active',
    timezone: null,
    aliases: null,
    address: null,
    phone: null,
    default_user_rate: null,
    default_multiplier: null,
    is_company_owner: false,
    is_primary_owner: false,
    is_owner: false,
    is_client_user: false,
    created_at: '2024-03-01 09:00:00',
    last_active_at: null,
    last_task_assigned_at: null,
    task_stats: { total: 0, urgent: 0, today: 0 },
    user: { id: user_id, name, image_url },
    ...fields,
  };
}
