/*
 * Shows an invoice's status as a button whose pick is handed to `changeStatus`. Once that resolves
 * to true, `next` opens one of two dialogs: the payment for "paid", the note for any other status.
 * A refused or failed change opens neither. Closing a dialog clears `next`, and what it saves
 * reaches the open invoice through `publish`.
 */
import { useState } from 'react';
import type { InvoiceStatus } from '#core/records/invoice.ts';
import { useMoneyText } from '../../presentation/useMoneyText.ts';
import { ApplyPaymentModal } from '../dialogs/ApplyPaymentModal.tsx';
import { InvoiceNoteModal } from '../dialogs/InvoiceNoteModal.tsx';
import { useInvoice } from '../document/invoiceContext.ts';
import { changeStatus } from './changeStatus.ts';
import { NOT_UPDATED, UPDATED } from './messages.ts';
import { StatusButton } from './StatusButton.tsx';
import { statusLook } from './statuses.ts';

/** How far an invoice has got. A new status leads to its payment, or to a note. */
export function StatusMenu() {
  const open = useInvoice();
  const { invoice } = open.content;
  const [next, setNext] = useState<'payment' | 'note'>();
  const moneyText = useMoneyText();
  const { label, look } = statusLook(invoice.status);
  // Stays below the hooks, since React needs them called in the same order on each render.
  if (open.isFixed) return <span className={`tlm-badge ${look}`}>{label}</span>;

  const choose = async (status: InvoiceStatus) => {
    // Picking the current status again would otherwise bring a toast and a dialog without any
    // change.
    if (status === invoice.status) return;
    if (await changeStatus(open, status, { done: UPDATED, failed: NOT_UPDATED }, moneyText))
      setNext(status === 'paid' ? 'payment' : 'note');
  };
  const dialog = { invoice, onClose: () => setNext(undefined), onUpdateItem: open.publish };
  return (
    <>
      <StatusButton status={invoice.status} onPick={(status) => void choose(status)} />
      <ApplyPaymentModal {...dialog} isOpen={next === 'payment'} amount={open.sums.amount} />
      <InvoiceNoteModal {...dialog} isOpen={next === 'note'} />
    </>
  );
}
