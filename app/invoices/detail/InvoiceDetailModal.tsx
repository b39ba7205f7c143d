import type { FunctionComponent } from 'react';
import type { Invoice, InvoiceNumber } from '#core/records/invoice.ts';
import type { ChangedInvoice } from '../list/invoiceFilters.ts';

interface InvoiceDetailModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly invoiceId: InvoiceNumber;
  /** Gets what the server has taken. */
  readonly onUpdateItem: (changed: ChangedInvoice) => void;
  readonly onDeleteItem: (id: Invoice['id']) => void;
}

/** An invoice with its chat, over the list. */
export const InvoiceDetailModal: FunctionComponent<InvoiceDetailModalProps> = () => null;
