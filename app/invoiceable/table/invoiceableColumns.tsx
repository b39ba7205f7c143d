/*
 * Defines the cells of three kinds of row that share one table: hourly timers, contracts, and the
 * timers listed under an open contract. invoiceableColumns gives the heads, which carry the sums,
 * together with the cells of hourly timers. columnsOfRow hands the other two kinds their own set,
 * picked by lookOfRow. All three sets cover the same nine columns from left to right, so a column
 * added, removed or moved in one has to be matched in the others.
 */
import type { ReactNode } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import { ClientProject } from '#components/reports/ClientProject.tsx';
import { costAtRate } from '#components/reports/costAtRate.ts';
import { formatMoment } from '#components/reports/formatMoment.ts';
import { TimerClientProject } from '#components/reports/TimerClientProject.tsx';
import { TimerCosts } from '#components/reports/TimerCosts.tsx';
import { TimerDate } from '#components/reports/TimerDate.tsx';
import { TimerHours } from '#components/reports/TimerHours.tsx';
import { TimerId } from '#components/reports/TimerId.tsx';
import { TimerMarks } from '#components/reports/TimerMarks.tsx';
import { TimerNotes } from '#components/reports/TimerNotes.tsx';
import { TimerPerson } from '#components/reports/TimerPerson.tsx';
import { TimerTask } from '#components/reports/TimerTask.tsx';
import { TotalTime } from '#components/reports/TotalTime.tsx';
import { UnbilledAmount } from '#components/reports/UnbilledAmount.tsx';
import { FormattedNote } from '#components/timers/notes/FormattedNote.tsx';
import { timeToString } from '#core/lib/durations.ts';
import type { Timer } from '#core/records/timer.ts';
import type { Column } from '#ui/lists/column.ts';
import { ContractName } from './ContractName.tsx';
import { ContractWorth } from './ContractWorth.tsx';
import { type ContractRow, type InvoiceableRow, isContract, lookOfRow } from './invoiceableRow.ts';
import type { TimerSums } from './sumTimers.ts';

/**
 * A column whose cell takes one kind of row only. forTimers and forContracts turn it into one that
 * accepts both kinds.
 */
type ColumnOf<Row> = Omit<Column<InvoiceableRow>, 'cell' | 'sum'> & Pick<Column<Row>, 'cell'>;

/**
 * A contract row gets false, which React renders as nothing, so a cell written for timers never
 * reads fields that a contract lacks.
 */
const forTimers = (columns: readonly ColumnOf<Timer>[]): readonly Column<InvoiceableRow>[] =>
  columns.map(({ cell, ...column }) => ({ ...column, cell: (row, open) => !isContract(row) && cell(row, open) }));

/**
 * The mirror of forTimers: a timer gets an empty cell here.
 */
const forContracts = (columns: readonly ColumnOf<ContractRow>[]): readonly Column<InvoiceableRow>[] =>
  columns.map(({ cell, ...column }) => ({ ...column, cell: (row, open) => isContract(row) && cell(row, open) }));

/** What the page tells of the time that is billed by the hour, and of all. No sums are known until there is a list. */
export function invoiceableColumns(sums: TimerSums | undefined): readonly Column<InvoiceableRow>[] {
  // The columns close over the sums, so they have to be built anew whenever the sums change.
  return forTimers([
    {
      // Counts the timers of contracts too, even while these are closed. Before there are sums it
      // shows a dash, while a count of 0 is shown as 0.
      head: () => `${sums?.count ?? '—'} Entries`,
      width: 88,
      cell: (timer, open) => (
        <>
          <TimerId timer={timer} onOpen={open} />
          <TimerMarks timer={timer} />
        </>
      ),
    },
    { head: 'Amount', width: 212, kind: 'number', onPhone: 'key', cell: (timer) => <TimerCosts timer={timer} isKey /> },
    { head: 'Project', width: 168, onPhone: 'subtitle', cell: (timer) => <TimerClientProject timer={timer} /> },
    { head: 'Date & Time', width: 152, cell: (timer) => <TimerDate timer={timer} /> },
    { head: 'User', width: 56, cell: (timer) => <TimerPerson timer={timer} /> },
    {
      // The sum stands in the head itself. It covers hourly timers only, as sumTimers leaves those
      // of contracts out.
      head: (_, isLoading) => (
        <Total name="Unbilled" isLoading={isLoading}>
          <Money amount={sums?.unbilled} kind="clientRate" />
        </Total>
      ),
      width: 96,
      kind: 'number',
      // Billable timers leave the cell empty. The word beside the amount is for phones, where the
      // column's head isn't there to explain the figure.
      cell: (timer) =>
        !timer.is_billable && (
          <>
            <span className="text-ink-3 md:hidden">Unbilled</span>
            <UnbilledAmount timer={timer} />
          </>
        ),
    },
    {
      // Unlike the amounts, the seconds include the time of contracts.
      head: (_, isLoading) => <TotalTime seconds={sums?.seconds} isLoading={isLoading} />,
      width: 120,
      kind: 'number',
      cell: (timer) => <TimerHours timer={timer} />,
    },
    { head: 'Task', width: 176, grows: true, onPhone: 'title', cell: (timer) => <TimerTask timer={timer} /> },
    { head: 'Note', width: 176, grows: true, onPhone: 'line', cell: (timer) => <TimerNotes timer={timer} /> },
  ]);
}

