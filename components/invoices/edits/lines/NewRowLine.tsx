import { X } from 'lucide-react';
import { useLayoutEffect, useRef } from 'react';
import { lineAmount } from '#core/lib/invoices/lineAmount.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { CELL, ROW } from '#ui/lists/tableRoles.ts';
import { useInvoice } from '../../document/invoiceContext.ts';
import { InvoiceMoney } from '../../document/InvoiceMoney.tsx';
import type { NewRow } from '../../document/useNewRows.ts';
import { DayCell } from '../DayCell.tsx';
import { askToRemove } from './askToRemove.ts';
import { DescriptionField } from './DescriptionField.tsx';
import { HoursField } from './HoursField.tsx';
import { RateField } from './RateField.tsx';

interface NewRowLineProps {
  readonly row: NewRow;
  readonly name: string;
}

/** A row that the server never gets. What it comes to counts in the total. */
export function NewRowLine({ row, name }: NewRowLineProps) {
  const { setNewRows, noteEdit } = useInvoice();
  const line = useRef<HTMLTableRowElement>(null);
  useLayoutEffect(() => {
    // Whoever has just added it is led there: the table may be long.
    if (!document.activeElement?.hasAttribute('data-new-row')) return;
    line.current!.scrollIntoView({ block: 'center' });
    line.current!.querySelector<HTMLElement>('.invoice-text button')!.focus({ preventScroll: true });
  }, []);

  const change = async (changed: Partial<NewRow>) => {
    setNewRows((rows) => rows.map((other) => (other.id === row.id ? { ...other, ...changed } : other)));
    if ('client_rate' in changed || 'time' in changed) noteEdit();
  };
  const remove = async () => {
    if (!(await askToRemove(row.description || name))) return;
    setNewRows((rows) => rows.filter(({ id }) => id !== row.id));
    if (lineAmount(row) !== 0) noteEdit();
  };

  return (
    <tr {...ROW} ref={line} data-row={row.id} className="invoice-line">
      <td {...CELL} className="invoice-date">
        <span className="invoice-remove no-print">
          <IconButton Icon={X} label="Remove from invoice" subject={name} onClick={() => void remove()} />
        </span>
        <span className="invoice-day">
          <DayCell label="Date" subject={name} day={row.date} placeholder="Date" save={(date) => change({ date })} />
        </span>
      </td>
      <td {...CELL} className="invoice-text">
        <DescriptionField
          subject={name}
          text={row.description}
          content={<span className="whitespace-pre-line">{row.description}</span>}
          onType={(description) => void change({ description })}
          save={(description) => change({ description })}
        />
      </td>
      <td {...CELL} className="invoice-marks no-print" />
      <td {...CELL} className="invoice-rate">
        <RateField
          subject={name}
          rate={row.client_rate}
          content={row.client_rate.toFixed(2)}
          save={(client_rate) => change({ client_rate })}
        />
      </td>
      <td {...CELL} className="invoice-quantity">
        <HoursField subject={name} hours={row.time} save={(time) => change({ time })} />
      </td>
      <td {...CELL} className="invoice-price">
        <InvoiceMoney amount={lineAmount(row)} />
      </td>
    </tr>
  );
}
