/*
 * Shows a line's day in the invoice's zone and lets it be changed unless the invoice is fixed. A
 * typed day goes to moveLine, which may ask first when the worker's time was reviewed or paid.
 */
import { readInstantIn } from '#core/lib/zones.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { useSteadyInvoice } from '../../document/invoiceContext.ts';
import { isTaskLine } from '../../document/isTaskLine.ts';
import { DayCell } from '../DayCell.tsx';
import { lineSubject } from './lineSubject.ts';
import { moveLine } from './moveLine.ts';

/** The day of a line. One that stands for all time of a task has none. */
export function DateCell({ line }: { readonly line: InvoiceLine }) {
  const invoice = useSteadyInvoice();
  const { zone } = invoice;
  if (isTaskLine(line)) return null;
  // Also reads the stored line when saving, so both days are compared in one form.
  const dayOf = ({ report_at }: InvoiceLine) => readInstantIn(zone, report_at)?.format('YYYY-MM-DD') ?? '';
  const day = dayOf(line);
  if (invoice.isFixed) return day;
  return (
    <DayCell
      label="Date"
      subject={lineSubject(line, invoice)}
      day={day}
      save={async (typed, from) => moveLine(invoice, line, typed, { from, read: dayOf })}
    />
  );
}
