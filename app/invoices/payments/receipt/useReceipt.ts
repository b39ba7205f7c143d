import { useContext, useRef, useState } from 'react';
import { useKnownClients } from '#components/clients/useKnownClients.ts';
import { findRecorded } from '#components/invoices/dialogs/findRecorded.ts';
import { repeatQuestion } from '#components/invoices/dialogs/repeatQuestion.ts';
import { useMaskedParts } from '#components/presentation/useMaskedParts.ts';
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { explained } from '#core/api/explained.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { findForeignParts } from '#core/lib/invoices/findForeignParts.ts';
import { listed } from '#core/lib/listed.ts';
import { findMoneyError, readAmount } from '#core/lib/money.ts';
import type { ClientPayment, InvoicePayment } from '#core/records/invoice.ts';
import type { ServiceResult } from '#core/records/result.ts';
import {
  type ClientPaymentForm,
  getAppliedInvoicePayments,
  getClientPayments,
  saveClientPayment,
} from '#core/services/clientPayments.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useAskOnce } from '#ui/dialogs/useAskOnce.ts';
import { contestedText } from '#ui/forms/contestedText.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { useCorrection } from '#ui/forms/useCorrection.ts';
import { useFormDraft } from '#ui/forms/useFormDraft.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { createReceiptOnce, findMade } from './createReceiptOnce.ts';
import { loadReceipt } from './loadReceipt.ts';
import { findFreeError, RECEIPT_MONEY, RECEIPT_PARTS, type ReceiptForm, toReceiptForm } from './receiptForm.ts';
import { amountText, type EditedPart, findRefund, sumReceipt } from './receiptMoney.ts';
import { useClientInvoices } from './useClientInvoices.ts';
import { useUnsavedParts } from './useUnsavedParts.ts';

/** As which a payment is sent that the server doesn't have yet. */
const NEW = -1;

interface ReceiptOptions {
  readonly payment: ClientPayment | undefined;
  readonly onSaved: (payment: ClientPayment) => void;
  readonly onInvoicesChange: () => void;
}

/** What a save answers. */
interface Saved {
  readonly new_client_payment?: ClientPayment | null;
}
type Parts = readonly InvoicePayment[];

/**
 * A client's payment in its dialog: its fields and its parts, from which all sums follow. `useParts` puts a part on its
 * invoice; it stays there once `save` has it in the payment, else `giveUp` takes it back.
 */
