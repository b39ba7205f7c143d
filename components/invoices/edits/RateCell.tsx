/*
 * Shows a line's hourly rate and saves an edit of it through changeLine. The rate is plain on a
 * fixed invoice, and also while client rates are hidden.
 */
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { findMoneyError, readAmount, totalToDecimal } from '#core/lib/money.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { EditableCell } from '#ui/forms/EditableCell.tsx';
import { useSteadyInvoice } from '../document/invoiceContext.ts';
import { InvoiceMoney } from '../document/InvoiceMoney.tsx';
import { changeLine } from './changeLine.ts';
import { lineSubject } from './lineSubject.ts';

/** Dollars an hour. */
export function RateCell({ line }: { readonly line: InvoiceLine }) {
  const invoice = useSteadyInvoice();
  const { hideClientRates } = usePresentationMode();
  // A line without a rate is shown and edited as 0; the line itself stays without one until an
  // edit is saved.
  const rate = line.client_rate ?? 0;
  const shown = <InvoiceMoney amount={rate} />;
  // Hidden rates rule out editing as well, because the edit field would hold the figure as text.
  if (invoice.isFixed || hideClientRates) return shown;
  return (
    <EditableCell
      label="Rate"
      subject={lineSubject(line)}
      value={rate}
      text={totalToDecimal(rate, false)}
      content={shown}
      read={readAmount}
      findError={findMoneyError}
      save={async (client_rate) => changeLine(invoice, line, { client_rate })}
      failureText="Couldn't save the rate. Try again."
      className="tlm-quiet-input tlm-target"
    />
  );
}
