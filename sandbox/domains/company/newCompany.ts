import type { CompanyRow } from './companyRecords.ts';
import { DEFAULT_STATUSES } from './defaultStatuses.ts';

/** A company as it begins: nothing decided, and the workflow that all start with. */
export function newCompany(id: number, name: string, created_at: string): CompanyRow {
  return {
    id,
    name,
    legal_name: null,
    acronym: null,
    representative_name: null,
    address1: null,
    address2: null,
    city: null,
    state: null,
    zip: null,
    country: null,
    phone: null,
    invoice_email: null,
    tax_id: null,
    logo: null,
    payment_method: null,
    is_active: true,
    created_at,
    kept_by_company_id: null,
    primary_owner_id: null,
    settings: {},
    statuses: DEFAULT_STATUSES,
  };
}
