import type { Invoice } from '#core/records/invoice.ts';
import type { Column } from '#ui/lists/column.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import type { InvoiceList } from './useInvoiceList.ts';

interface InvoicesTabProps {
  readonly list: InvoiceList;
  readonly columns: readonly Column<Invoice>[];
}

/** The company's invoices, with what narrows them down. */
export function InvoicesTab({ list, columns }: InvoicesTabProps) {
  return <DataTable label="Invoices" columns={columns} rows={list.invoices} empty="No invoice available" />;
}
