import type { Call } from '../../call.ts';
import { invoiceOf } from '../time/fixedTime.ts';
import type { InvoiceItemRow } from './invoiceRecords.ts';

type Reader = Pick<Call, 'records' | 'me'>;

/** What the company bills beside tracked time, on invoices or waiting for one. */
export function companyItems({ records, me }: Reader): InvoiceItemRow[] {
  const projects = new Set(
    records.projects.filter((row) => row.owner_company_id === me.company_id).map(({ id }) => id),
  );
  const expenses = new Set(records.expenses.filter((row) => row.company_id === me.company_id).map(({ id }) => id));
  return records.invoiceItems.filter(({ project_id, expense_id }) =>
    project_id === null ? expense_id !== null && expenses.has(expense_id) : projects.has(project_id),
  );
}

/** Those that no invoice bills. A voided one bills nothing. */
export function waitingItems(reader: Reader): InvoiceItemRow[] {
  return companyItems(reader).filter((row) => !invoiceOf(row, reader));
}