interface TotalProps {
  readonly name: string;
  readonly isLoading: boolean;
  readonly children: ReactNode;
}

/**
 * A head of two lines, the name above its sum. Only the figure gives way to a skeleton while
 * loading, so the name can be read throughout.
 */
function Total({ name, isLoading, children }: TotalProps) {
  return (
    <span className="block md:py-1.5">
      {name}
      <br />
      {isLoading ? <span className="tlm-skeleton is-figure" /> : children}
    </span>
  );
}

/**
 * The spans 2, 1, 3, 1 and 2 fill the nine columns of the heads. The name thus takes the place of
 * entry and amount, the time stays below the time, and the worth gets the room of task and note.
 */
const CONTRACT_COLUMNS = forContracts([
  { head: 'Contract', span: 2, onPhone: 'title', cell: (row, open) => <ContractName {...row} onToggle={open} /> },
  { head: 'Project', onPhone: 'off', cell: ({ group }) => <ClientProject of={group} /> },
  { head: '', span: 3, cell: () => null },
  { head: 'Time', kind: 'number', onPhone: 'key', cell: ({ group }) => `${group.hours.toFixed(2)} hrs` },
  { head: 'Amount', span: 2, onPhone: 'line', cell: ({ group }) => <ContractWorth group={group} /> },
]);

/** A contract's price covers its time, whatever that would have cost. */
const MEMBER_COLUMNS = forTimers([
  {
    head: 'Entry',
    // The indent sets the timer off from the contract row above it.
    cell: (timer, open) => (
      <span className="md:pl-5.5">
        <TimerId timer={timer} onOpen={open} />
      </span>
    ),
  },
  {
    head: 'Amount',
    kind: 'number',
    onPhone: 'key',
    // A missing rate counts as 0, in the amount as well as in the rate beside it. The figure is
    // for information: the contract's worth comes from its group, not from this cell.
    cell: ({ client_rate, invoice_time }) => (
      <Money
        amount={costAtRate(invoice_time, client_rate ?? 0)}
        rate={client_rate ?? 0}
        kind="clientRate"
        format="plain"
        rateClassName="text-ink-3"
      />
    ),
  },
  {
    head: 'Project',
    onPhone: 'subtitle',
    // On a phone the wrapper drops out of the layout, so its small type doesn't apply as a box of
    // its own there.
    cell: (timer) => (
      <span className="text-11 max-md:contents">
        <TimerClientProject timer={timer} />
      </span>
    ),
  },
  { head: 'Date & Time', cell: ({ report_at }) => formatMoment(report_at) },
  { head: 'User', cell: (timer) => <TimerPerson timer={timer} /> },
  { head: 'Unbilled', cell: () => null },
  {
    head: 'Time',
    kind: 'number',
    // First the time worked, then in brackets the rounded hours to invoice, which read 0 while
    // there are none.
    cell: ({ duration, invoice_time_rounded }) => `${timeToString(duration)} (${invoice_time_rounded ?? 0})`,
  },
  { head: 'Task', onPhone: 'title', cell: (timer) => <TimerTask timer={timer} /> },
  { head: 'Note', onPhone: 'line', cell: ({ notes }) => notes && <FormattedNote note={notes} /> },
]);

/** Contracts and their timers aren't cut as the heads are. */
export function columnsOfRow(row: InvoiceableRow): readonly Column<InvoiceableRow>[] | undefined {
  // Undefined stands for an hourly timer, which has no set of its own and goes by the columns of
  // invoiceableColumns. The other two sets are constants, so each call returns the same array.
  const look = lookOfRow(row);
  if (look === 'group') return CONTRACT_COLUMNS;
  return look === 'member' ? MEMBER_COLUMNS : undefined;
}
