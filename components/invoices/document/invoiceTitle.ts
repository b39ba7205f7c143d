import { invoiceDisplayName } from '#core/lib/names.ts';
import { isTaskLine } from './isTaskLine.ts';
import type { InvoiceContent } from './loadInvoice.ts';

/** What window, print and file of an invoice are called. Lines of tasks don't name their projects. */
export const invoiceTitle = ({ invoice, client, lines }: Pick<InvoiceContent, 'invoice' | 'client' | 'lines'>) =>
  invoiceDisplayName(
    { ...invoice, client },
    lines.filter((line) => !isTaskLine(line)),
  );
