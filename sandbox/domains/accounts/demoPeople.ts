import type { Days } from '../../daysFrom.ts';
import { AGENCY, SECOND_COMPANY, who } from '../../demoIds.ts';
import { hashPassword } from '../../passwords.ts';
import { newMember } from '../company/newMember.ts';
import type { CompanyUserRow, PeopleRecords, UserRow } from './peopleRecords.ts';

export function demoPeople(days: Days): PeopleRecords {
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
