import type { ReactNode } from 'react';
import { CELL, HEAD, ROW, ROW_GROUP, TABLE } from '#ui/lists/tableRoles.ts';
import { useSteadyInvoice } from './invoiceContext.ts';

interface LineGroupProps {
  readonly label: string;
  /** The row that sums it up. */
  readonly head?: ReactNode;
  /** Names the columns, too. */
  readonly hasTitles?: boolean;
  /** Only the screen shows it. */
  readonly isOffPaper?: boolean;
  readonly children?: ReactNode;
}

/**
 * A table of its own, so that its head stays in view just as long as its lines. Whoever prints measures the rows of each
 * `tlm-invoice-tbody`.
 */
export function LineGroup({ label, head, hasTitles, isOffPaper, children }: LineGroupProps) {
  return (
    <table {...TABLE} aria-label={label} className={isOffPaper ? 'no-print' : undefined}>
      {(head || hasTitles) && (
        <thead {...ROW_GROUP} className="tlm-invoice-tbody">
          {head}
          {hasTitles && <ColumnTitles />}
        </thead>
      )}
      <tbody {...ROW_GROUP} className="tlm-invoice-tbody">
        {children}
        <tr {...ROW} aria-hidden="true" className="invoice-gap">
          <td {...CELL} />
        </tr>
      </tbody>
    </table>
  );
}

function ColumnTitles() {
  const { isShared } = useSteadyInvoice();
  return (
    <tr {...ROW} className="project-group-row invoice-titles">
      <th {...HEAD}>DATE</th>
      <th {...HEAD}>DESCRIPTION</th>
      {!isShared && <td {...CELL} className="invoice-marks no-print" />}
      <th {...HEAD}>RATE</th>
      <th {...HEAD}>QTY</th>
      <th {...HEAD}>PRICE</th>
    </tr>
  );
}
