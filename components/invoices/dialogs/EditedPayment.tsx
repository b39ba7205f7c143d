/*
 * Lets a stored payment be corrected in a form below its row. Saving checks the fields, then hands
 * two steps to correct: load reads the payment as the server has it now, and send stores the
 * corrected values, asking first if a raised amount goes too far. The invoice read by load is
 * shared with send, so load has to come first. After success the draft is dropped, the opener gets
 * the stored payment and the form closes.
 */
import { useRef } from 'react';
import { explained } from '#core/api/explained.ts';
import { ownChoice } from '#core/api/ownChoice.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { Invoice, InvoicePayment } from '#core/records/invoice.ts';
import { getClientPayments } from '#core/services/clientPayments.ts';
import { updateInvoicePayment } from '#core/services/invoicePayments.ts';
import { getInvoice } from '#core/services/invoices.ts';
import { useAskOnce } from '#ui/dialogs/useAskOnce.ts';
import { NewEntryForm } from '#ui/forms/NewEntryForm.tsx';
import { unfinishedDays } from '#ui/forms/unfinishedDays.ts';
import { useCorrection } from '#ui/forms/useCorrection.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { useMaskedParts } from '../../presentation/useMaskedParts.ts';
import { useMoneyText } from '../../presentation/useMoneyText.ts';
import { findOverdraft, findRaisedExcess } from './findExcess.ts';
import { PaymentFields } from './PaymentFields.tsx';
import { findPaymentErrors, PAYMENT_MONEY, PAYMENT_PARTS, sentPayment, toPaymentForm } from './paymentForm.ts';

/** Under which typed words are kept. */
export const EDITED_PAYMENT = 'Edit invoice payment';

interface EditedPaymentProps {
  readonly payment: InvoicePayment;
  readonly onSaved: (payment: InvoicePayment) => void;
  readonly onClose: () => void;
}

/** Corrects a payment, below its row. */
export function EditedPayment({ payment, onSaved, onClose }: EditedPaymentProps) {
  const parts = useMaskedParts(PAYMENT_PARTS, PAYMENT_MONEY);
  const { opened, correct } = useCorrection(parts, toPaymentForm(payment));
  const [form, change, draft] = useFormDraft(EDITED_PAYMENT, opened, { of: payment.id, parts });
  // Compared with the form as opened, so typing a value back to what it was counts as no change.
  const isChanged = !isEqualObject(form, opened);
  useUnsavedChangesGuard(isChanged, undefined, false, draft.forget);
  const fields = useRef<HTMLDivElement>(null);
  const moneyText = useMoneyText();
  const askOnce = useAskOnce();

  const save = async () => {
    // Days typed halfway are read from the fields themselves, as the form's values don't tell of
    // them. They come second and so replace an error of the same name.
    const errors = { ...findPaymentErrors(form), ...unfinishedDays(fields.current!) };
    if (Object.values(errors).some(Boolean)) return { errors };
    // Set by load and read by send.
    let invoice: Invoice;
    const answer = await correct({
      form,
      change,
      async load() {
        const loaded = await getInvoice(payment.invoice_id, false, new AbortController().signal); // not an older answer
        if (!loaded.success) return loaded;
        ({ invoice } = loaded);
        const found = invoice.payments.find(({ id }) => id === payment.id);
        // A payment that is no longer on the invoice gives undefined as newest, which is still a
        // successful load.
        return { success: true, newest: found && toPaymentForm(found) };
      },
      async send(corrected) {
        const sent = sentPayment(corrected);
        // Just a raised amount can overdraw anything. From 100 to 150 the client's payments are
        // loaded and checked; from 100 to 80, or with a new date alone, it is sent at once. A
        // payment without an amount counts as 0.
        if (sent.amount > (payment.amount ?? 0)) {
          const loaded = await getClientPayments(new AbortController().signal);
          if (!loaded.success) return loaded;
          const excess = findRaisedExcess(invoice, payment, sent.amount, moneyText);
          // The overdraft gets the text of the excess, so that one question can cover both.
          const overdraft = findOverdraft(loaded.client_payments, payment, sent.amount, moneyText, excess?.message);
          // Declining ends the save here, before anything is sent.
          if (!(await askOnce(overdraft ?? excess))) return ownChoice;
        }
        return updateInvoicePayment({ id: payment.id, ...sent });
      },
    });
    if (!answer.success) return explained(answer);
    draft.forget();
    // Despite its plural name, this is the one payment as the server stored it.
    onSaved(answer.invoice_payments);
    onClose();
    toastSuccess('Update payment successfully.');
  };
  return (
    <NewEntryForm
      title="Edit Payment"
      saveLabel="Save"
      isChanged={isChanged}
      draft={draft}
      save={save}
      failureText="Failed to update payment."
      onClose={onClose}
    >
      <div ref={fields} className="contents">
        <PaymentFields form={form} onChange={change} />
      </div>
    </NewEntryForm>
  );
}
