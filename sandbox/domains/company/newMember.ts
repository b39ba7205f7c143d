import type { CompanyUserRow, UserRow } from '../accounts/peopleRecords.ts';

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
