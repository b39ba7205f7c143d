import { useRef, useState } from 'react';
import type { Unanswered } from '#core/api/createOnce.ts';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import type { TransferDetails } from '#core/services/workerPayments.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { addTransactionOnce } from './addTransactionOnce.ts';
import { loadPayment } from './loadPayment.ts';
import type { TakePayment } from './useTakePayment.ts';

/** The payment that gets a transaction, and the way to add it. `onAdded` is called after a success alone. */
export function useTransactionDialog(take: TakePayment, onAdded: (id: TimesheetPayment['id']) => void) {
  const [target, setTarget] = useState<TimesheetPayment>();
  /** By payment, the last transaction without an answer. It outlives the dialog. */
  const tries = useRef(new Map<TimesheetPayment['id'], string>());

  const renew = async (id: TimesheetPayment['id']) => {
    const loaded = await loadPayment(id);
    if (loaded.success) take(id, loaded.payment);
  };
  const add = async (
    payment: TimesheetPayment,
    { amount, type, check_no, fee, payed_at: paid_at, detail }: TransferDetails,
    kept: Unanswered<string>,
  ): Promise<Refusal | void> => {
    const { id } = payment;
    const takeThis = (now: TimesheetPayment | undefined) => take(id, now);
    const unanswered: Unanswered<string> = {
      now: () => kept.now() ?? tries.current.get(id),
      set(sent) {
        kept.set(sent);
        if (sent === undefined) tries.current.delete(id);
        else tries.current.set(id, sent);
      },
    };
    const made = await addTransactionOnce(
      payment,
      { amount, type, check_no, fee, paid_at, detail },
      unanswered,
      takeThis,
    );
    if (made.outcome !== 'done') {
      if (made.outcome === 'unknown') return { message: NO_ANSWER };
      void renew(id); // somebody else may have paid or deleted it
      return made.answer;
    }
    takeThis(made.answer.payment);
    onAdded(id);
    toastSuccess('Payment recorded successfully.');
  };

  return {
    target,
    open: setTarget,
    add: async (details: TransferDetails, kept: Unanswered<string>) => target && add(target, details, kept),
    async close() {
      setTarget(undefined);
      if (target && tries.current.has(target.id)) await renew(target.id); // the try that was given up may have arrived
    },
  };
}
