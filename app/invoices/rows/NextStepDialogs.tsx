import { useState } from 'react';
import { ApplyPaymentModal } from '#components/invoices/dialogs/ApplyPaymentModal.tsx';
import { InvoiceNoteModal } from '#components/invoices/dialogs/InvoiceNoteModal.tsx';
import type { Invoice } from '#core/records/invoice.ts';
import type { ChangedInvoice } from '../changedInvoice.ts';

/** What a new status leads to. It holds the invoice itself, which may have left the list by then. */
export interface NextStep {
  readonly kind: 'payment' | 'note';
  readonly invoice: Invoice;
}

interface NextStepDialogsProps {
  readonly step: NextStep | undefined;
  readonly onClose: () => void;
  readonly onUpdateItem: (changed: ChangedInvoice) => void;
}

/** Ask for an invoice's payment, or for a note. */
export function NextStepDialogs({ step, onClose, onUpdateItem }: NextStepDialogsProps) {
  const [last, setLast] = useState(step); // still there while it fades
  if (step && step !== last) setLast(step);
  if (!last) return null;
  const { invoice } = last;
  const dialog = {
    invoice,
    onClose,
    onUpdateItem: (changed: Partial<Invoice>) => onUpdateItem({ ...changed, id: invoice.id }),
  };
  return (
    <>
      <ApplyPaymentModal {...dialog} isOpen={step?.kind === 'payment'} />
      <InvoiceNoteModal {...dialog} isOpen={step?.kind === 'note'} />
    </>
  );
}
