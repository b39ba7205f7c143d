import type { Call } from '../../call.ts';
import type { InvoiceItemRow } from './invoiceRecords.ts';

/** What the company bills beside tracked time, on invoices or waiting for one. */
export function companyItems({ records, me }: Pick<Call, 'records' | 'me'>): InvoiceItemRow[] {
  const own = new Set(records.projects.filter((row) => row.owner_company_id === me.company_id).map(({ id }) => id));
  return records.invoiceItems.filter((row) => row.project_id !== null && own.has(row.project_id));
}
