/*
 * Shows one invoice in a dialog that can fade out after its number is gone. The modal remembers
 * the last number it was given and uses it as the key of the dialog, so another invoice starts
 * with fresh state. The inner dialog puts a notice in place of the invoice once that is deleted,
 * and hands changes and deletions on to its caller.
 */
import { useState } from 'react';
import { InvoiceDetailWithChat } from '#components/invoices/detail/InvoiceDetailWithChat.tsx';
import type { Invoice, InvoiceNumber } from '#core/records/invoice.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import type { ChangedInvoice } from '../changedInvoice.ts';

interface InvoiceDetailModalProps {
  /** None while it is closed. */
  readonly invoiceId: InvoiceNumber | undefined;
  readonly onClose: () => void;
  /** Gets what the server has taken. */
  readonly onUpdateItem: (changed: ChangedInvoice) => void;
  /**
   * Gets the id of the record, which is not the number the dialog is opened by.
   */
  readonly onDeleteItem: (id: Invoice['id']) => void;
}

/** An invoice with its chat, over the list. */
export function InvoiceDetailModal({ invoiceId, ...props }: InvoiceDetailModalProps) {
  const [last, setLast] = useState(invoiceId); // still there while it fades
  // Setting state during rendering makes React start over before it renders the children, so the
  // former invoice doesn't show up under a new number. The comparison keeps this from looping, and
  // undefined is passed over, so closing leaves the last number in place.
  if (invoiceId && invoiceId !== last) setLast(invoiceId);
  // Until a first invoice is opened, last is undefined, whatever the type of number says.
  return (
    <FadeOut isOpen={invoiceId !== undefined} ms={500}>
      <DetailDialog key={last} {...props} number={last!} />
    </FadeOut>
  );
}

interface DetailDialogProps extends Omit<InvoiceDetailModalProps, 'invoiceId'> {
  readonly number: InvoiceNumber;
}

function DetailDialog({ number, onClose, onUpdateItem, onDeleteItem }: DetailDialogProps) {
  // Belongs to one invoice: another number means another key, and so a dialog where this is false
  // again.
  const [isDeleted, setIsDeleted] = useState(false);
  return (
    <Dialog
      name="Invoice Detail"
      hasLongTexts
      backdrop="tlm-between-drawers max-md:p-0"
      className="h-[calc(100dvh-150px)] max-h-none w-[calc(100%-32px)] max-w-[1400px] max-md:h-dvh max-md:w-full max-md:max-w-none max-md:rounded-none"
      onClose={onClose}
    >
      <DialogHead title="Invoice Detail" onClose={onClose} />
      <div className="min-h-0 flex-1">
        {isDeleted ? (
          <div className="flex h-full flex-col items-center justify-center gap-4">
            <p className="text-16 font-semibold">Invoice #{number} is deleted</p>
            <button ref={takeFocus} type="button" className="tlm-btn btn-secondary" onClick={onClose}>
              Close
            </button>
          </div>
        ) : (
          <InvoiceDetailWithChat
            number={number}
            onUpdateItem={onUpdateItem}
            onDeleteItem={(id) => {
              // The dialog stays open with the notice until onClose is called, so the caller
              // needn't close it on a deletion.
              setIsDeleted(true);
              onDeleteItem(id);
            }}
          />
        )}
      </div>
    </Dialog>
  );
}
