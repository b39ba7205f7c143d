/*
 * Shows a line's hours and saves an edit of them through changeLine. The typed figure is checked
 * by findHoursError and turned by hoursChange into two forms, one to show and one to send. A fixed
 * invoice gets the plain text.
 */
import { lineHours } from '#core/lib/invoices/lineAmount.ts';
import { readAmount } from '#core/lib/money.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { EditableCell } from '#ui/forms/EditableCell.tsx';
import { useSteadyInvoice } from '../document/invoiceContext.ts';
import { changeLine } from './changeLine.ts';
import { findHoursError, hoursChange, hoursText } from './hours.ts';
import { lineSubject } from './lineSubject.ts';

/** Hours. */
export function QuantityCell({ line }: { readonly line: InvoiceLine }) {
  const invoice = useSteadyInvoice();
  const text = hoursText(line);
  if (invoice.isFixed) return <span className="tlm-num">{text}</span>;
  return (
    <EditableCell
      label="Hours"
      subject={lineSubject(line)}
      value={lineHours(line)}
      text={text}
      read={readAmount}
      findError={findHoursError}
      save={async (hours) => {
        // The form for the page and the form for the server are kept apart, and changeLine takes
        // them in this order.
        const { shown, sent } = hoursChange(line, hours);
        return changeLine(invoice, line, shown, sent);
      }}
      failureText="Couldn't save the hours. Try again."
      className="tlm-quiet-input tlm-target tlm-num"
    />
  );
}