export function useReceipt({ payment, onSaved, ...options }: ReceiptOptions) {
  const store = useContext(StoreContext)!;
  const fields = useMaskedParts(RECEIPT_PARTS, RECEIPT_MONEY);
  const { opened, correct, follow, reopen } = useCorrection(fields, toReceiptForm(payment));
  const [id, setId] = useState(payment?.id);
  const [form, change, draft] = useFormDraft('Client payment', opened, {
    of: id ?? '',
    parts: fields,
    isNew: id === undefined, // by tomorrow it begins with another day
  });

  const loading = useRequest(payment && String(payment.id), (signal) => getAppliedInvoicePayments(payment!.id, signal));
  const [parts, setParts] = useState<Parts | undefined>(payment ? undefined : []);
  if (!parts && loading.data) setParts(loading.data.invoice_payments);
  const unsaved = useUnsavedParts();
  const [edited, setEdited] = useState<EditedPart>();
  /** A part was changed for good, but the payment could not be saved with it. */
  const [isBehind, setIsBehind] = useState(false);
  /** The other payments that there were at a save whose answer was lost. */
  const others = useRef<readonly ClientPayment['id'][]>(undefined);
  /** The number of which the person has said, as they applied it, that this isn't what came in earlier. */
  const repeated = useRef<string>(undefined);
  const moneyText = useMoneyText();
  const askOnce = useAskOnce();

  const knownParts = parts ?? payment?.invoice_payments ?? [];
  const sums = sumReceipt(form.amount, knownParts, edited);
  // Too much may have been applied long ago, whatever was typed since.
  const [leastFree] = useState(() => sumReceipt(opened.amount, payment?.invoice_payments ?? []).free);
  const { clients } = useKnownClients();
  const clientOf = ({ client_id }: ReceiptForm): ClientPayment['client'] => {
    const found = clients.find((one) => one.id === client_id) ?? payment?.client;
    if (found?.id !== client_id) return null;
    return { id: found.id, name: found.name, color: found.color, client_company_id: found.client_company_id };
  };
  const client = clientOf(form);
  const invoices = useClientInvoices(client);
  const onInvoicesChange = () => {
    invoices.reload();
    options.onInvoicesChange();
  };

  const addPart = (part: InvoicePayment, before: Parts = parts ?? []) =>
    setParts([part, ...before.filter(({ id }) => id !== part.id)]);

  /** Sends it with what others have changed since, and goes on with what the server has then. */
  async function save(now: Parts = parts ?? []): Promise<Refusal | void> {
    const arrived = await findPending(now);
    if (arrived) return arrived;
    const open = now.filter(unsaved.has);
    const loaded = await loadReceipt(id, open);
    if (!loaded.success) return explained(loaded);
    const newest = loaded.payments.find((one) => one.id === id);
    if (!newest && id !== undefined) return { message: 'Somebody has deleted this payment meanwhile.' };
    setParts(loaded.parts);
    const lost = open.filter((part) => !loaded.parts.some((one) => one.id === part.id));
    if (lost.length > 0) {
      lost.forEach(unsaved.forget);
      return {
        message: `What you applied to invoice ${listed(lost.map((part) => part.invoice_id))} was deleted meanwhile.`,
      };
    }
    if (id === undefined && !(await isAnother(loaded.payments, loaded.parts))) return { isOwnChoice: true };
    const answer = await correct({
      form,
      change,
      load: async () => ({ success: true, newest: newest && toReceiptForm(newest) }),
      send: async (corrected): Promise<ServiceResult<Saved>> => {
        const theirs = corrected.client_id !== form.client_id && clientOf(corrected);
        if (theirs && findForeignParts(loaded.parts, theirs)) {
          change({ ...follow(form, toReceiptForm(newest)), client_id: form.client_id }); // who saves once more keeps it
          return { ...ownRefusal(''), errors: { client_id: [contestedText(theirs.name)] } };
        }
        const newSums = sumReceipt(corrected.amount, loaded.parts);
        const wrong = findFreeError(newSums, leastFree);
        if (wrong) return { ...ownRefusal(''), errors: { amount: [wrong] } };
        const known = loaded.payments.map((one) => one.id);
        others.current ??= known.filter((one) => one !== id); // a former try may have made one since
        unsaved.noteSave(others.current);
        const sent = { ...newest, ...bodyOf(corrected, newSums.free, loaded.parts) };
        if (id !== undefined) return saveClientPayment(sent);
        return (await createReceiptOnce(draft.sent)({ form: sent, known })).answer;
      },
    });
    if (answer.success || !isUnanswered(answer)) others.current = undefined;
    if (!answer.success) {
      if (!isUnanswered(answer)) unsaved.noteRefusal();
      return explained(answer);
    }
    unsaved.noteSaved();
    setIsBehind(false);
    const { new_client_payment: saved } = answer;
    reopen(saved ? toReceiptForm(saved) : form);
    draft.beginAnew();
    if (!saved) return;
    setId(saved.id);
    onSaved(saved);
  }

  /** Whether a new payment is none that is there already. The parts that were applied here stand there as payments, too. */
  async function isAnother(payments: readonly ClientPayment[], own: Parts): Promise<boolean> {
    const { client_id, type, check_no } = form;
    if (repeated.current === check_no || findMade(payments, draft.sent)) return true;
    const before = payments.filter((one) => !one.invoice_payments.some((part) => own.some(({ id }) => id === part.id)));
    const { received } = sumReceipt(form.amount, own);
    const payer_id = clients.find(({ id }) => id === client_id)?.billable_client_id ?? client_id;
    const recorded = findRecorded(before, { payer_id, type, check_no, amount: received, isPart: false });
    return askOnce(recorded && repeatQuestion(form, recorded, moneyText));
  }

  const bodyOf = (corrected: ReceiptForm, free: number, all: Parts): ClientPaymentForm => ({
    ...corrected,
    id: id ?? NEW,
    client: clientOf(corrected),
    amount: free.toFixed(2),
    fee: readAmount(corrected.fee) ?? 0,
    check_no: corrected.check_no.trim(),
    payment_note: corrected.payment_note.trim(),
    applied_invoice_ids: all.map((part) => part.id),
  });

  /** What was applied without an answer may be there: the person has to know before it is saved. */
  async function findPending(now: Parts): Promise<Refusal | void> {
    const found = await unsaved.findPending();
    if (!found.success) return explained(found);
    if (!found.made) return;
    addPart(found.made, now);
    onInvoicesChange();
    return {
      message: `What you applied to invoice ${found.made.invoice_id} has arrived after all. Check what is free.`,
    };
  }

  /** Closed without a save: what was applied since the last one is taken back. */
  async function giveUp(): Promise<void> {
    const known = others.current;
    store.setItemFn('invoicePayments', (all) => all.filter((one) => !unsaved.has(one)));
    await unsaved.takeBack();
    if (!known) return;
    const loaded = await getClientPayments(new AbortController().signal);
    if (loaded.success) loaded.client_payments.filter((one) => !known.includes(one.id)).forEach(onSaved);
  }

  const isTyped = edited !== undefined && edited.typed !== amountText(parts?.find((part) => part.id === edited.id));
  return {
    /** Which payment it is, as the server knows it. */
    identity: { id: id ?? NEW, client },
    form,
    change,
    draft,
    client,
    clients,
    invoices,
    onInvoicesChange,
    sums,
    refund: findRefund(sums, knownParts),
    /** Why another client can't be chosen. */
    findForeign: (wanted: NonNullable<ClientPayment['client']>) => findForeignParts(knownParts, wanted),
    findErrors: () => ({ amount: findFreeError(sums, leastFree), fee: findMoneyError(form.fee) }),
    /** None until they are loaded. */
    parts,
    loading,
    setParts,
    unsaved,
    addPart,
    edited,
    setEdited,
    setIsBehind,
    noteRepeated: () => void (repeated.current = form.check_no),
    isChanged: !isEqualObject(form, opened) || unsaved.size > 0 || unsaved.isPending || isBehind || isTyped,
    save,
    giveUp,
  };
}

export type Receipt = ReturnType<typeof useReceipt>;
