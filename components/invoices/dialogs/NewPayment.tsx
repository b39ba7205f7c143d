import { useRef } from 'react';
import { keptAsText } from '#core/api/createOnce.ts';
import { explained } from '#core/api/explained.ts';
import { ownChoice } from '#core/api/ownChoice.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { readAmount, roundToCents } from '#core/lib/money.ts';
import { INVOICE_STATUSES } from '#core/lib/payments.ts';
import type { Invoice, InvoiceStatus } from '#core/records/invoice.ts';
import { withoutStandIns } from '#core/records/record.ts';
import { getClientPayments } from '#core/services/clientPayments.ts';
import { getInvoice, updateInvoice } from '#core/services/invoices.ts';
import { upsert } from '#core/store/lists.ts';
import { useAskOnce } from '#ui/dialogs/useAskOnce.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { FormField } from '#ui/forms/FormField.tsx';
import { NewEntryForm } from '#ui/forms/NewEntryForm.tsx';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { unfinishedDays } from '#ui/forms/unfinishedDays.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { useMaskedParts } from '../../presentation/useMaskedParts.ts';
import { useMoneyText } from '../../presentation/useMoneyText.ts';
import { askToVoid } from '../askToVoid.ts';
import { reloadOpen } from '../edits/openInvoices.ts';
import { addPaymentOnce, findTried, type PayableInvoice, type SentPayment } from './addPaymentOnce.ts';
import { findExcess } from './findExcess.ts';
import { findRecorded } from './findRecorded.ts';
import { PaymentFields } from './PaymentFields.tsx';
import {
  findPaymentErrors,
  newPaymentForm,
  PAYMENT_MONEY,
  PAYMENT_PARTS,
  type PaymentForm,
  sentPayment,
} from './paymentForm.ts';
import { proposedStatus } from './proposedStatus.ts';
import { repeatQuestion } from './repeatQuestion.ts';

interface NewPaymentForm extends PaymentForm {
  /** What the invoice becomes with it; empty while what is proposed stands there. */
  readonly status: InvoiceStatus | '';
}

const PARTS: readonly FormPart<NewPaymentForm>[] = [
  ...(PAYMENT_PARTS as readonly FormPart<NewPaymentForm>[]),
  { label: 'Invoice Status', fields: ['status'] },
];

/** Under which typed words are kept. */
export const NEW_PAYMENT = 'Add Payment';

interface NewPaymentProps {
  readonly invoice: Invoice;
  /** Dollars. */
  readonly remaining: number;
  readonly onUpdateItem: (changed: Partial<Invoice>) => void;
  readonly onClose: () => void;
}

/** Records money that came in for an invoice, and what becomes of the invoice. */
export function NewPayment({ invoice, remaining, onUpdateItem, onClose }: NewPaymentProps) {
  const start: NewPaymentForm = { ...newPaymentForm(), status: '' };
  const [form, change, draft] = useFormDraft(NEW_PAYMENT, start, {
    of: invoice.id,
    parts: useMaskedParts(PARTS, PAYMENT_MONEY),
    isNew: true, // by tomorrow it begins with another day
  });
  const isChanged = !isEqualObject(form, start);
  const tried = keptAsText<SentPayment>(draft.sent).now();
  const isCounted = tried && findTried(invoice.payments, tried); // only its answer was lost
  const paid = readAmount(form.amount) ?? 0;
  const rest = isCounted ? remaining : roundToCents(remaining - paid);
  const status = form.status || (paid === 0 ? invoice.status : proposedStatus(invoice.status, rest));
  /** The last one had no answer. */
  const mayBeThere = useRef(false);
  const close = async () => {
    onClose();
    if (!mayBeThere.current) return;
    const loaded = await getInvoice(invoice.invoice_id);
    if (loaded.success) onUpdateItem({ payments: loaded.invoice.payments });
  };
  useUnsavedChangesGuard(isChanged, undefined, false, () => {
    draft.forget();
    void close();
  });
  const moneyText = useMoneyText();
  const askOnce = useAskOnce();
  const fields = useRef<HTMLDivElement>(null);

  const save = async () => {
    const errors = { ...findPaymentErrors(form), ...unfinishedDays(fields.current!) };
    if (Object.values(errors).some(Boolean)) {
      return { message: readAmount(form.amount) ? undefined : 'Please fill the required fields', errors };
    }
    const isVoided = status === 'voided' && invoice.status !== 'voided';
    if (isVoided && !(await askToVoid(invoice, moneyText, isCounted ? 0 : paid))) return;
    const payment = { ...sentPayment(form), invoice_id: invoice.invoice_id };
    const findDoubt = async () => {
      const loaded = await getClientPayments(new AbortController().signal); // not an older answer
      if (!loaded.success) return loaded;
      const money = { ...payment, payer_id: invoice.client?.billable_client_id ?? invoice.to_client_id, isPart: true };
      const recorded = findRecorded(loaded.client_payments, money);
      // Who voids it with the payment was asked already.
      const excess = isVoided ? undefined : findExcess({ ...invoice, status }, remaining, paid, moneyText);
      const question = recorded ? repeatQuestion(money, recorded, moneyText, excess?.message) : excess;
      return (await askOnce(question)) ? undefined : ownChoice;
    };
    let { payments } = invoice;
    const onKnown = (now: PayableInvoice) => {
      payments = now.payments;
      onUpdateItem(now);
      reloadOpen(invoice.invoice_id); // a draft comes to what its lines do
    };
    const { outcome, answer } = await addPaymentOnce(invoice, payment, draft.sent, { onKnown, findDoubt });
    mayBeThere.current = outcome === 'unknown';
    if (outcome !== 'done') return explained(answer);
    draft.forget();
    onUpdateItem({ payments: upsert(payments, answer.invoice_payments) });
    onClose();
    toastSuccess('Create a new payment successfully.');
    if (status === invoice.status) return;
    const saved = await updateInvoice({ id: invoice.id, status });
    if (saved.success) onUpdateItem(withoutStandIns(saved.invoices));
    else toastError(`The payment is recorded, but the invoice may still be “${INVOICE_STATUSES[invoice.status]}”.`);
  };

  return (
    <NewEntryForm
      title="Add Payment"
      saveLabel="Save"
      isChanged={isChanged}
      draft={draft}
      save={save}
      failureText="Failed to create payment."
      onClose={() => void close()}
    >
      <div ref={fields} className="contents">
        <PaymentFields
          form={form}
          onChange={change}
          besideAmount={
            remaining !== 0 &&
            status !== 'voided' && (
              <button
                type="button"
                className="tlm-btn btn-secondary btn-lg"
                title="Take what remains to be paid"
                onClick={() => change({ amount: remaining.toFixed(2) })}
              >
                {moneyText(remaining, 'clientRate')}
              </button>
            )
          }
        >
          <FormField name="status" label="Invoice Status" value={status} required>
            {(control) => (
              <SelectInput
                {...control}
                value={status}
                onChange={({ target }) => change({ status: target.value as InvoiceStatus })}
              >
                {Object.entries(INVOICE_STATUSES).map(([value, label]) => (
                  <option key={value} value={value}>
                    {label}
                  </option>
                ))}
              </SelectInput>
            )}
          </FormField>
        </PaymentFields>
      </div>
    </NewEntryForm>
  );
}
