/*
 * Draws one line of time below its contract, for the screen only. It takes the zone from the
 * steady context and is memoized on its props, so that edits elsewhere on the invoice don't draw
 * it again.
 */
import { memo } from 'react';
import { noteText } from '#components/timers/notes/noteText.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { lineAmount, lineHours } from '#core/lib/invoices/lineAmount.ts';
import { readInstantIn } from '#core/lib/zones.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { CELL, ROW } from '#ui/lists/tableRoles.ts';
import { useSteadyInvoice } from './invoiceContext.ts';
import { InvoiceMoney } from './InvoiceMoney.tsx';

/** Time that a contract's price covers, with what it would have come to by the hour. */
export const ContractLine = memo(function ContractLine({ line }: { readonly line: InvoiceLine }) {
  const { zone } = useSteadyInvoice();
  // The price stands in brackets because the contract's own price is what is billed: 2.5 hours at
  // 140 read "(hourly: $350.00)" below a retainer of $1,040.00.
  return (
    <tr {...ROW} className="invoice-line is-covered no-print">
      <td {...CELL} className="invoice-date">
        <span className="invoice-day">{readInstantIn(zone, line.report_at)?.format('MM/DD/YY')}</span>
      </td>
      <td {...CELL} className="invoice-text">
        {line.task_title || noteText(line.notes_display)}
      </td>
      <td {...CELL} className="invoice-quantity tlm-num">
        {lineHours(line).toFixed(2)}
      </td>
      <td {...CELL} className="invoice-price">
        (hourly: <InvoiceMoney amount={lineAmount(line)} />)
      </td>
    </tr>
  );
}, isEqualObject);
