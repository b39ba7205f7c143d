/*
 * Draws one billed line as a table row, with cells that know themselves whether they can be
 * edited. The mode decides what stands beside the text: by task, a button opens the timers behind
 * the line in a second row; otherwise the line can be given to something else. It reads only the
 * steady context, because the full one would draw it again with every edit and undo the memo.
 */
import { memo, useState } from 'react';
import { isEqualObject } from '#core/lib/equality.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { CELL, ROW } from '#ui/lists/tableRoles.ts';
import { AttributeLine } from '../edits/lines/AttributeLine.tsx';
import { BillableBox } from '../edits/lines/BillableBox.tsx';
import { DateCell } from '../edits/lines/DateCell.tsx';
import { DescriptionCell } from '../edits/lines/DescriptionCell.tsx';
import { QuantityCell } from '../edits/lines/QuantityCell.tsx';
import { RateCell } from '../edits/lines/RateCell.tsx';
import { RemoveLine } from '../edits/lines/RemoveLine.tsx';
import { useSteadyInvoice } from './invoiceContext.ts';
import { InvoiceMoney } from './InvoiceMoney.tsx';
import { isTaskLine } from './isTaskLine.ts';
import { LineBadges } from './LineBadges.tsx';
import { TaskTimersButton, TaskTimersRow } from './TaskTimers.tsx';

interface LineRowProps {
  /**
   * Cells get the whole line, while the price is shown as it is given and not worked out here.
   */
  readonly line: InvoiceLine;
  /** Dollars, in whole cents. */
  readonly price: number;
}

/** Hours at a rate. Drawn again only when it is changed itself: an invoice can have hundreds. */
export const LineRow = memo(function LineRow({ line, price }: LineRowProps) {
  // `isFixed` also covers the client's view, so removing and billing need no check of their own
  // for it.
  const { mode, isShared, isFixed } = useSteadyInvoice();
  // Undefined until the button is first pressed, which keeps the timers' row from being mounted
  // for each line. After that it is true or false, and a closed row stays mounted.
  const [hasTimersOpen, setHasTimersOpen] = useState<boolean>();
  const isByTask = mode === 'task';
  // Null for lines of timers and for those without a task, which therefore get no timers to open.
  const taskId = isByTask ? line.task_id : null;
  // Entries that don't apply are false and filtered out below. A line that isn't billable and has
  // a price of 0 gets "invoice-line line-through is-nothing".
  const look = [!line.is_billable && 'line-through', price === 0 && 'is-nothing', isTaskLine(line) && 'is-task'];
  // The box for billing has two places: among the marks for a line with a task in task mode, and
  // in a last cell of its own outside that mode. `data-row` carries the line's id, which tells the
  // rows apart in the page.
  return (
    <>
      <tr {...ROW} data-row={line.id} className={`invoice-line ${look.filter(Boolean).join(' ')}`}>
        <td {...CELL} className="invoice-date">
          {!isFixed && (
            <span className="invoice-remove no-print">
              <RemoveLine line={line} />
            </span>
          )}
          <span className="invoice-day">
            <DateCell line={line} />
          </span>
        </td>
        <td {...CELL} className="invoice-text">
          <DescriptionCell line={line} />
        </td>
        {!isShared && (
          <td {...CELL} className="invoice-marks no-print">
            {taskId && <TaskTimersButton isOpen={hasTimersOpen ?? false} onToggle={setHasTimersOpen} />}
            {!isFixed && (taskId ? <BillableBox line={line} /> : <AttributeLine line={line} />)}
            <LineBadges line={line} hasContract={!isByTask} />
          </td>
        )}
        <td {...CELL} className="invoice-rate">
          <RateCell line={line} />
        </td>
        <td {...CELL} className="invoice-quantity">
          <QuantityCell line={line} />
        </td>
        <td {...CELL} className="invoice-price">
          <InvoiceMoney amount={price} />
        </td>
        {!isFixed && !isByTask && (
          <td {...CELL} className="invoice-billable no-print">
            <BillableBox line={line} />
          </td>
        )}
      </tr>
      {taskId && hasTimersOpen !== undefined && (
        <TaskTimersRow taskId={taskId} isBillable={line.is_billable} isOpen={hasTimersOpen} />
      )}
    </>
  );
}, isEqualObject);
