/*
 * Offers what can be done with the ticked timers and sums up their count, time and earnings. The
 * action chosen in the bar is looked up in `run`: marks and exports start at once, while paying
 * and changing the rate open a dialog first. Opening a dialog stores the ticked timers in `fixed`,
 * and both dialogs work on those, so ticks changed meanwhile don't alter what is paid or rated.
 */
import { useState } from 'react';
import { BulkBar } from '#components/reports/BulkBar.tsx';
import { ChosenTime } from '#components/reports/ChosenTime.tsx';
import { useTimerExport } from '#components/reports/export/useTimerExport.ts';
import { RateModal } from '#components/reports/RateModal.tsx';
import { totalTime } from '#components/reports/totalTime.ts';
import { totalEarned } from '#core/lib/earnedAmount.ts';
import { groupBy } from '#core/lib/groupBy.ts';
import { lacksRate } from '#core/lib/workerRate.ts';
import type { Timer } from '#core/records/timer.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { TimesheetPaymentModal } from '../payments/TimesheetPaymentModal.tsx';
import { usePayee } from '../usePayee.ts';
import { findPayError } from './findPayError.ts';
import { toExportedPayables } from './toExportedPayables.ts';
import { type TimerChanges, useBulkSteps } from './useBulkSteps.ts';

/**
 * The type of `run` demands a handler for each key here, so an action can't be added without one.
 */
const ACTIONS = {
  pay: 'Create Payment',
  unpaid: 'Mark Unpaid',
  reviewed: 'Mark Reviewed',
  rate: 'Adjust User Rate',
  xls: 'Download XLS',
  csv: 'Download CSV',
} as const;

type Action = keyof typeof ACTIONS;

interface BulkActionsProps extends TimerChanges {
  /** The ticked ones of the list; none until there is a list. */
  readonly timers: readonly Timer[] | undefined;
}

/** What can be done with the ticked timers, and what they come to. */
export function BulkActions({ timers, ...changes }: BulkActionsProps) {
  const steps = useBulkSteps(changes);
  const exportTimers = useTimerExport('payable', toExportedPayables);
  const payeeOf = usePayee();
  /** The open dialog. Its timers stay those that were ticked when it opened, as they stood on the screen. */
  const [dialog, setDialog] = useState<'pay' | 'rate'>();
  // The payment dialog groups these by `company_user_id`: two timers of one worker and one of
  // another make two payees, and a single timer without a rate marks its payee as lacking one.
  // `steps.pay` is given the setter too, so it can replace the timers while the dialog is open.
  const [fixed, setFixed] = useState<readonly Timer[]>([]);
  // Timers 4 and 9 give "4,9". The text changes with the choice of timers, not when the same
  // timers are replaced by newer states.
  const shared = { of: fixed.map(({ id }) => id).join(), onClose: () => setDialog(undefined) };

  // React applies both updates in one render, so a dialog doesn't open with the timers of the
  // previous choice.
  const open = (kind: 'pay' | 'rate', chosen: readonly Timer[]) => {
    setFixed(chosen);
    setDialog(kind);
  };
  const run: Readonly<Record<Action, (chosen: readonly Timer[]) => unknown>> = {
    pay(chosen) {
      // A choice that can't be paid doesn't reach the dialog; the reason is shown instead.
      const error = findPayError(chosen);
      if (error) toastError(error);
      else open('pay', chosen);
    },
    unpaid: steps.markUnpaid,
    reviewed: steps.markReviewed,
    rate: (chosen) => open('rate', chosen),
    xls: (chosen) => exportTimers(chosen, 'xls'),
    csv: (chosen) => exportTimers(chosen, 'csv'),
  };

  // `isOff` covers only the time before there is a list. With a list but no ticks, the length
  // check makes choosing an action do nothing.
  return (
    <BulkBar actions={ACTIONS} isOff={!timers} onGo={(action) => (timers?.length ? run[action](timers) : undefined)}>
      {timers && timers.length > 0 && (
        <ChosenTime count={timers.length} seconds={totalTime(timers)} amount={totalEarned(timers)} kind="workerRate" />
      )}
      <TimesheetPaymentModal
        {...shared}
        isOpen={dialog === 'pay'}
        pay_amount={totalEarned(fixed)}
        payees={Array.from(
          groupBy(fixed, ({ company_user_id }) => company_user_id),
          ([id, theirs]) => ({ id, name: payeeOf(id).name, lacksRate: theirs.some(lacksRate) }),
        )}
        onCreatePayment={(details, draft) => steps.pay(fixed, details, draft, setFixed)}
      />
      <RateModal
        {...shared}
        kind="workerRate"
        isOpen={dialog === 'rate'}
        onConfirm={(rate) => steps.setRate(fixed, rate)}
      />
    </BulkBar>
  );
}
