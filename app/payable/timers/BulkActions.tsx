import { useState } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import { useTimerExport } from '#components/reports/export/useTimerExport.ts';
import { totalTime } from '#components/reports/totalTime.ts';
import { timeToDecimal, timeToString } from '#core/lib/durations.ts';
import { totalEarned } from '#core/lib/earnedAmount.ts';
import type { Timer } from '#core/records/timer.ts';
import { SelectInput } from '#ui/forms/SelectInput.tsx';
import { toastError } from '#ui/toasts/toasts.ts';
import { TimesheetPaymentModal } from '../payments/TimesheetPaymentModal.tsx';
import { UserRateModal } from '../UserRateModal.tsx';
import { findPayError } from './findPayError.ts';
import { toExportedPayables } from './toExportedPayables.ts';
import { type TimerChanges, useBulkSteps } from './useBulkSteps.ts';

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
  const [action, setAction] = useState<Action | ''>('');
  const [isBusy, setIsBusy] = useState(false);
  /** The open dialog. Its timers stay those that were ticked when it opened. */
  const [dialog, setDialog] = useState<'pay' | 'rate'>();
  const [fixed, setFixed] = useState<readonly Timer[]>([]);
  const shared = { of: fixed.map(({ id }) => id).join(), onClose: () => setDialog(undefined) };

  const open = (kind: 'pay' | 'rate', chosen: readonly Timer[]) => {
    setFixed(chosen);
    setDialog(kind);
  };
  const run: Readonly<Record<Action, (chosen: readonly Timer[]) => unknown>> = {
    pay(chosen) {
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
  const go = async () => {
    if (!action || !timers?.length || isBusy) return;
    setIsBusy(true);
    await run[action](timers);
    setIsBusy(false);
  };

  return (
    <div className="flex items-center gap-2 p-3 max-md:sticky max-md:bottom-[calc(var(--app-bottom-offset,0px)+8px)] max-md:z-1 max-md:order-last max-md:flex-wrap max-md:rounded-card max-md:bg-raised max-md:shadow-pop">
      <SelectInput
        size="sm"
        className="w-48 max-md:w-auto max-md:flex-1"
        aria-label="Bulk action"
        value={action}
        disabled={!timers}
        onChange={({ target }) => setAction(target.value as Action | '')}
      >
        <option value="">Select Bulk Action</option>
        {Object.entries(ACTIONS).map(([value, label]) => (
          <option key={value} value={value}>
            {label}
          </option>
        ))}
      </SelectInput>
      <button
        type="button"
        className="tlm-btn btn-primary"
        disabled={!timers}
        aria-busy={isBusy}
        onClick={() => void go()}
      >
        Go
      </button>
      {timers && timers.length > 0 && <Chosen timers={timers} />}
      <TimesheetPaymentModal
        {...shared}
        isOpen={dialog === 'pay'}
        pay_amount={totalEarned(fixed)}
        onCreatePayment={(details, draft) => steps.pay(fixed, details, draft)}
      />
      <UserRateModal {...shared} isOpen={dialog === 'rate'} onConfirm={(rate) => steps.setRate(fixed, rate)} />
    </div>
  );
}

function Chosen({ timers }: { readonly timers: readonly Timer[] }) {
  const seconds = totalTime(timers);
  return (
    <p className="flex items-baseline gap-2.5 whitespace-nowrap max-md:order-first max-md:w-full md:ml-3">
      <span>
        <strong className="font-semibold">{timers.length}</strong> selected
      </span>
      <span className="tlm-num text-13 text-ink-3">
        {timeToString(seconds)} ({timeToDecimal(seconds)})
      </span>
      <Money amount={totalEarned(timers)} kind="workerRate" className="text-20 font-semibold max-md:ml-auto" />
    </p>
  );
}
