/*
 * Shows whether a line is billed as a checkbox and saves each accepted click through changeLine.
 * The box keeps no state of its own: it follows the line, which changes at once and changes back
 * if the server refuses.
 */
import type { InvoiceLine } from '#core/records/invoice.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { useSteadyInvoice } from '../../document/invoiceContext.ts';
import { changeLine } from './changeLine.ts';
import { lineSubject } from './lineSubject.ts';

/** Whether a line is billed. */
export function BillableBox({ line }: { readonly line: InvoiceLine }) {
  const invoice = useSteadyInvoice();
  const change = async (is_billable: boolean) => {
    const failure = await changeLine(invoice, line, { is_billable });
    if (failure) toastFailure(failure, 'Failed to update billable');
  };
  return (
    <HoverTooltip text="Billable" className="inline-flex">
      <Checkbox
        className="tlm-target"
        aria-label={rowLabel('Billable', lineSubject(line, invoice))}
        checked={line.is_billable}
        onChange={({ target, nativeEvent }) => {
          // The second click of a double one may find another line there.
          const isSecond = nativeEvent instanceof MouseEvent && nativeEvent.detail > 1;
          // A click from the keyboard has a detail of 0 and a first mouse click 1, so both pass;
          // the second of a double click has 2 and is dropped.
          if (!isSecond) void change(target.checked);
        }}
      />
    </HoverTooltip>
  );
}
