/*
 * Draws a row that is still being written, with the same kinds of fields that saved lines use.
 * Edits go to useWrittenRow instead of changeLine: date and description through change, rate and
 * hours through changePrice. The price isn't worked out here but comes from the list, which prices
 * its rows together.
 */
import { X } from 'lucide-react';
import { useLayoutEffect, useRef } from 'react';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { CELL, ROW } from '#ui/lists/tableRoles.ts';
import { InvoiceMoney } from '../../document/InvoiceMoney.tsx';
import type { NewRow } from '../../document/useNewRows.ts';
import { DayCell } from '../DayCell.tsx';
import { askToRemove } from './askToRemove.ts';
import { DescriptionField } from './DescriptionField.tsx';
import { HoursField } from './HoursField.tsx';
import { RateField } from './RateField.tsx';
import { useWrittenRow } from './useWrittenRow.ts';

interface NewRowLineProps {
  readonly row: NewRow;
  /**
   * Stands for the row in labels, as its description may still be empty.
   */
  readonly name: string;
  /** Dollars, in whole cents. */
  readonly price: number;
}

/** A row that is being written. */
export function NewRowLine({ row, name, price }: NewRowLineProps) {
  const line = useRef<HTMLTableRowElement>(null);
  const { change, changePrice, remove } = useWrittenRow(row, line);
  // Runs once, when the row is mounted, before the browser paints. Focus tells whether the button
  // has just been pressed: rows that mount for another reason leave focus and scroll position
  // alone.
  useLayoutEffect(() => {
    // Whoever has just added it is led there: the table may be long.
    if (!document.activeElement?.hasAttribute('data-new-row')) return;
    line.current!.scrollIntoView({ block: 'center' });
    // The description's button comes first in its cell. Focus must not scroll again, or the row
    // could leave the centre where the line above has put it.
    line.current!.querySelector<HTMLElement>('.invoice-text button')!.focus({ preventScroll: true });
  }, []);

  const askAndRemove = async () => {
    // The row counts as the person's own, so the question says that removing deletes it.
    if (await askToRemove(row.description || name, true)) await remove();
  };

  // The row goes by its own id until it has an item, then by the item's id; from then on it is
  // marked busy.
  return (
    <tr
      {...ROW}
      ref={line}
      data-row={row.item ?? row.id}
      aria-busy={row.item !== undefined} // until it is a line
      className="invoice-line"
    >
      <td {...CELL} className="invoice-date">
        <span className="invoice-remove no-print">
          <IconButton Icon={X} label="Remove from invoice" subject={name} onClick={() => void askAndRemove()} />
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
          save={(client_rate) => changePrice({ client_rate })}
        />
      </td>
      <td {...CELL} className="invoice-quantity">
        <HoursField subject={name} hours={row.time} save={(time) => changePrice({ time })} />
      </td>
      <td {...CELL} className="invoice-price">
        <InvoiceMoney amount={price} />
      </td>
    </tr>
  );
}
