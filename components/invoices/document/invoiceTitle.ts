import { invoiceDisplayName } from '#core/lib/names.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import type { InvoiceContent } from './loadInvoice.ts';

/** Whether a line stands for all time of a task. */
export const isTaskLine = ({ task_invoice }: Pick<InvoiceLine, 'task_invoice'>) => typeof task_invoice === 'number';

/** What window, print and file of an invoice are called. Lines of tasks don't name their projects. */
export const invoiceTitle = ({ invoice, client, lines }: Pick<InvoiceContent, 'invoice' | 'client' | 'lines'>) =>
  invoiceDisplayName(
    { ...invoice, client },
    lines.filter((line) => !isTaskLine(line)),
  );
