/*
 * Declares the rows for users, their memberships in companies and their signed-in devices, which
 * are linked by `user_id` and `company_id`, and starts the three lists empty.
 */
import type { CompanyUser } from '#core/records/person.ts';
import type { DemoDays } from './days.ts';

export interface UserRow {
  readonly id: number;
  readonly name: string;
  readonly email: string;
  readonly password_hash: string;
}

export type CompanyUserRow = Pick<
  CompanyUser,
  'id' | 'user_id' | 'company_id' | 'name' | 'email' | 'color' | 'user_role' | 'status'
>;

/** A signed-in device. Access tokens run out; the refresh token gets a new one. */
export interface SessionRow {
  readonly access_token: string;
  readonly refresh_token: string;
  readonly user_id: number;
  readonly company_id: number;
  /** Milliseconds. */
  readonly expires_at: number;
}

export interface PeopleRecords {
  users: UserRow[];
  companyUsers: CompanyUserRow[];
  sessions: SessionRow[];
}

/**
 * Each call makes new arrays, so rows added to one result do not appear in another.
 */
export function demoPeople(_days: DemoDays): PeopleRecords {
  return { users: [], companyUsers: [], sessions: [] };
}
