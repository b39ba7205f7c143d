import { sameId } from '#core/lib/sameId.ts';
import type { Account } from '#core/records/company.ts';

type CompanyId = Account['company_id'] | undefined;

/** A company as operators see it in their list. */
export interface AccountRow {
  readonly id: Account['company_id'];
  readonly name: string;
  readonly status: Account['company_status'];
  /** "YYYY-MM-DD" */
  readonly createdOn: string;
  readonly users: number;
  readonly projects: number;
  /** The viewer works in it now, and would shut themselves out. */
  readonly isOwn: boolean;
  /** Its status is being changed. */
  readonly isBusy: boolean;
}

/** A company of an unknown status stands under "All" alone. */
export const ACCOUNT_FILTERS = [
  { label: 'All', lets: () => true },
  { label: 'Active', lets: ({ status }: AccountRow) => status === 1 },
  { label: 'Inactive', lets: ({ status }: AccountRow) => status === 0 },
] as const;

export const toAccountRow = (account: Account, ownId: CompanyId, busyId: CompanyId): AccountRow => ({
  id: account.company_id,
  name: account.company_name,
  status: account.company_status,
  createdOn: account.parent_company_created_at.split(' ')[0]!,
  users: account.sub_companies.length,
  projects: account.projects.length,
  isOwn: sameId(account.company_id, ownId),
  isBusy: account.company_id === busyId,
});
