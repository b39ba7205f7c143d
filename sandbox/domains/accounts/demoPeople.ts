import type { CompanyUser } from '#core/records/person.ts';
import { hashPassword } from '../../passwords.ts';
import type { DemoDays } from '../../demoDays.ts';
import { AGENCY, SECOND_COMPANY, who } from '../../demoIds.ts';

/** User ids of the staff that runs the deployment. */
export const OPERATORS: readonly number[] = [3];

/** An account: what holds in every company that the person belongs to. */
export interface UserRow {
  readonly id: number;
  readonly name: string;
  readonly email: string;
  readonly password_hash: string;
  readonly image_url: string | null;
  /** The one company that every request of theirs is about; none until they have one. */
  readonly current_company_id: number | null;
}

/** A person's membership in one company, with what the company calls them and knows of them. */
export interface CompanyUserRow extends Pick<
  CompanyUser,
  | 'id'
  | 'user_id'
  | 'company_id'
  | 'name'
  | 'email'
  | 'color'
  | 'user_role'
  | 'status'
  | 'timezone'
  | 'aliases'
  | 'address'
  | 'phone'
  | 'default_user_rate'
  | 'default_multiplier'
  | 'is_owner'
  | 'created_at'
> {
  readonly last_active_at: string | null;
  readonly feed_review_cycle_business_days: number | null;
  /** None until the welcome has been seen. */
  readonly onboarded_at: string | null;
}

/** A signed-in device. Access tokens run out; the refresh token gets a new one. */
export interface SessionRow {
  readonly user_id: number;
  readonly access_token: string;
  /** Milliseconds. */
  readonly expires_at: number;
  readonly refresh_token: string;
  /** The refresh token before this one, and when it was replaced in milliseconds. */
  readonly former_refresh_token?: string;
  readonly refreshed_at?: number;
}

export interface PeopleRecords {
  users: UserRow[];
  companyUsers: CompanyUserRow[];
  sessions: SessionRow[];
}

/** A membership as it begins. */
export function newMember(
  id: number,
  company_id: number,
  { id: user_id, name, email }: UserRow,
  created_at: string,
): CompanyUserRow {
  return {
    id,
    user_id,
    company_id,
    name,
    email,
    color: null,
    user_role: 'user',
    status: 'active',
    timezone: null,
    aliases: null,
    address: null,
    phone: null,
    default_user_rate: null,
    default_multiplier: 1,
    is_owner: false,
    created_at,
    last_active_at: null,
    feed_review_cycle_business_days: null,
    onboarded_at: null,
  };
}

export function demoPeople(days: DemoDays): PeopleRecords {
  // Everybody has the same password, so one hash serves all.
  const password_hash = hashPassword('demo-Pass1', 'demo');
  const user = (id: number, name: string): UserRow => ({
    id,
    name,
    email: `user${id}@demo.test`,
    password_hash,
    image_url: null,
    current_company_id: AGENCY,
  });
  const users = [
    user(1, 'Mara Lindqvist'),
    user(2, 'Priya Nair'),
    user(3, 'Lena Brandt'),
    user(4, 'Theo Okafor'),
    user(5, 'Ivo Dimov'),
    user(6, 'Sam Whitfield'),
    user(7, 'Ola Brennan'),
    user(8, 'Tomas Vidal'),
    user(9, 'June Ramos'),
  ];

  const member = (id: number, user_id: number, fields: Partial<CompanyUserRow>): CompanyUserRow => ({
    ...newMember(
      id,
      AGENCY,
      users.find((row) => row.id === user_id)!,
      days.at(-420),
    ),
    timezone: days.zone,
    onboarded_at: days.at(-420, '09:20'),
    ...fields,
  });
  const companyUsers = [
    member(who.mara, 1, {
      user_role: 'admin',
      color: '#9C27B0',
      address: '14 Lantern Street, Easthaven, ME',
      phone: '(207) 555-0101',
      default_user_rate: 80,
      created_at: days.at(-900),
      last_active_at: days.ago(60),
    }),
    // A partner who counts as an owner, yet without a rate.
    member(who.priya, 2, {
      user_role: 'admin',
      is_owner: true,
      color: '#E91E63',
      phone: '(207) 555-0102',
      created_at: days.at(-870),
      last_active_at: days.ago(25 * 60),
      feed_review_cycle_business_days: 30,
    }),
    member(who.lena, 3, {
      user_role: 'admin', // what runs the deployment opens for admins alone
      color: '#009688',
      default_user_rate: 60,
      last_active_at: days.ago(3 * 3600),
    }),
    member(who.theo, 4, { color: '#2196F3', default_user_rate: 55, last_active_at: days.ago(5 * 60) }),
    member(who.ivo, 5, {
      status: 'inactive',
      color: '#FF9800',
      default_user_rate: 50,
      created_at: days.at(-640),
      last_active_at: days.at(-75, '16:40'),
    }),
    member(who.sam, 6, {
      user_role: 'guest_user',
      color: '#4CAF50',
      created_at: days.at(-200),
      last_active_at: days.at(-1, '15:10'),
    }),
    // Workers never sign in; time is tracked for them.
    member(who.ola, 7, { user_role: 'worker', color: '#FF5722', onboarded_at: null, created_at: days.at(-35) }),
    member(who.tomas, 8, {
      user_role: 'worker',
      color: '#00ACC1',
      aliases: 'Tomás Vidal, T. Vidal',
      address: 'Porto, Portugal',
      timezone: 'Europe/Lisbon',
      default_user_rate: 45,
      onboarded_at: null,
      created_at: days.at(-310),
    }),
    member(who.june, 9, { color: '#673AB7', default_user_rate: 50, created_at: days.at(-6) }),
    member(1101, 1, {
      company_id: SECOND_COMPANY,
      user_role: 'admin',
      color: '#4CAF50',
      created_at: days.at(-12),
      onboarded_at: null,
    }),
  ];
  return { users, companyUsers, sessions: [] };
}
