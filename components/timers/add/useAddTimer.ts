/*
 * Takes a filled timer through two questions, on the contract's budget and on the invoice, and
 * then sends it. Either can end the try before a request is made. The draft is forgotten only
 * after a success, so a failed try leaves the form its content.
 */
import { useState } from 'react';
import { serverNow } from '#core/lib/time.ts';
import type { Timer } from '#core/records/timer.ts';
import type { NewTimer } from '#core/services/timers.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import type { Refusal } from '#ui/forms/refusal.ts';
import type { FormDraft } from '#ui/forms/useFormDraft.ts';
import { useOverBudgetGuard } from '../../contracts/useOverBudgetGuard.ts';
import { useNumberGuard } from '../form/useNumberGuard.ts';
import { latestTimerId } from '../latestTimerId.ts';
import { useTimerActions } from '../useTimerActions.ts';
import { recordOnce } from './recordOnce.ts';

/**
 * Records the timer of a form, unless the person steps back from a contract that is used up or from its invoice. `onAdded`
 * is called after a success alone.
 */
export function useAddTimer(draft: FormDraft, onAdded: (timer: Timer) => void) {
  const checkOverBudget = useOverBudgetGuard();
  const askForInvoice = useNumberGuard();
  const { getCurrentContext } = useAppContext();
  const { add } = useTimerActions();
  // Made on the first render and kept, so later renders go on with the same recorder and the draft
  // it was given then.
  const [record] = useState(() => recordOnce(draft));

  return async (timer: NewTimer): Promise<Refusal | undefined> => {
    if (!(await checkOverBudget({ projectId: timer.project_id, taskId: timer.task_id }))) return undefined;
    const asked = await askForInvoice(timer.invoice_id, timer);
    if (asked.refusal) return asked.refusal;
    let refusal: Refusal | undefined;
    // Read before sending, because `recordOnce` looks for a lost timer only among those with a
    // higher id than this.
    const latest = latestTimerId(await getCurrentContext('timers'));
    const added = await add(
      async () => (await record({ timer: { ...timer, ...asked.terms }, latest, at: serverNow() })).answer,
      (answer) => (refusal = answer),
    );
    if (!added) return refusal;
    draft.forget();
    onAdded(added);
    void asked.tellTotal();
    return refusal;
  };
}
