import type { Company, CompanySettings } from '#core/records/company.ts';
import type { StatusRow } from '#core/records/task.ts';

export interface CompanyRow extends Company {
  readonly is_active: boolean;
  readonly created_at: string;
  /** The company that keeps this one for its client, until the client takes it over. */
  readonly kept_by_company_id: number | null;
  /** Company user id of the primary owner; none while another company keeps this one. */
  readonly primary_owner_id: number | null;
  readonly settings: CompanySettings;
  /** The workflow of its tasks, in order. */
  readonly statuses: readonly StatusRow[];
}

export interface CompanyRecords {
  companies: CompanyRow[];
}
