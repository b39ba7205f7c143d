import { useMemo } from 'react';
import type { Invoice, InvoiceNumber } from '#core/records/invoice.ts';
import type { Column } from '#ui/lists/column.ts';
import type { ChangedInvoice } from '../list/invoiceFilters.ts';

/** What a row of the list leads to. Keep the same functions. */
export interface InvoiceRowSteps {
  readonly onOpenPaymentModal: (invoice: Invoice) => void;
  readonly onOpenNoteModal: (invoice: Invoice) => void;
  readonly onOpenInvoiceModal: (number: InvoiceNumber) => void;
  /** Gets what the server has taken. */
  readonly onUpdateItem: (changed: ChangedInvoice) => void;
}

export function useInvoiceColumns({ onOpenInvoiceModal }: InvoiceRowSteps): readonly Column<Invoice>[] {
  return useMemo(
    () => [
      {
        head: '#',
        sortKey: 'invoice_id',
        cell: ({ invoice_id }) => (
          <button type="button" onClick={() => onOpenInvoiceModal(invoice_id)}>
            {invoice_id}
          </button>
        ),
      },
    ],
    [onOpenInvoiceModal],
  );
}
