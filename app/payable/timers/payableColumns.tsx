/*
 * Describes the columns of the payable timers, each with a head and a cell. Heads that are
 * functions get the whole list, so the count and the totals follow what is listed, while a cell
 * gets a single timer. Amounts are worked out from the timer whenever it is drawn, the client's by
 * `clientAmount` and the worker's by `earnedAmount`. The one way back to the page is `onReview`,
 * which the button in the last column gets.
 */
import { Money } from '#components/presentation/Money.tsx';
import { NoTask } from '#components/reports/NoTask.tsx';
import { ReviewButton } from '#components/reports/ReviewButton.tsx';
import { timeColumn } from '#components/reports/timeColumn.tsx';
import { TimerDate } from '#components/reports/TimerDate.tsx';
import { TimerId } from '#components/reports/TimerId.tsx';
import { TimerMarks } from '#components/reports/TimerMarks.tsx';
import { TimerPerson } from '#components/reports/TimerPerson.tsx';
import { TimerProject } from '#components/reports/TimerProject.tsx';
import { FormattedNote } from '#components/timers/notes/FormattedNote.tsx';
import { earnedAmount, totalEarned } from '#core/lib/earnedAmount.ts';
import { invoicePath } from '#core/lib/invoices/invoicePath.ts';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import type { Timer } from '#core/records/timer.ts';
import type { Column } from '#ui/lists/column.ts';
import { clientAmount } from './clientAmount.ts';

/** What the page tells of each payable timer, and of all. */
export function payableColumns(onReview: (timer: Timer) => Promise<void>): readonly Column<Timer>[] {
  return [
    {
      // The dash stands for a list that isn't there yet; an empty list gives "0 Entries", since
      // `??` lets 0 through.
      head: (timers) => `${timers?.length ?? '—'} Entries`,
      width: 96,
      cell: (timer, open) => (
        <>
          <TimerId timer={timer} onOpen={open} />
          <TimerMarks timer={timer} />
        </>
      ),
    },
    { head: 'Invoice', width: 72, cell: ({ invoice_id }) => invoice_id && <InvoiceLink number={invoice_id} /> },
    {
      head: (timers, isLoading) => <Totals timers={timers} isLoading={isLoading} />,
      width: 192,
      kind: 'number',
      onPhone: 'key',
      cell: (timer) => <Amounts timer={timer} />,
    },
    { head: 'Project', width: 128, grows: true, onPhone: 'subtitle', cell: (timer) => <TimerProject timer={timer} /> },
    { head: 'Date & Time', width: 152, cell: (timer) => <TimerDate timer={timer} /> },
    { head: 'User', width: 56, cell: (timer) => <TimerPerson timer={timer} /> },
    timeColumn,
    { head: 'Task', width: 128, grows: true, onPhone: 'title', cell: (timer) => timer.task_title || <NoTask /> },
    {
      head: 'Note',
      width: 128,
      grows: true,
      onPhone: 'line',
      // An empty note is falsy and draws nothing, so `FormattedNote` gets only notes with text.
      cell: ({ notes }) => notes && <FormattedNote note={notes} />,
    },
    {
      head: 'Action',
      width: 100,
      kind: 'controls',
      onPhone: 'end',
      cell: (timer) => <ReviewButton timer={timer} onReview={onReview} />,
    },
  ];
}

interface TotalsProps {
  readonly timers: readonly Timer[] | undefined;
  readonly isLoading: boolean;
}

/**
 * The unpaid sum is part of the total, not something to add to it: with $20 unpaid and $30 paid it
 * shows $20 and $50.
 */
function Totals({ timers, isLoading }: TotalsProps) {
  const unpaid = timers?.filter(({ is_paid }) => !is_paid);
  // While loading, the placeholder is shown even if timers are there already. Without timers the
  // amount is undefined rather than 0, so "nothing known" stays distinct from "nothing earned".
  const sumOf = (summed: typeof timers, className?: string) =>
    isLoading ? (
      <span className="tlm-skeleton is-figure" />
    ) : (
      <Money amount={summed && totalEarned(summed)} kind="workerRate" className={className} />
    );
  return (
    <span className="block md:py-1.5">
      Unpaid: {sumOf(unpaid, 'font-semibold text-ink')}
      <br />
      Total earned: {sumOf(timers)}
    </span>
  );
}

/** What the client pays, and below it what the worker earns. */
function Amounts({ timer }: { readonly timer: Timer }) {
  // No client rate counts as 0, and both get the danger colour below.
  const clientRate = timer.client_rate ?? 0;
  const userRate = timer.user_rate ?? 0;
  return (
    <>
      <Money
        amount={clientAmount(timer)}
        rate={clientRate}
        kind="clientRate"
        format="plain"
        rateClassName="text-ink-3"
        className={`text-11 ${clientRate > 0 ? 'text-success-ink' : 'text-danger-ink'}`}
      />
      <small>
        <Money
          amount={earnedAmount(timer)}
          rate={userRate}
          kind="workerRate"
          format="plain"
          rateClassName="text-11 font-normal text-ink-3"
          className={`text-13 font-semibold ${userRate * timer.duration > 0 ? 'text-ink' : 'text-danger-ink'}`}
        />
      </small>
    </>
  );
}

function InvoiceLink({ number }: { readonly number: InvoiceNumber }) {
  // The invoice opens in a new tab, so the ticks on this page stay. With `noopener` the opened
  // page gets no `window.opener` to reach this one.
  return (
    <a href={invoicePath(number)} target="_blank" rel="noopener" className="tlm-badge badge-primary tlm-target">
      {number}
    </a>
  );
}
