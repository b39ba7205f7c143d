import { createContext, useContext } from 'react';
import type { InvoiceSums } from '#core/lib/invoices/invoiceTotal.ts';
import type { InvoiceContent } from './loadInvoice.ts';
import type { InvoiceDocumentState } from './useInvoiceDocument.ts';

/** An invoice that is there: what the parts of its document draw. */
export interface OpenInvoice extends InvoiceDocumentState {
  readonly content: InvoiceContent;
  readonly sums: InvoiceSums;
  /** Nothing on it can be changed here: it is locked, or shown to its client. */
  readonly isFixed: boolean;
}

export const InvoiceContext = createContext<OpenInvoice | undefined>(undefined);

/** The invoice whose document a component is a part of. */
export function useInvoice(): OpenInvoice {
  return useContext(InvoiceContext)!;
}
