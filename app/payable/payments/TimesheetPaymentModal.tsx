import { Copy } from 'lucide-react';
import { useRef, useState } from 'react';
import { MethodInput } from '#components/invoices/MethodInput.tsx';
import { AmountField } from '#components/presentation/AmountField.tsx';
import { useMaskedParts } from '#components/presentation/useMaskedParts.ts';
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import type { Unanswered } from '#core/api/createOnce.ts';
import { ownChoice } from '#core/api/ownChoice.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { plainAmount, readAmount } from '#core/lib/money.ts';
import type { PaymentDetails, TransferDetails } from '#core/services/workerPayments.ts';
import { FormAction } from '#ui/dialogs/FormAction.tsx';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { FormField } from '#ui/forms/FormField.tsx';
import type { Refusal } from '#ui/forms/refusal.ts';
import { TextField } from '#ui/forms/TextField.tsx';
import { unfinishedDays } from '#ui/forms/unfinishedDays.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { copyWithToast } from '#ui/toasts/copyWithToast.ts';
import { askAboutRest } from './askAboutRest.ts';
import { MissingRates, type Payee } from './MissingRates.tsx';
import {
  amountText,
  findPaymentErrors,
  newPaymentForm,
  PAYMENT_PARTS,
  type PaymentForm,
  paymentDetails,
  withRestLater,
} from './paymentForm.ts';

interface CommonProps {
  readonly isOpen: boolean;
  /** What it pays: a payment's id, or a text for its timers. What was typed is kept for that alone. */
  readonly of: string | number;
  /** Dollars to start from: what is owed. */
  readonly pay_amount: number;
  readonly onClose: () => void;
}

/**
 * `onCreatePayment` resolves to why it was refused, else to nothing: the dialog closes then. It also gets what keeps a try
 * without an answer as long as the typed words.
 */
type TimesheetPaymentModalProps = CommonProps &
  (
    | {
        readonly mode?: 'create';
        /** Whose time it is. */
        readonly payees: readonly Payee[];
        readonly onCreatePayment: Take<PaymentDetails>;
      }
    | { readonly mode: 'transaction'; readonly onCreatePayment: Take<TransferDetails> }
  );

type Take<Details> = (details: Details, sent: Unanswered<string>) => Promise<Refusal | void>;

/** Takes down how a worker is paid: for timers, or by one transaction of a payment that exists. */
export function TimesheetPaymentModal({ isOpen, ...props }: TimesheetPaymentModalProps) {
  return (
    <FadeOut isOpen={isOpen} ms={300}>
      <PaymentDialog {...props} />
    </FadeOut>
  );
}

/** It fills the screen there, and its buttons share the foot. */
const ON_PHONES =
  'max-md:h-dvh max-md:max-h-none max-md:w-full max-md:max-w-none max-md:rounded-none max-md:[&_.tlm-dialog-foot]:px-4 max-md:[&_.tlm-dialog-foot>*]:flex-auto max-md:[&_.tlm-dialog-head]:pl-4';

const KINDS = { amount: 'workerRate', amount_to_send: 'workerRate', fee: 'workerRate' } as const;

type Without<Props, Key extends PropertyKey> = Props extends unknown ? Omit<Props, Key> : never;

