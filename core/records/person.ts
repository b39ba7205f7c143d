import {
  amount,
  answer,
  byKey,
  instant,
  list,
  maybe,
  needed,
  neededFlag,
  neededNumber,
  record,
  withStandIns,
} from './record.ts';

export type CompanyRole = 'admin' | 'user' | 'guest_user' | 'worker';

/** The stored session: who is signed in, in which company, with which tokens. */
export interface UserData {
  readonly access_token?: string;
  /** The token of older sign-ins; counts when there is no `access_token`. */
  readonly auth_token?: string;
  readonly refresh_token?: string;
  /** Seconds. */
  readonly expires_in?: number;
  readonly user_id: number;
  readonly role: Exclude<CompanyRole, 'worker'>;
  readonly name: string;
  readonly email: string;
  readonly image_url?: string | null;
  readonly is_superadmin?: boolean;
  /** An operator is signed in as this person. */
  readonly is_impersonated?: boolean;
  readonly onboarded_at?: string | null;
  readonly setup_completed_at?: string | null;
  readonly setup_pending_count?: number;
  readonly companyUser: SessionCompanyUser;
}

/** The signed-in person's membership in the current company. */
export interface SessionCompanyUser {
  readonly id: number;
  readonly company_id: number;
  readonly name: string;
  readonly email: string;
  readonly color: string | null;
  readonly user_role: CompanyRole;
  readonly status?: CompanyUser['status'];
  readonly image_url?: string | null;
  readonly created_at?: string;
  readonly timezone?: string | null;
  /** Days over which the review of old tasks is spread; 63 for null, and while nobody has told. */
  readonly feed_review_cycle_business_days?: number | null;
}

export const userData = record<UserData>({
  user_id: neededNumber,
  role: needed,
  name: '',
  email: '',
  is_superadmin: maybe(neededFlag),
  is_impersonated: maybe(neededFlag),
  onboarded_at: instant,
  setup_completed_at: instant,
  setup_pending_count: maybe(neededNumber),
  companyUser: record<SessionCompanyUser>({
    id: neededNumber,
    company_id: neededNumber,
    name: '',
    email: '',
    user_role: needed,
  }),
});

/** A member of a company. */
export interface CompanyUser {
  /** The company user id, used wherever a person is named. */
  readonly id: number;
  readonly company_user_id: number;
  readonly user_id: number;
  readonly company_id: number;
  readonly name: string;
  readonly fullname?: string;
  readonly email: string;
  readonly color: string | null;
  readonly image_url: string | null;
  readonly avatar_url: string | null;
  readonly user_role: CompanyRole;
  readonly status: 'active' | 'inactive';
  readonly timezone: string | null;
  readonly aliases: string | null;
  readonly address: string | null;
  readonly phone: string | null;
  readonly default_user_rate: number | null;
  readonly default_multiplier: number | null;
  /** Counts as an owner: the primary one, or tagged as a partner. */
  readonly is_company_owner: boolean;
  readonly is_primary_owner: boolean;
  /** Tagged as a partner. */
  readonly is_owner: boolean;
  readonly is_client_user: boolean;
  readonly created_at: string;
  readonly last_active_at?: string | null;
  readonly last_task_assigned_at: string | null;
  readonly task_stats: { readonly total: number; readonly urgent: number; readonly today: number };
  /** How they are known in all their companies. `email` signs them in; they alone are told. */
  readonly user: {
    readonly id: number;
    readonly name: string;
    readonly image_url: string | null;
    readonly email?: string;
  };
  /** As in the session. They alone are told. */
  readonly feed_review_cycle_business_days?: number | null;
}

/** The two are the same, and some answers have only one of them. */
const bothIds = ({ id, company_user_id }: Partial<CompanyUser>) => ({ id: company_user_id, company_user_id: id });

export const companyUser = record<CompanyUser>(
  {
    id: neededNumber,
    company_user_id: 0,
    user_id: 0,
    company_id: 0,
    name: '',
    email: '',
    user_role: 'user',
    status: 'active',
    default_user_rate: maybe(amount),
    default_multiplier: maybe(amount),
    is_company_owner: false,
    is_primary_owner: false,
    is_owner: false,
    is_client_user: false,
    created_at: '',
    task_stats: record<CompanyUser['task_stats']>({ total: 0, urgent: 0, today: 0 }),
    user: { id: 0, name: '', image_url: null },
    feed_review_cycle_business_days: maybe(neededNumber),
  },
  bothIds,
);

/** Whoever has no name is listed under one that tells them apart. */
export const withName = (member: CompanyUser): CompanyUser =>
  member.name ? member : withStandIns(member, { name: `Anonymous${member.id}` });

/** One of the company's own list, where a client's guest must not pass for a colleague. */
export const listedMember = record<CompanyUser>({ ...companyUser.fields, user_role: needed }, bothIds);

export interface PendingInvite {
  readonly id: number;
  readonly name: string | null;
  readonly email: string;
  readonly user_role: CompanyRole;
  /** Whose guest it will be. */
  readonly client_name?: string | null;
}

export const pendingInvite = record<PendingInvite>({ id: neededNumber, email: '', user_role: needed });

/** What an invited person is shown. */
export interface Invitation {
  /** Name of the company. */
  readonly company: string;
  /** Name of the member who invited them. */
  readonly company_user: string;
}

export const invitation = record<Invitation>({ company: needed, company_user: '' });

/** What became of several invitations that were sent together. */
export interface InviteReport {
  /** A missing count is 0. */
  readonly totals: {
    readonly invited?: number;
    readonly skipped_existing?: number;
    readonly invalid?: number;
    readonly failed?: number;
  };
  readonly results: readonly {
    readonly email: string;
    /** Any value but those named: the mail was not sent. */
    readonly status: 'invited' | 'skipped_existing' | 'invalid' | (string & {});
    readonly message?: string;
  }[];
}

export const inviteReport = answer<InviteReport>({
  totals: byKey(neededNumber),
  results: list(record<InviteReport['results'][number]>({ email: needed, status: '' })),
});
