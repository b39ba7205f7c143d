/*
 * Lets the line of a task open to the timers behind it. Neither the button nor the row holds the
 * open state: the button reports the wished one through `onToggle`, and both are given `isOpen`
 * from outside. The row sets up its request whether it is open or not, and once open draws a
 * loading text, the table or a failure with a retry.
 */
import { ChevronDown, ChevronRight } from 'lucide-react';
import { useMemo } from 'react';
import { noteText } from '#components/timers/notes/noteText.ts';
import { totalToDecimal } from '#core/lib/money.ts';
import { readInstantIn } from '#core/lib/zones.ts';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import type { Task } from '#core/records/task.ts';
import { getInvoiceTaskTimers, type TaskTimer } from '#core/services/invoiceTimers.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import type { Column } from '#ui/lists/column.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { CELL, ROW } from '#ui/lists/tableRoles.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { useSteadyInvoice } from './invoiceContext.ts';

interface TaskTimersButtonProps {
  readonly isOpen: boolean;
  readonly onToggle: (isOpen: boolean) => void;
}

export function TaskTimersButton({ isOpen, onToggle }: TaskTimersButtonProps) {
  return (
    <IconButton
      Icon={isOpen ? ChevronDown : ChevronRight}
      label={isOpen ? 'Hide contributing timers' : 'Show contributing timers'}
      aria-expanded={isOpen}
      onClick={() => onToggle(!isOpen)}
    />
  );
}

/**
 * A missing duration reads as zero hours, not as an empty cell.
 */
const hours = (value: number | null) => `${totalToDecimal(value ?? 0, false)}h`;

/**
 * Made for a zone because the day of a timer depends on it: 02:00 UTC on May 2 is still May 1 in
 * New York.
 */
const columnsIn = (zone: string): readonly Column<TaskTimer>[] => [
  { head: 'DATE', cell: ({ report_at }) => readInstantIn(zone, report_at)?.format('YYYY-MM-DD'), onPhone: 'subtitle' },
  { head: 'USER', cell: ({ user_name }) => user_name, onPhone: 'title' },
  {
    head: 'NOTES',
    // The cell shows one line of the note, and the title keeps the whole text within reach.
    cell: ({ notes }) => (
      <span className="line-clamp-1" title={noteText(notes)}>
        {noteText(notes)}
      </span>
    ),
    onPhone: 'line',
  },
  { head: 'DURATION', kind: 'number', cell: ({ duration_hours }) => hours(duration_hours), onPhone: 'fact' },
  { head: 'INVOICED', kind: 'number', cell: ({ invoice_duration_hours: billed }) => hours(billed), onPhone: 'key' },
];

interface TaskTimersRowProps {
  readonly taskId: Task['id'];
  /** Another one may stand for other timers. */
  readonly isBillable: boolean;
  /** Once loaded, its timers stay while it is closed. */
  readonly isOpen: boolean;
}

/** The time that a task's line stands for. */
export function TaskTimersRow({ taskId, isBillable, isOpen }: TaskTimersRowProps) {
  const { source, zone } = useSteadyInvoice();
  // The table gets the same array in each render until the zone changes.
  const columns = useMemo(() => columnsIn(zone), [zone]);
  const number = 'number' in source ? source.number : ('' as InvoiceNumber);
  // `isBillable` is part of the key although the service isn't given it: when a task 42 turns
  // billable, the key goes from "42 false" to "42 true" and no longer stands for the same request.
  const { data, failure, reload } = useRequest(`${taskId} ${isBillable}`, () => getInvoiceTaskTimers(number, taskId));
  // Has to stay below the hooks, since React needs the same ones in each render. Returning here
  // instead of unmounting the row is what keeps its loaded timers.
  if (!isOpen) return null;
  return (
    <tr {...ROW} className="no-print">
      <td {...CELL} className="invoice-timers">
        {!data && failure === undefined ? (
          <p>Loading contributing timers…</p>
        ) : (
          <DataTable
            label="Contributing timers"
            className=""
            columns={columns}
            rows={data?.timers}
            failure={failure !== undefined && <FailureNotice onRetry={reload}>{failure}</FailureNotice>}
            empty="No contributing timers found."
          />
        )}
      </td>
    </tr>
  );
}
