import { useRef, useState } from 'react';
import { inThisPage, keptInBoth, type Unanswered } from '#core/api/createOnce.ts';
import { explained } from '#core/api/explained.ts';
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
  const tries = useRef(new Map<TimesheetPayment['id'], Unanswered<string>>());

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
    const unanswered = tries.current.get(id) ?? inThisPage();
    tries.current.set(id, unanswered);
    const made = await addTransactionOnce(
      payment,
      { amount, type, check_no, fee, paid_at, detail },
      keptInBoth(kept, unanswered),
      takeThis,
    );
    if (made.outcome !== 'done') {
      if (made.outcome === 'refused') void renew(id); // somebody else may have paid or deleted it
      return explained(made.answer);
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
      if (target && tries.current.get(target.id)?.now()) await renew(target.id); // the try that was given up may have arrived
    },
  };
}