function PaymentDialog(props: Without<TimesheetPaymentModalProps, 'isOpen'>) {
  const { onClose } = props;
  const isTransaction = props.mode === 'transaction';
  // The list behind it may change meanwhile.
  const [{ of, ...first }] = useState(() => ({
    of: props.of,
    owed: props.pay_amount,
    opened: newPaymentForm(props.pay_amount),
  }));
  // Of timers it only changes once the person is told that they have changed, and pays what they earn by now.
  const owed = isTransaction ? first.owed : props.pay_amount;
  const opened = { ...first.opened, amount: amountText(owed) };
  const payees = isTransaction ? [] : props.payees;
  const title = isTransaction ? 'Add Payment' : 'Apply Payment';
  const [form, change, draft] = useFormDraft(title, opened, {
    of,
    parts: useMaskedParts(PAYMENT_PARTS, KINDS),
    isNew: true, // by tomorrow it begins with another day, and after another payment with another sum
  });
  const [knownOwed, setKnownOwed] = useState(owed);
  if (knownOwed !== owed) {
    setKnownOwed(owed);
    // Whoever had typed the whole sum still means the whole.
    if (readAmount(form.amount) === knownOwed) change({ amount: opened.amount });
  }
  const isChanged = !isEqualObject(form, opened);
  const isCheck = form.type === 'check';
  const dateLabel = isCheck ? 'Check Date' : 'Transaction Date';
  const fields = useRef<HTMLDivElement>(null);
  const moneyText = useMoneyText();
  /** What shall become of the rest. After a lost answer, nobody is asked again. */
  const answered = useRef<{ readonly sum: string; readonly rest: 'later' | 'never' }>(undefined);

  const hand = async (work: Promise<Refusal | void>) => {
    const refusal = await work;
    if (refusal) return refusal;
    draft.forget();
    onClose();
  };
  /** The form once it is clear what becomes of the rest, where less is paid than was earned. Several people get all. */
  const settleRest = async (typed: PaymentForm): Promise<PaymentForm | undefined> => {
    const paid = readAmount(typed.amount)!;
    if (paid >= owed || payees.length !== 1 || payees[0]!.lacksRate) return typed;
    const sum = `${paid} of ${owed}`;
    const isSentAgain = draft.sent.now() !== undefined && answered.current?.sum === sum;
    const rest = isSentAgain ? answered.current!.rest : await askAboutRest(paid, owed, moneyText);
    if (!rest) return undefined;
    answered.current = { sum, rest };
    return rest === 'later' ? withRestLater(typed, owed) : typed;
  };
  const save = async () => {
    const errors = { ...findPaymentErrors(form, owed), ...unfinishedDays(fields.current!) };
    if (Object.values(errors).some(Boolean)) return { errors };
    const settled = await settleRest(form);
    return settled ? hand(props.onCreatePayment(paymentDetails(settled), draft.sent)) : ownChoice;
  };
  const saveWithoutInfo = async () => {
    if (props.mode === 'transaction') return;
    const typed = { ...form, amount: form.amount.trim() || opened.amount };
    const { fee: _fee, ...errors } = findPaymentErrors(typed, owed);
    if (Object.values(errors).some(Boolean)) return { errors };
    const settled = await settleRest(typed);
    if (!settled) return ownChoice;
    const { amount, amount_to_send } = paymentDetails(settled);
    const part = amount_to_send === undefined ? {} : { amount_to_send };
    return hand(props.onCreatePayment({ amount, ...part, skip_payment_info: true }, draft.sent));
  };

  return (
    <FormDialog
      title={title}
      className={`w-[900px] md:[&_.tlm-dialog-foot>:first-child]:mr-auto ${ON_PHONES}`}
      bodyClassName="tlm-scrollbar scroll-py-8 overflow-auto px-6 py-5 max-md:flex-1 max-md:px-4 max-md:py-4"
      isChanged={isChanged}
      draft={draft}
      onClose={onClose}
      save={save}
      savesOnEnter={isChanged}
      failureText={isTransaction ? 'Failed to record payment.' : undefined}
      actions={
        !isTransaction && (
          <FormAction className="btn-secondary" work={saveWithoutInfo}>
            Save Without Payment Info
          </FormAction>
        )
      }
    >
      <MissingRates people={payees.filter(({ lacksRate }) => lacksRate)} />
      <div ref={fields} className="grid grid-cols-3 items-start gap-4 *:min-w-0 max-md:grid-cols-2 max-md:gap-3">
        <FormField name="type" label="Payment Type" value={form.type} required>
          {(control) => <MethodInput {...control} value={form.type} onChange={(type) => change({ type })} />}
        </FormField>
        <TextField
          name="check_no"
          label={isCheck ? 'Check Number' : 'Transaction ID'}
          required
          value={form.check_no}
          onChange={(check_no) => change({ check_no })}
        />
        <AmountField
          name="amount"
          label="Amount"
          kind="workerRate"
          value={form.amount}
          onChange={(amount) => change({ amount })}
        >
          <HoverTooltip text="Copy Amount" className="inline-flex flex-none">
            <button
              type="button"
              className="tlm-btn btn-secondary btn-icon btn-lg"
              aria-label="Copy Amount"
              onClick={() => void copyWithToast(plainAmount(form.amount) || form.amount, 'Amount copied')}
            >
              <Copy className="tlm-i" />
            </button>
          </HoverTooltip>
        </AmountField>
        {!isTransaction && (
          <AmountField
            name="amount_to_send"
            label="Amount to send"
            kind="workerRate"
            value={form.amount_to_send}
            onChange={(amount_to_send) => change({ amount_to_send })}
          />
        )}
        <AmountField name="fee" label="Fee" kind="workerRate" value={form.fee} onChange={(fee) => change({ fee })} />
        <TextField
          name="payed_at"
          label={dateLabel}
          value={form.payed_at}
          type="date"
          onChange={(day) => change({ payed_at: day })}
        />
        <TextField
          name="detail"
          label="Detail"
          required
          rows={2}
          className="col-span-full"
          value={form.detail}
          onChange={(detail) => change({ detail })}
        />
      </div>
    </FormDialog>
  );
}
