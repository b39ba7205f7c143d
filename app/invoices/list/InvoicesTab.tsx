import type { Invoice } from '#core/records/invoice.ts';
import type { Column } from '#ui/lists/column.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { PageFoot } from '#ui/lists/PageFoot.tsx';
import { PAGE_SIZE } from './invoiceChoice.ts';
import type { InvoiceList } from './useInvoiceList.ts';

interface InvoicesTabProps {
  readonly list: InvoiceList;
  readonly columns: readonly Column<Invoice>[];
}

/** The company's invoices, with what narrows them down. */
export function InvoicesTab({ list, columns }: InvoicesTabProps) {
  return (
    <>
      <DataTable label="Invoices" columns={columns} rows={list.invoices} empty="No invoice available" />
      <PageFoot page={list.page} pageSize={PAGE_SIZE} total={list.total} onChoose={list.choosePage} />
    </>
  );
}
