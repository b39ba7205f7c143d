import { groupBy } from '#core/lib/groupBy.ts';
import type { Records } from '../../records.ts';
import type { ProjectRow } from '../projects/projectRecords.ts';
import type { InvoiceRow } from './invoiceRecords.ts';

/** Finds the projects that an invoice has lines of. Who asks for many invoices makes one of it for all. */
export function invoiceProjects(records: Records): (row: InvoiceRow) => ProjectRow[] {
  const places = new Map(records.contracts.map(({ id, project_id }) => [id, project_id]));
  const lines = groupBy(
    [
      ...records.timers,
      ...records.invoiceItems,
      ...records.billedContracts.map((row) => ({ ...row, project_id: places.get(row.contract_id) ?? null })),
    ],
    (line) => line.invoice_id,
  );
  return ({ invoice_id, former_lines }) => {
    const ids = new Set((former_lines ?? lines.get(invoice_id) ?? []).map(({ project_id }) => project_id));
    return records.projects.filter(({ id }) => ids.has(id));
  };
}
