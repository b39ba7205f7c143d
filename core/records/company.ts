import { amount, answer, list, maybe, neededFlag, neededNumber, record } from './record.ts';

/** A company as its people see it: its own record, printed on invoices as well. */
export interface Company {
  readonly id: number;
  readonly name: string;
  readonly legal_name: string | null;
  /** Shown in place of the name where room is short. */
  readonly acronym: string | null;
  readonly representative_name: string | null;
  readonly address1: string | null;
  readonly address2: string | null;
  readonly city: string | null;
  readonly state: string | null;
  readonly zip: string | null;
  readonly country: string | null;
  readonly phone: string | null;
  readonly invoice_email: string | null;
  readonly tax_id: string | null;
  /** Path of the uploaded picture. */
  readonly logo: string | null;
  /** What invoices print after "Payable by". */
  readonly payment_method: string | null;
}

export const company = record<Company>({ id: neededNumber, name: '' });

/** Features that a company has. It can switch off all but its finances. */
export type CompanyFeature = 'finances' | 'job-board' | 'commitments' | 'vault' | 'crm';

/** What a company's owner decides for everybody in it. Job board, vault and chat text count as on while missing. */
export interface CompanySettings {
  readonly job_board_enabled?: boolean;
  readonly commitments_enabled?: boolean;
  readonly vault_enabled?: boolean;
  readonly crm_enabled?: boolean;
  readonly job_board_pool_membership_only?: boolean;
  readonly show_chat_in_notifications?: boolean;
  /** Zone in which reports cut days and months; empty: each viewer's own. */
  readonly timezone?: string;
  /** Language code; "en" while missing. */
  readonly base_language?: string;
  /** Factor on the amount of AI-assisted time; 1 while missing. */
  readonly ai_time_multiplier?: number | null;
}

const flag = maybe(neededFlag);

export const companySettings = record<CompanySettings>({
  job_board_enabled: flag,
  commitments_enabled: flag,
  vault_enabled: flag,
  crm_enabled: flag,
  job_board_pool_membership_only: flag,
  show_chat_in_notifications: flag,
  ai_time_multiplier: maybe(amount),
});

/** What a company's files take up, as measured last night. */
export interface StorageUsage {
  /** None: not measured yet. */
  readonly measured_at?: string | null;
  readonly totals: { readonly bytes: number; readonly files: number };
  /** Largest first. */
  readonly projects: readonly {
    readonly project_id: string | null;
    readonly project: string;
    readonly bytes: number;
  }[];
}

export const storageUsage = answer<StorageUsage>(
  {
    totals: record<StorageUsage['totals']>({ bytes: 0, files: 0 }),
    projects: list(record<StorageUsage['projects'][number]>({ project: '', bytes: 0 })),
  },
  // Before the first measurement there is nothing to send.
  ({ measured_at }) => (measured_at ? {} : { totals: { bytes: 0, files: 0 }, projects: [] }),
);

/** A company as the operators of this deployment see it. */
export interface Account {
  readonly company_id: number;
  readonly company_name: string;
  /** 1 lets its people in, 0 shuts them out. */
  readonly company_status: number;
  readonly parent_company_created_at: string;
  /** One for each person; only their number is shown. */
  readonly sub_companies: readonly unknown[];
  readonly projects: readonly unknown[];
}

export const account = record<Account>({
  company_id: neededNumber,
  company_name: '',
  company_status: neededNumber,
  parent_company_created_at: '',
  sub_companies: [],
  projects: [],
});
