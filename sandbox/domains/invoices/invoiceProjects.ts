import type { Records } from '../../records.ts';
import type { ProjectRow } from '../projects/projectRecords.ts';
import { invoiceLines } from './invoiceLines.ts';
import type { InvoiceRow } from './invoiceRecords.ts';

/** The projects that an invoice has lines of. */
export function invoiceProjects({ invoice_id }: InvoiceRow, records: Records): ProjectRow[] {
  const ids = new Set(invoiceLines(invoice_id, records).map(({ project_id }) => project_id));
  return records.projects.filter(({ id }) => ids.has(id));
}
