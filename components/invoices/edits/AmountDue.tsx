/*
 * Draws the amount due and gives admins three ways to act on it: type another, toggle the lock, or
 * take the total from the lines. A shared invoice gets the bare figure and none of these. Each
 * action awaits a helper that gives back a failure or nothing. The two that set the amount then
 * offer an undo, built from the invoice as it was when the component was drawn.
 */
import { Lock, LockOpen, RefreshCw } from 'lucide-react';
import { useRef } from 'react';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { followsLines, invoiceAmount, subtotal } from '#core/lib/invoices/invoiceTotal.ts';
import { findMoneyError, readAmount, totalToDecimal } from '#core/lib/money.ts';
import type { Invoice } from '#core/records/invoice.ts';
import { isOwner } from '#core/session/role.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { EditableCell } from '#ui/forms/EditableCell.tsx';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { useInvoice } from '../document/invoiceContext.ts';
import { InvoiceMoney } from '../document/InvoiceMoney.tsx';
import { countedLines } from '../document/useInvoiceDocument.ts';
import { changeInvoice } from './changeInvoice.ts';
import { totalOfAmount } from './feeChanges.ts';
import { NOT_UPDATED, UPDATED } from './messages.ts';
import { syncTotal } from './syncTotal.ts';
import { toastUndoableChange } from './toastUndoableChange.ts';
import { toggleTotalLock } from './toggleTotalLock.ts';
import { unsavedTotal } from './unsavedTotal.ts';

/**
 * What the client has to pay: on link and paper what remains of it. Owners see the whole, and can fix it or take it from
 * the lines again.
 */
export function AmountDue() {
  const open = useInvoice();
  const { isShared, isFixed, sums } = open;
  const { invoice } = open.content;
  const { hideClientRates } = usePresentationMode();
  const isAdmin = useSelect('userData', isOwner);
  const area = useRef<HTMLSpanElement>(null);
  // Without payments the amount stands as it is, even below zero. After a payment the balance ends
  // at 0, so a remaining of -30 shows 0 and one of 60 shows 60.
  const due = sums.paid === 0 ? sums.amount : Math.max(0, sums.remaining);
  if (isShared) return <InvoiceMoney amount={due} className="font-semibold" />;
  // Holds both figures where they differ and leaves the choice to `no-print` and `print-only`, so
  // printing needs no other render.
  const amount = (
    <span className="font-semibold">
      <InvoiceMoney amount={sums.amount} className={due === sums.amount ? '' : 'no-print'} />
      {due !== sums.amount && (
        <span className="print-only">
          <InvoiceMoney amount={due} />
        </span>
      )}
    </span>
  );

  const toggleLock = async () => {
    const failure = await toggleTotalLock(open);
    if (failure) toastFailure(failure, NOT_UPDATED);
  };
  const takeFromLines = async () => {
    // Rows that are still being written count as well, and each only once: `countedLines` leaves
    // out the line that such a row has become.
    const total = subtotal(countedLines(open.content.lines, open.newRows));
    const failure = await syncTotal(open, total);
    if (failure) return toastFailure(failure, NOT_UPDATED);
    // `invoice` comes from the render before the change, so even after the await these are the
    // former values, which the undo needs.
    const { service_fee_amount, total_locked, is_locked } = invoice;
    const former = invoice.total ?? 0;
    toastUndoableChange(open, UPDATED, { total }, (now) =>
      // One that was typed comes back with its own fee.
      total_locked && !is_locked
        ? changeInvoice(now, { total: former, service_fee_amount, total_locked })
        : syncTotal(now, former),
    );
  };
  const setByHand = async (amount: number, from: number) => {
    // What is typed is the amount due, not the stored total, so `totalOfAmount` works out the
    // fields to save. The lock goes into the same change, so there is no moment at which the new
    // total is saved but still unlocked.
    const typed = { ...totalOfAmount(amount, invoice), total_locked: true };
    // Shown once it is there: the lock takes the field away, with what is typed in it.
    // One that follows its lines has no total that somebody typed.
    const read = (now: Invoice) => (now.total_locked ? invoiceAmount(now) : from);
    const failure = await changeInvoice(open, typed, { shown: {}, replaced: { from, read } });
    // Handed back to `EditableCell` as the result of its `save`, where the other two handlers show
    // a toast themselves.
    if (failure) return failure;
    const now = document.activeElement!;
    // When the field goes, the browser drops its focus to the body. The first button in the area,
    // which is the lock, then takes it, so that keyboard users keep their place. Whoever has moved
    // on to something else meanwhile is left there.
    if (now === document.body || area.current?.contains(now)) area.current?.querySelector('button')?.focus();
    const { total, service_fee_amount } = invoice;
    // The lines may come to something else by then.
    const former = { ...(!followsLines(invoice) && { total, service_fee_amount }), total_locked: false };
    // The undo always unlocks, because a total can be typed only while it is unlocked. The former
    // total and fee go along just where the invoice didn't follow its lines; otherwise the
    // unlocking alone is sent.
    toastUndoableChange(open, UPDATED, typed, (now) => changeInvoice(now, former));
  };
  // After an edit in this window the stored total may lag behind the lines for a while. The
  // differing figure and its button wait until `unsavedTotal` has nothing left, or they would show
  // up during ordinary typing.
  const isBeingSaved = open.isEdited && unsavedTotal(invoice, sums) !== undefined;
  // A locked total has to be unlocked before it can be typed over. Hidden client rates rule the
  // field out too, since it is given the bare figure as its `text`.
  const isEditable = isAdmin && !isFixed && !invoice.total_locked && !hideClientRates;

  return (
    <span ref={area} className="flex flex-wrap items-center justify-end gap-1 *:data-edit-field:w-28">
      {isAdmin && (
        <span className="no-print -ml-1.25 flex pointer-coarse:-ml-2.25">
          <IconButton
            Icon={invoice.total_locked ? Lock : LockOpen}
            label={invoice.total_locked ? 'Unlock the total' : 'Lock the total'}
            onClick={() => void toggleLock()}
          />
        </span>
      )}
      {isEditable ? (
        <EditableCell
          label="Amount due"
          value={sums.amount}
          text={totalToDecimal(sums.amount, false)}
          content={amount}
          read={readAmount}
          findError={findMoneyError}
          save={setByHand}
          failureText={NOT_UPDATED}
          className="tlm-quiet-input tlm-target w-auto text-right"
        />
      ) : (
        amount
      )}
      {isAdmin && sums.other !== undefined && !isBeingSaved && (
        <span className="no-print flex items-center text-13 font-medium text-danger-ink">
          (<InvoiceMoney amount={sums.other} />)
          <IconButton
            Icon={RefreshCw}
            label="Update invoice total to match calculated amount"
            onClick={() => void takeFromLines()}
          />
        </span>
      )}
    </span>
  );
}
