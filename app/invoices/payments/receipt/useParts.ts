/*
 * Holds the state of the dialog's parts: the chosen invoice, the amount typed for it, and the
 * steps that apply, correct or delete a part. Each step checks what is typed, asks the person
 * where needed, calls the server, and then brings the receipt, the store and the chosen invoice in
 * line. Corrections and deletions also save the payment itself if a client is set, while a newly
 * applied part stays with the receipt until that is saved. The sums, the parts and the edit in
 * progress belong to the receipt.
 */
import { useContext, useState } from 'react';
import type { PayableInvoice } from '#components/invoices/dialogs/addPaymentOnce.ts';
import { findExcess, findRaisedExcess } from '#components/invoices/dialogs/findExcess.ts';
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { explained } from '#core/api/explained.ts';
import { isStillThere } from '#core/api/isStillThere.ts';
import { balance, invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import { readAmount } from '#core/lib/money.ts';
import type { Invoice, InvoiceNumber, InvoicePayment } from '#core/records/invoice.ts';
import { deleteInvoicePayment, type NewInvoicePayment } from '#core/services/invoicePayments.ts';
import { getInvoice } from '#core/services/invoices.ts';
import { upsert } from '#core/store/lists.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { type Question, useAskOnce } from '#ui/dialogs/useAskOnce.ts';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { correctPart } from './correctPart.ts';
import { findPartError } from './receiptForm.ts';
import { amountText, fits, isFree, proposedAmount } from './receiptMoney.ts';
import { paidBefore } from './transactionKey.ts';
import type { Receipt } from './useReceipt.ts';

export const NOT_LOADED = "What was applied isn't loaded yet.";

/** Applies parts of a client's payment to invoices, corrects and deletes them. `findErrors` is for what else is typed. */
export function useParts(receipt: Receipt, findErrors: () => FieldErrors) {
  const store = useContext(StoreContext)!;
  const moneyText = useMoneyText();
  // The empty list only spares the code below a check. Whether the parts are known at all is told
  // by receipt.parts, which apply looks at.
  const { form, client, sums, parts = [], setParts, unsaved, edited, setEdited } = receipt;
  const [chosen, setChosen] = useState<Invoice>();
  /** None while what is proposed stands there. */
  const [typed, setTyped] = useState<string>();
  /** A key was left out, so another amount may stand there than the person has typed. */
  const [isCut, setIsCut] = useState(false);
  const askOnce = useAskOnce();
  // With 400 remaining and 250 free, 250.00 is proposed; for a voided invoice it is 0.00.
  const amount =
    typed ?? (chosen ? proposedAmount(chosen.status === 'voided' ? 0 : remainingOf(chosen), sums.free) : '');

  const choose = (invoice: Invoice | undefined) => {
    setChosen(invoice);
    setTyped(undefined);
    setIsCut(false);
  };
  /** The chosen invoice says what is left of it. */
  const changeInvoice = (number: InvoiceNumber, edit: (payments: Invoice['payments']) => Invoice['payments']) => {
    // Another invoice may have been chosen while the server was answering, so the number is
    // compared with the present choice.
    setChosen((now) => (now?.invoice_id === number ? { ...now, payments: edit(now.payments) } : now));
    receipt.onInvoicesChange();
  };
  const refused = (errors: FieldErrors) => (Object.values(errors).some(Boolean) ? { errors } : undefined);

  /** What can't be is left out, as if the key had not been pressed. Going on from there doesn't make it right. */
  function takeTyped(from: string, to: string, canBe: boolean, set: (text: string) => void): void {
    // With 100 free, 150 typed after 15 leaves 15 standing and sets the mark. Going on to 15.5
    // keeps it, while typing 20 instead clears it.
    setIsCut(!canBe || (isCut && to.startsWith(from)));
    if (canBe) set(to);
  }
  /** Asks once to look at an amount that was cut. */
  function findCut(): string | undefined {
    // Cleared at once, so a second try with the same amount goes through.
    setIsCut(false);
    return isCut ? 'You typed more than is free. Check the amount.' : undefined;
  }

  /** It is on its invoice now. */
  function take(part: InvoicePayment, invoice?: Invoice): void {
    const applied = { ...part, ...(invoice && { invoice }) };
    receipt.addPart(applied);
    store.setItemFn('invoicePayments', (all) => [applied, ...all]);
    // A part with this id is taken out first, so that it can't count twice in what remains. The
    // part goes in without its invoice, unlike in the receipt and the store.
    changeInvoice(part.invoice_id, (payments) => [...payments.filter(({ id }) => id !== part.id), part]);
  }

  async function apply(): Promise<Refusal | void> {
    if (!chosen) return;
    // findCut runs only if the amount has no error of its own, so its single warning isn't used up
    // beside one.
    const wrong = refused({ ...findErrors(), part: findPartError(amount, sums.free) ?? findCut() });
    if (wrong) return wrong;
    if (!receipt.parts) return { message: NOT_LOADED }; // nobody knows what is free
    const { invoice_id } = chosen;
    const { type, check_no, fee, payment_date, payment_note } = form;
    // Declining is no refusal: nothing is returned and the typed amount stays.
    if (!(await isIntended(chosen, readAmount(amount)!))) return;

    const payment: NewInvoicePayment = {
      ...receipt.identity, // the server may want to know what it is a part of
      invoice_id,
      type,
      check_no: check_no.trim(),
      fee: readAmount(fee) ?? 0,
      amount: readAmount(amount)!,
      check_date: payment_date || null,
      note: payment_note.trim() || null,
    };
    const onKnown = (known: PayableInvoice) => {
      // What becomes known of the invoice is merged in only while it is still the chosen one.
      setChosen((now) => (now?.invoice_id === invoice_id ? { ...now, ...known } : now));
      receipt.onInvoicesChange();
    };
    const { outcome, answer } = await unsaved.apply(chosen, payment, onKnown, take);
    // The choice and the typed amount stay, so the person can try again.
    if (outcome !== 'done') return { ...answer, message: explained(answer).message || 'Failed to create payment.' };
    take(answer.invoice_payments, chosen);
    // The proposal returns, now worked out from an invoice that has this part among its payments.
    setTyped(undefined);
    toastSuccess('Create a new payment successfully.');
  }

  /** Asks where the invoice got money by the same transaction before, or needs less. */
  async function isIntended(invoice: Invoice, dollars: number): Promise<boolean> {
    const transaction = { ...form, client: invoice.client, invoice_id: invoice.invoice_id };
    const known = store.now().invoicePayments;
    const paid = paidBefore(known, transaction);
    const excessOf = (one: Invoice) => findExcess(one, remainingOf(one), dollars, moneyText);
    // The invoice is loaded only if the one at hand suggests an excess. If loading fails, the
    // question rests on the one at hand.
    const loaded = excessOf(invoice) && (await getInvoice(invoice.invoice_id, false, new AbortController().signal));
    const excess = loaded && excessOf(loaded.success ? loaded.invoice : invoice); // it may need more by now
    // Money paid before by the same transaction leads to its own question, which takes in the text
    // about an excess, if there is one.
    const isMeant = await askOnce(paid === 0 ? excess : repeatedPart(moneyText(paid, 'clientRate', 'plain'), excess));
    // Parts of this receipt are expected to share its transaction, so only payments from elsewhere
    // make it a repeated one.
    const earlier = known.filter(({ id }) => !parts.some((part) => part.id === id));
    if (isMeant && paidBefore(earlier, transaction) !== 0) receipt.noteRepeated();
    return isMeant;
  }

  /**
   * What was written down with an invoice follows its only part, as if less money had come in, until it is saved by itself.
   * To be called before a part changes.
   */
  async function detach(part: InvoicePayment): Promise<Refusal | void> {
    // This compares the part with the whole sum received, which no longer works once either has
    // changed. A refusal from this save stops the caller before it touches the part.
    if (client && parts.length === 1 && part.amount === sums.received && !unsaved.has(part)) return receipt.save();
  }

  /** A part is changed for good, so the payment has to follow. */
  async function saveWith(now: readonly InvoicePayment[], done: string): Promise<Refusal | void> {
    // The new parts are also handed to save, as the state set here is seen only after the next
    // render.
    setParts(now);
    if (!client) return;
    const refusal = await receipt.save(now);
    if (!refusal) return;
    // The server already has the changed part, so a refusal here can't undo it; the receipt is
    // marked as behind instead.
    receipt.setIsBehind(true);
    return { ...refusal, message: `${done}, but the payment isn't saved yet. ${refusal.message ?? ''}`.trim() };
  }

  async function saveEdited(): Promise<Refusal | void> {
    const part = parts.find(({ id }) => id === edited?.id);
    if (!part || !edited) return;
    // Infinity switches off the limit by what is free: typeEdited has applied it already, and a
    // part that was too much may still be lowered.
    const wrong = refused({ ...findErrors(), edited: findPartError(edited.typed, Infinity) ?? findCut() });
    // detach may save, so it runs only when nothing typed is wrong.
    const refusal = wrong ?? (await detach(part));
    if (refusal) return refusal;
    const dollars = readAmount(edited.typed)!;
    const answer = await correctPart(part, dollars, (invoice) =>
      askOnce(findRaisedExcess(invoice, part, dollars, moneyText)),
    );
    // Undefined means that nothing new is known and the part stays, null that it is gone and drops
    // out, and a part that it replaces the old values.
    const newest = answer.success ? answer.part : answer.newest;
    const now = parts.flatMap((one) =>
      one.id !== part.id || newest === undefined ? one : newest ? { ...one, ...newest } : [],
    );
    if (newest !== undefined) {
      changeInvoice(part.invoice_id, (all) => all.flatMap((one) => (one.id === part.id ? (newest ?? []) : one)));
    }
    if (!answer.success) {
      // The part takes over the newest amount, so the next try is compared with that. The edit
      // stays open unless the part is gone.
      setParts(now);
      if (answer.newest === null) setEdited(undefined);
      return { ...answer, message: answer.message || 'Failed to update payment.' };
    }
    store.setItemFn('invoicePayments', (all) => upsert(all, answer.part));
    // The correction stands from here on, so the edit closes even if saving the payment is refused
    // next.
    setEdited(undefined);
    toastSuccess('Update payment successfully.');
    return saveWith(now, 'The part is corrected');
  }

  async function remove(part: InvoicePayment): Promise<Refusal | void> {
    // Errors in the form come before the question, because the payment may be saved both before
    // and after the deletion.
    const wrong = refused(findErrors());
    if (wrong) return wrong;
    const isMeant = await confirmed({
      title: 'Be careful!',
      message: `Do you really want to delete this invoice payment? ${moneyText(part.amount, 'clientRate')} will no longer count as received for invoice ${part.invoice_id}.`,
      warning: getInvoice(part.invoice_id).then((loaded) =>
        loaded.success && loaded.invoice.status === 'paid' ? `Invoice ${part.invoice_id} stays “Paid”.` : undefined,
      ),
    });
    if (!isMeant) return;
    const refusal = await detach(part);
    if (refusal) return refusal;
    const answer = await deleteInvoicePayment(part.id);
    // isStillThere decides, not success: a failure for which it doesn't hold goes on like a
    // deletion.
    if (isStillThere(answer)) return { ...answer, message: explained(answer).message || 'Failed to delete payment.' };
    unsaved.forget(part);
    store.setItemFn('invoicePayments', (all) => all.filter(({ id }) => id !== part.id));
    changeInvoice(part.invoice_id, (all) => all.filter(({ id }) => id !== part.id));
    toastSuccess('Delete payment successfully.');
    return saveWith(
      parts.filter(({ id }) => id !== part.id),
      'The part is deleted',
    );
  }

  return {
    chosen,
    choose,
    amount,
    isTyped: typed !== undefined,
    /** The chosen invoice hasn't got the amount that stands there. */
    isWaiting:
      chosen !== undefined &&
      !unsaved.isPending &&
      readAmount(amount || '0') !== 0 &&
      (typed !== undefined || !parts.some(({ invoice_id }) => invoice_id === chosen.invoice_id)),
    type: (text: string) => takeTyped(amount, text, isFree(amount, text, sums.free), setTyped),
    apply,
    // One part is edited at a time; a second call is ignored until the edit is saved or cancelled.
    edit(part: InvoicePayment) {
      if (edited) return;
      setEdited({ id: part.id, typed: amountText(part) });
      setIsCut(false);
    },
    typeEdited(text: string) {
      if (!edited) return;
      const next = { ...edited, typed: text };
      // fits counts the typed amount in place of the part's own, so what the part already has is
      // available to it again.
      takeTyped(edited.typed, text, fits(form.amount, parts, edited, next), () => setEdited(next));
    },
    // Nothing has to be restored, as the typed amount lives only in the edit.
    cancelEdit: () => setEdited(undefined),
    saveEdited,
    remove,
  };
}

/**
 * Worked out from the payments each time, so changing those of the chosen invoice also changes the
 * proposal.
 */
const remainingOf = (invoice: Invoice) => balance(invoiceAmount(invoice), invoice.payments).remaining;

/**
 * Without an excess the message would end in a line break, which trim removes.
 */
const repeatedPart = (paid: string, excess: Question | undefined): Question => ({
  title: 'This payment is applied to this invoice before!',
  message: `${paid} has been paid already. What you want to do?\n${excess?.message ?? ''}`.trim(),
  confirmLabel: 'Save',
  danger: false,
});
