import { useEffect, useRef, useState } from 'react';
import type { PayableInvoice } from '#components/invoices/dialogs/addPaymentOnce.ts';
import { appliedParts } from '#components/invoices/parts/appliedParts.ts';
import type { Found } from '#components/invoices/parts/lookFor.ts';
import { giveUpParts, takeBackParts } from '#components/invoices/parts/takeBackParts.ts';
import type { ClientPayment, Invoice, InvoicePayment } from '#core/records/invoice.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { NewInvoicePayment } from '#core/services/invoicePayments.ts';

type Part = Pick<InvoicePayment, 'id'>;

/**
 * The parts of a client's payment that are on their invoices already, and stay there only if it is saved. Whatever takes
 * the dialog away gives them up.
 */
export function useUnsavedParts() {
  /** Those of `appliedParts`, by the part. */
  const [keys, setKeys] = useState<ReadonlyMap<InvoicePayment['id'], string>>(new Map());
  /** The key of what was applied without an answer: the invoice may have it all the same. */
  const [pending, setPending] = useState<string>();

  const allKeys = [...keys.values(), ...(pending ? [pending] : [])];
  const keysNow = useRef(allKeys);
  useEffect(() => void (keysNow.current = allKeys));
  useEffect(() => () => giveUpParts(keysNow.current), []);

  const add = ({ id }: Part, key: string) => setKeys((all) => new Map(all).set(id, key));
  return {
    size: keys.size,
    has: ({ id }: Part) => keys.has(id),
    isPending: pending !== undefined,

    /** Applies one, or tries once more what had no answer. `onArrived` gets what that has made where another one is wanted. */
    async apply(
      invoice: Invoice,
      payment: NewInvoicePayment,
      onKnown: (now: PayableInvoice) => void,
      onArrived: (made: InvoicePayment) => void,
    ) {
      const key = pending ?? appliedParts.newKey();
      const creation = await appliedParts.apply(key, invoice, payment, onKnown, (made) => {
        add(made, key);
        onArrived(made);
      });
      setPending(appliedParts.isUnanswered(key) ? key : undefined);
      if (creation.outcome === 'done') add(creation.answer.invoice_payments, key);
      return creation;
    },

    /** Looks for what was applied without an answer. */
    async findPending(): Promise<ServiceFailure | Found<InvoicePayment>> {
      if (!pending) return { success: true, made: undefined };
      const found = await appliedParts.find(pending);
      if (!found.success) return found;
      setPending(undefined);
      if (found.made) add(found.made, pending);
      return found;
    },

    /** For one that somebody has deleted. */
    forget({ id }: Part): void {
      const key = keys.get(id);
      if (key) appliedParts.forget([key]);
      setKeys((all) => new Map([...all].filter(([one]) => one !== id)));
    },

    /** To be called before the payment is sent with them. `others` are the payments that there are beside it. */
    noteSave: (others: readonly ClientPayment['id'][]) => appliedParts.noteSave([...keys.values()], others),
    noteRefusal: () => appliedParts.noteRefusal([...keys.values()]),
    noteSaved(): void {
      appliedParts.forget([...keys.values()]);
      setKeys(new Map());
    },

    takeBack: async () => void (allKeys.length > 0 && (await takeBackParts(allKeys))),
  };
}
