import type { CompanyUser } from '#core/records/person.ts';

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
  /** Stays while the tokens change. */
  readonly id: string;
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
