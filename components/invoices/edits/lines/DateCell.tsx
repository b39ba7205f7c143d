import { readInstantIn, startOfDay } from '#core/lib/zones.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { useSteadyInvoice } from '../../document/invoiceContext.ts';
import { isTaskLine } from '../../document/isTaskLine.ts';
import { DayCell } from '../DayCell.tsx';
import { changeLine } from './changeLine.ts';
import { lineSubject } from './lineSubject.ts';

/** The day of a line. All time of a task has none, until it gets one. */
export function DateCell({ line }: { readonly line: InvoiceLine }) {
  const invoice = useSteadyInvoice();
  const { zone } = invoice;
  const dayOf = (one: InvoiceLine) =>
    isTaskLine(one) ? '' : (readInstantIn(zone, one.report_at)?.format('YYYY-MM-DD') ?? '');
  const day = dayOf(line);
  if (invoice.isFixed) return day;
  return (
    <DayCell
      label="Date"
      subject={lineSubject(line, invoice)}
      day={day}
      save={async (typed, from) =>
        changeLine(invoice, line, { report_at: startOfDay(zone, typed) }, { replaced: { from, read: dayOf } })
      }
    />
  );
}
