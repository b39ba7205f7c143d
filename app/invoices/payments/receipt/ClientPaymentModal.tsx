/*
 * Edits one payment in a dialog, from its own fields to the invoices it is spread over.
 * `useReceipt` holds the payment and `useParts` works on top of it, sharing the error check that
 * saving uses. Choosing an invoice swaps the list for an amount form, and applying that amount is
 * a step apart from Save. A successful save closes the dialog directly, while closing it in any
 * other way also gives up the receipt.
 */
import { ReceiptText } from 'lucide-react';
import { type KeyboardEvent, useRef, useState } from 'react';
import type { ClientPayment, Invoice } from '#core/records/invoice.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { FULL_ON_PHONES } from '#ui/dialogs/fullOnPhones.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { unfinishedDays } from '#ui/forms/unfinishedDays.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { AppliedParts } from './AppliedParts.tsx';
import { ChosenInvoice } from './ChosenInvoice.tsx';
import { InvoiceChooser } from './InvoiceChooser.tsx';
import { ReceiptFields } from './ReceiptFields.tsx';
import type { ReceiptForm } from './receiptForm.ts';
import { NOT_LOADED, useParts } from './useParts.ts';
import { useReceipt } from './useReceipt.ts';

interface ClientPaymentModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** None for a new one. */
  readonly payment: ClientPayment | undefined;
  /** Gets it as the server has it, each time it was saved. */
  readonly onSaved: (payment: ClientPayment) => void;
  /** Called when payments of invoices came, changed or went. */
  readonly onInvoicesChange: () => void;
}

/** Money received from a client, spread over invoices. */
export function ClientPaymentModal({ isOpen, ...props }: ClientPaymentModalProps) {
  // The hooks sit in `ReceiptDialog`, below `FadeOut`, so their state comes and goes with what
  // `FadeOut` renders.
  return (
    <FadeOut isOpen={isOpen} ms={500}>
      <ReceiptDialog {...props} />
    </FadeOut>
  );
}

function ReceiptDialog({ onClose, ...options }: Omit<ClientPaymentModalProps, 'isOpen'>) {
  const fields = useRef<HTMLDivElement>(null);
  const chooseButton = useRef<HTMLButtonElement>(null);
  const [isChoosing, setIsChoosing] = useState(false);
  const receipt = useReceipt(options);
  const { invoices } = receipt;
  // A half-typed date leaves its input with an empty value, so the form alone can't tell it from
  // none; the elements themselves are asked. Their errors come last and win over others of the
  // same name. It needs the fields on the page, so call it from events, not while rendering.
  const findErrors = () => ({ ...receipt.findErrors(), ...unfinishedDays(fields.current!) });
  const parts = useParts(receipt, findErrors);

  const change = (changes: Partial<ReceiptForm>) => {
    receipt.change(changes);
    // Picking the client that is already there keeps the chosen invoice. The comparison needs the
    // client from before the change.
    if (changes.client_id === undefined || changes.client_id === receipt.form.client_id) return;
    // The chosen invoice was one of the former client's, so it can't get a part of this payment
    // any more.
    parts.choose(undefined);
    invoices.showAll();
  };
  // The focus moves before the list goes, because removing a focused radio would leave the focus
  // nowhere.
  const closeList = () => {
    chooseButton.current!.focus(); // Tab goes on from here
    setIsChoosing(false);
  };
  // `InvoiceChooser` builds its columns anew when this function changes, so it has to stay the
  // same between renders. Cancelling a chosen invoice comes through here too, with undefined, and
  // gets the same return of the focus.
  const choose = useSteadyCallback((invoice: Invoice | undefined) => {
    closeList();
    parts.choose(invoice);
  });
  const onKeyDown = (event: KeyboardEvent) => {
    // With the list closed, Escape passes on to the dialog.
    if (!isChoosing || event.key !== 'Escape' || isComposing(event.nativeEvent)) return;
    event.preventDefault(); // the dialog stays
    closeList();
  };
  const save = async (): Promise<Refusal | void> => {
    const errors = findErrors();
    // A name may be present with an empty error; only a filled one stops the save.
    if (Object.values(errors).some(Boolean)) return { errors };
    // Asked after the errors, so nobody confirms a save that can't happen yet. Answering no
    // returns without a refusal and leaves the dialog open.
    if (parts.isWaiting && !(await askToLeaveOut(parts.chosen!))) return;
    // A refusal goes back to the dialog, which stays open with it.
    const refusal = await receipt.save();
    if (refusal) return refusal;
    onClose();
  };
  // The first reason that holds is the one shown: with no client and an open edit, the hint asks
  // for the client. A falsy `lack` leaves "Nothing has changed." as the only reason for a disabled
  // Save.
  const lack = !receipt.client
    ? 'Choose a client first.'
    : !receipt.parts
      ? NOT_LOADED
      : receipt.edited && 'Save or cancel the amount that you are editing first.';

  return (
    <FormDialog
      title="Add Payment"
      // Its head and fields stay in place while the lists below them grow.
      className={`w-[800px] md:mt-[8vh] md:max-h-[84vh] md:self-start ${FULL_ON_PHONES}`}
      bodyClassName="tlm-scrollbar flex scroll-py-8 flex-col gap-4 overflow-auto px-6 py-5 max-md:flex-1 max-md:px-4 max-md:py-4 *:flex-none"
      isChanged={receipt.isChanged || parts.isTyped}
      draft={receipt.draft}
      lossWords={
        receipt.unsaved.size > 0
          ? { message: 'What you applied since the last save is taken back, and your other changes are lost.' }
          : undefined
      }
      onClose={() => {
        // The dialog closes at once and doesn't wait for `giveUp`. `save` calls the `onClose` of
        // the props instead, so what was just saved isn't given up.
        onClose();
        void receipt.giveUp();
      }}
      save={save}
      canSave={receipt.isChanged && !lack}
      saveHint={lack || 'Nothing has changed.'}
      cancelLabel="Close"
    >
      <div ref={fields} className="flex flex-col gap-4">
        <ReceiptFields receipt={receipt} onChange={change} />
      </div>
      <div role="presentation" className="flex flex-col items-start gap-3" onKeyDown={onKeyDown}>
        <button
          ref={chooseButton}
          type="button"
          className="tlm-btn btn-secondary"
          aria-expanded={isChoosing}
          onClick={() => {
            // Runs on opening only, so the list starts from all invoices each time.
            if (!isChoosing) invoices.showAll();
            setIsChoosing(!isChoosing);
          }}
        >
          <ReceiptText className="tlm-i" />
          Choose an Invoice
        </button>
        {isChoosing && (
          <InvoiceChooser
            invoices={invoices}
            hasClient={receipt.client !== null}
            chosen={parts.chosen}
            onChoose={choose}
          />
        )}
        {parts.chosen && !isChoosing && (
          <ChosenInvoice invoice={parts.chosen} parts={parts} onCancel={() => choose(undefined)} />
        )}
      </div>
      <AppliedParts receipt={receipt} actions={parts} />
    </FormDialog>
  );
}

/** "Save" is easily taken for "Apply". */
const askToLeaveOut = ({ invoice_id }: Invoice) =>
  confirmed({
    title: `Save without invoice ${invoice_id}?`,
    message: "You chose it, but its amount isn't applied yet.",
    confirmLabel: 'Save without it',
    danger: false,
  });
