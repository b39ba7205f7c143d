/*
 * Offers invoicing, rate and export actions for the ticked time. BulkBar reports the action, and
 * run holds its handler. Creating and exporting start at once; adding to an invoice and changing
 * the rate first open a dialog, whose confirmation calls steps with the time stored when it
 * opened.
 */
import { useState } from 'react';
import { FindInvoiceModal } from '#components/invoices/dialogs/FindInvoiceModal.tsx';
import { BulkBar } from '#components/reports/BulkBar.tsx';
import { ChosenTime as ChosenSum } from '#components/reports/ChosenTime.tsx';
import { useTimerExport } from '#components/reports/export/useTimerExport.ts';
import { RateModal } from '#components/reports/RateModal.tsx';
import type { Timer } from '#core/records/timer.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { type ChosenTime, ratedTimers, sumChosen } from './billedTime.ts';
import { toExportedTime } from './toExportedTime.ts';
import type { Invoicing } from './useInvoicing.ts';

/**
 * The keys make up Action, and the type of run asks for a handler for each, so an action added
 * here doesn't compile without one.
 */
const ACTIONS = {
  invoice: 'Create Invoice',
  add_to_invoice: 'Add to Invoice',
  clientRate: 'Adjust Invoice Rate',
  xls: 'Download XLS',
  csv: 'Download CSV',
} as const;

type Action = keyof typeof ACTIONS;

interface InvoicingBarProps {
  /** What is ticked of the list; none until there is a list. */
  readonly chosen: ChosenTime | undefined;
  /** The timers among which they are, for what keeps to the order of the list. */
  readonly hourly: readonly Timer[];
  readonly steps: Invoicing;
}

const NOTHING: ChosenTime = { timers: [], groups: [] };

/** What can be done with the ticked time and contracts, and what they come to. */
export function InvoicingBar({ chosen, hourly, steps }: InvoicingBarProps) {
  const exportTimers = useTimerExport('dailyreport', toExportedTime);
  /** The open dialog. What it is about stays what was ticked when it opened. */
  const [dialog, setDialog] = useState<'add' | 'rate'>();
  const [fixed, setFixed] = useState(NOTHING);
  const close = () => setDialog(undefined);
  // React applies both updates in one render, so a dialog doesn't open with the time of an earlier
  // one.
  const open = (kind: 'add' | 'rate', time: ChosenTime) => {
    setFixed(time);
    setDialog(kind);
  };
  // Ticked 9 then 4 in a list that runs 4, 9 comes out as 4, 9. includes compares objects, not
  // ids, so the timers must be the very ones in hourly.
  const inOrder = (timers: readonly Timer[]) => hourly.filter((timer) => timers.includes(timer));
  const run: Readonly<Record<Action, (time: ChosenTime) => unknown>> = {
    invoice: steps.create,
    async add_to_invoice(time) {
      // The dialog gets the time as it was at the press, even if ticks change while mayAdd is
      // awaited.
      if (await steps.mayAdd(time)) open('add', time);
    },
    clientRate(time) {
      if (ratedTimers(time).length > 0) open('rate', time);
      else toastError('Please select timers that are not invoiced yet.');
    },
    xls: ({ timers }) => exportTimers(inOrder(timers), 'xls'),
    csv({ timers }) {
      if (timers.length > 0) return exportTimers(inOrder(timers), 'csv');
      toastError('Please select timers to export.');
    },
  };
  // At a count of 0 the sum is hidden and no action runs, so the handlers can rely on something
  // being ticked, though it may be contracts without timers.
  const sums = sumChosen(chosen ?? NOTHING);

  return (
    <BulkBar
      actions={ACTIONS}
      isOff={!chosen}
      onGo={(action) => (chosen && sums.count > 0 ? run[action](chosen) : undefined)}
    >
      {sums.count > 0 && <ChosenSum {...sums} kind="clientRate" isSecond />}
      <FindInvoiceModal isOpen={dialog === 'add'} onClose={close} onConfirm={(invoice) => steps.add(fixed, invoice)} />
      <RateModal
        kind="clientRate"
        of={ratedTimers(fixed)
          .map(({ id }) => id)
          .join()}
        isOpen={dialog === 'rate'}
        onClose={close}
        onConfirm={(rate) => steps.setRate(fixed, rate)}
      />
    </BulkBar>
  );
}
