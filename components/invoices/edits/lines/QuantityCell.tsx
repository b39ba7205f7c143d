/*
 * Shows a line's hours and saves typed ones through changeLine, unless the invoice is fixed.
 */
import { lineHours } from '#core/lib/invoices/lineAmount.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { useSteadyInvoice } from '../../document/invoiceContext.ts';
import { changeLine } from './changeLine.ts';
import { hoursChange } from './hours.ts';
import { HoursField } from './HoursField.tsx';
import { lineSubject } from './lineSubject.ts';

/** Hours. */
export function QuantityCell({ line }: { readonly line: InvoiceLine }) {
  const invoice = useSteadyInvoice();
  const hours = lineHours(line);
  if (invoice.isFixed) return <span className="tlm-num">{hours.toFixed(2)}</span>;
  const save = async (next: number, from: number) => {
    // The server gets seconds, the line shows hours: 1.5 is sent as 5400. A task line shows them
    // in task_invoice, another in time and invoice_time_rounded.
    const { shown, sent } = hoursChange(line, next);
    return changeLine(invoice, line, shown, { sent, replaced: { from, read: lineHours } });
  };
  return <HoursField subject={lineSubject(line, invoice)} hours={hours} save={save} />;
}
