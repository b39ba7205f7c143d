/*
 * Draws a row that lives only in the open document, with its day, description, rate and hours
 * editable in place. Every cell saves through change, which replaces this row by its id in the
 * document's list, and the amount is worked out again from the row on the next render. Edits that
 * can alter the sum are also reported through noteEdit; a new day or description is not. No
 * request is sent from here, so the cells have no failure texts of their own.
 */
import { X } from 'lucide-react';
import { useLayoutEffect, useRef } from 'react';
import { lineAmount } from '#core/lib/invoices/lineAmount.ts';
import { findMoneyError, readAmount } from '#core/lib/money.ts';
import { EditableCell } from '#ui/forms/EditableCell.tsx';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { CELL, ROW } from '#ui/lists/tableRoles.ts';
import { useInvoice } from '../document/invoiceContext.ts';
import { InvoiceMoney } from '../document/InvoiceMoney.tsx';
import type { NewRow } from '../document/useInvoiceDocument.ts';
import { askToRemove } from './askToRemove.ts';
import { DayCell } from './DayCell.tsx';
import { DescriptionField } from './DescriptionField.tsx';
import { findHoursError } from './hours.ts';

/**
 * The name tells this row's controls apart from those of other rows; it is passed on as the
 * subject of each.
 */
interface NewRowLineProps {
  readonly row: NewRow;
  readonly name: string;
}

const LOOK = 'tlm-quiet-input tlm-target';

/** A row that the server never gets. What it comes to counts in the total. */
export function NewRowLine({ row, name }: NewRowLineProps) {
  const { setNewRows, noteEdit } = useInvoice();
  const line = useRef<HTMLTableRowElement>(null);
  // Runs once, before the browser paints. The focused element marks whether somebody has just
  // added a row; rows mounted for another reason leave focus and scrolling alone.
  useLayoutEffect(() => {
    // Whoever has just added it is led there: the table may be long.
    if (!document.activeElement?.hasAttribute('data-new-row')) return;
    line.current!.scrollIntoView({ block: 'center' });
    // The description comes first for writing. Focusing would scroll by itself and could undo the
    // centring above, hence preventScroll. The selector needs the class invoice-text on the cell
    // below and a button within it.
    line.current!.querySelector<HTMLElement>('.invoice-text button')!.focus({ preventScroll: true });
  }, []);

  // Works on the list as it is at that moment, so quick edits of several cells all last. It is
  // async because the cells expect a promise from save.
  const change = async (changed: Partial<NewRow>) => {
    setNewRows((rows) => rows.map((other) => (other.id === row.id ? { ...other, ...changed } : other)));
    // Tests for the key and not the value, so setting the rate or hours to 0 is reported too.
    if ('client_rate' in changed || 'time' in changed) noteEdit();
  };
  // Asks first, then drops the row by id. A row that came to 0 leaves the total as it was, so its
  // removal is not reported as an edit.
  const remove = async () => {
    if (!(await askToRemove())) return;
    setNewRows((rows) => rows.filter(({ id }) => id !== row.id));
    if (lineAmount(row) !== 0) noteEdit();
  };

  return (
    <tr {...ROW} ref={line} className="invoice-line">
      <td {...CELL} className="invoice-date">
        <span className="invoice-remove no-print">
          <IconButton Icon={X} label="Remove from invoice" subject={name} onClick={() => void remove()} />
        </span>
        <span className="invoice-day">
          <DayCell label="Date" subject={name} day={row.date} save={(date) => change({ date })} />
        </span>
      </td>
      <td {...CELL} className="invoice-text">
        <EditableCell
          label="Description"
          subject={name}
          value={row.description}
          text={row.description}
          content={<span className="whitespace-pre-line">{row.description}</span>}
          read={(typed) => typed.trim()}
          save={(description) => change({ description })}
          className={`${LOOK} text-left`}
        >
          {(typed, onText) => <DescriptionField text={typed} onText={onText} />}
        </EditableCell>
      </td>
      <td {...CELL} className="invoice-marks no-print" />
      <td {...CELL} className="invoice-rate">
        <EditableCell
          label="Rate"
          subject={name}
          value={row.client_rate}
          text={row.client_rate.toFixed(2)}
          read={readAmount}
          findError={findMoneyError}
          save={(client_rate) => change({ client_rate })}
          className={`${LOOK} tlm-num`}
        />
      </td>
      <td {...CELL} className="invoice-quantity">
        <EditableCell
          label="Hours"
          subject={name}
          value={row.time}
          text={row.time.toFixed(2)}
          read={readAmount}
          findError={findHoursError}
          save={(time) => change({ time })}
          className={`${LOOK} tlm-num`}
        />
      </td>
      <td {...CELL} className="invoice-price">
        <InvoiceMoney amount={lineAmount(row)} />
      </td>
    </tr>
  );
}
