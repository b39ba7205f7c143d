import { createContext, type RefObject, useContext } from 'react';
import type { InvoiceSums } from '#core/lib/invoices/invoiceTotal.ts';
import type { Invoice } from '#core/records/invoice.ts';
import type { InvoiceContent } from './loadInvoice.ts';
import type { InvoiceDocumentState } from './useInvoiceDocument.ts';

/** An invoice that is there: what the parts of its document draw. */
export interface OpenInvoice extends InvoiceDocumentState {
  readonly content: InvoiceContent;
  readonly sums: InvoiceSums;
  /** Nothing on it can be changed here: it is locked, or shown to its client. */
  readonly isFixed: boolean;
  /** What is printed, and made into a PDF. */
  readonly paper: RefObject<HTMLDivElement | null>;
}

/** What it takes to change an invoice: its open document, or what a list knows of it, which has none of its lines. */
export interface EditableInvoice extends Pick<
  OpenInvoice,
  'source' | 'mode' | 'change' | 'publish' | 'newRows' | 'isEdited'
> {
  readonly content: Pick<InvoiceContent, 'invoice'>;
  readonly sums?: InvoiceSums;
}

/** What stays the same while lines change. */
export interface SteadyInvoice extends Pick<OpenInvoice, 'source' | 'mode' | 'isShared' | 'isFixed'> {
  readonly id: Invoice['id'];
  /** In which the company counts days, so that all who read the invoice find the same; empty: the reader's own. */
  readonly zone: string;
  /** All of it, as it stands by then, or stood when its document was closed. */
  readonly latest: () => OpenInvoice | undefined;
}

export const InvoiceContext = createContext<OpenInvoice | undefined>(undefined);
export const SteadyInvoiceContext = createContext<SteadyInvoice | undefined>(undefined);

/** The invoice whose document a component is a part of. Draws it again with each change: lines take `useSteadyInvoice`. */
export function useInvoice(): OpenInvoice {
  return useContext(InvoiceContext)!;
}

/** For what stands in every line: a change of one draws no other. */
export function useSteadyInvoice(): SteadyInvoice {
  return useContext(SteadyInvoiceContext)!;
}
