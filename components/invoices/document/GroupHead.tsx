import type { ReactNode } from 'react';
import type { MoneyFormat } from '#core/lib/formatMoney.ts';
import { CELL, ROW } from '#ui/lists/tableRoles.ts';
import { InvoiceMoney } from './InvoiceMoney.tsx';

interface GroupHeadProps {
  readonly children: ReactNode;
  readonly hours: string;
  readonly amount: number;
  readonly format?: MoneyFormat;
  /** Takes all of it off the invoice. */
  readonly remove?: ReactNode;
  /** Names the row that can be taken off: the focus goes on from there. */
  readonly row?: string;
}

/** Sums up the lines below it. */
export function GroupHead({ children, hours, amount, format = 'cents', remove, row }: GroupHeadProps) {
  return (
    <tr {...ROW} data-row={row} className="project-group-row invoice-group">
      {remove && (
        <td {...CELL} className="invoice-remove no-print">
          {remove}
        </td>
      )}
      <td {...CELL} className="invoice-name">
        {children}
      </td>
      <td {...CELL} className="invoice-quantity tlm-num">
        {hours}
      </td>
      <td {...CELL} className="invoice-price">
        <InvoiceMoney amount={amount} format={format} />
      </td>
    </tr>
  );
}
