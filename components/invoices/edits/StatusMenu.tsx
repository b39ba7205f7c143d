import { ChevronDown } from 'lucide-react';
import { useState } from 'react';
import type { Invoice, InvoiceStatus } from '#core/records/invoice.ts';
import { MenuButton } from '#ui/overlay/MenuButton.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { askToVoid } from '../askToVoid.ts';
import { ApplyPaymentModal } from '../dialogs/ApplyPaymentModal.tsx';
import { InvoiceNoteModal } from '../dialogs/InvoiceNoteModal.tsx';
import { useInvoice } from '../document/invoiceContext.ts';
import { changeInvoice } from './changeInvoice.ts';
import { NOT_UPDATED, UPDATED } from './messages.ts';
import { STATUSES } from './statuses.ts';
import { toastUndoableChange } from './toastUndoableChange.ts';

/** How far an invoice has got. A new status leads to its payment, or to a note. */
export function StatusMenu() {
  const open = useInvoice();
  const { invoice } = open.content;
  const [next, setNext] = useState<'payment' | 'note'>();
  const { label, look } = STATUSES[invoice.status];
  if (open.isFixed) return <span className={`tlm-badge ${look}`}>{label}</span>;

  const choose = async (status: InvoiceStatus) => {
    const former = invoice.status;
    if (status === former || (status === 'voided' && !(await askToVoid(invoice.invoice_id)))) return;
    const replaced = { from: former, read: (now: Invoice) => now.status };
    const failure = await changeInvoice(open, { status }, { replaced });
    const present = failure?.presentValue as InvoiceStatus | undefined;
    if (present) return toastError(`Somebody else has made this invoice “${STATUSES[present].label}” meanwhile.`);
    if (failure) return toastFailure(failure, NOT_UPDATED);
    toastUndoableChange(open, UPDATED, { status }, (now) => changeInvoice(now, { status: former }));
    setNext(status === 'paid' ? 'payment' : 'note');
  };
  const dialog = { invoice, onClose: () => setNext(undefined), onUpdateItem: open.publish };
  return (
    <>
      <MenuButton
        Icon={ChevronDown}
        label="Status"
        text={label}
        className={`tlm-badge tlm-target ${look}`}
        placement="bottom-start"
        entries={(Object.keys(STATUSES) as InvoiceStatus[]).map((status) => ({
          label: STATUSES[status].label,
          isCurrent: status === invoice.status,
          onPick: () => void choose(status),
        }))}
      />
      <ApplyPaymentModal {...dialog} isOpen={next === 'payment'} amount={open.sums.amount} />
      <InvoiceNoteModal {...dialog} isOpen={next === 'note'} />
    </>
  );
}
