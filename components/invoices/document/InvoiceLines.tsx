/*
 * Splits the lines of an invoice into blocks and draws each as tables of its own: new rows first,
 * then tasks, work that isn't billed, timers by project, and contracts. The saved lines are
 * matched against the new rows before they are grouped. All of them are drawn, without a window
 * that leaves out those beyond the screen.
 */
import './invoiceLines.css';
import { useMemo, useRef } from 'react';
import { lineAmount } from '#core/lib/invoices/lineAmount.ts';
import { useFocusInPlace } from '#ui/lists/useFocusInPlace.ts';
import { NewRowButton } from '../edits/lines/NewRowButton.tsx';
import { NewRowLines } from '../edits/lines/NewRowLines.tsx';
import { ContractGroup } from './ContractGroup.tsx';
import { useInvoice } from './invoiceContext.ts';
import { lineBlocks } from './lineBlocks.ts';
import { LineGroup } from './LineGroup.tsx';
import { LineRows } from './LineRows.tsx';
import { ProjectGroup } from './ProjectGroup.tsx';
import { type NewRow, withoutWritten } from './useNewRows.ts';

/** What an invoice bills, with all of its lines: paper needs them. */
export function InvoiceLines() {
  const open = useInvoice();
  const { content, newRows, isFixed } = open;
  const area = useRef<HTMLDivElement>(null);
  // Its handlers go on the element around all the blocks, so it can follow the focus from one
  // table to another.
  const focusInPlace = useFocusInPlace(area, open);
  // Grouping runs again only when lines or new rows change, not at each render of the invoice.
  const { tasks, unbilled, timers, contracts } = useMemo(
    () => lineBlocks(withoutWritten(content.lines, newRows)),
    [content.lines, newRows],
  );
  // The table of new rows stays off paper only while every row is empty. One row with a
  // description or an amount prints the table.
  return (
    <div ref={area} {...focusInPlace} className="invoice-lines">
      {newRows.length > 0 && (
        <LineGroup label="New rows" hasTitles isOffPaper={newRows.every(isEmpty)}>
          <NewRowLines />
        </LineGroup>
      )}
      {tasks.map((group) => (
        <ProjectGroup key={`task ${group.projectId}`} group={group} />
      ))}
      {unbilled.length > 0 && (
        <LineGroup label="Not billed">
          <LineRows lines={unbilled} />
        </LineGroup>
      )}
      {timers.map((group) => (
        <ProjectGroup key={group.projectId} group={group} />
      ))}
      {contracts.map((group) => (
        <ContractGroup key={group.contractId} group={group} />
      ))}
      {!isFixed && (
        <div className="no-print">
          <NewRowButton />
        </div>
      )}
    </div>
  );
}

/** Nobody has written in it: who pressed "New Row" by mistake doesn't send it along. */
const isEmpty = (row: NewRow) => !row.description.trim() && lineAmount(row) === 0;
