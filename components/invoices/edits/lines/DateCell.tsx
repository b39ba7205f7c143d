import { readInstant, readTypedTime } from '#core/lib/time.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { useSteadyInvoice } from '../../document/invoiceContext.ts';
import { isTaskLine } from '../../document/isTaskLine.ts';
import { DayCell } from '../DayCell.tsx';
import { changeLine } from './changeLine.ts';
import { lineSubject } from './lineSubject.ts';

const dayOf = (line: InvoiceLine) =>
  isTaskLine(line) ? '' : (readInstant(line.report_at)?.format('YYYY-MM-DD') ?? '');

/** The day of a line. All time of a task has none, until it gets one. */
export function DateCell({ line }: { readonly line: InvoiceLine }) {
  const invoice = useSteadyInvoice();
  const day = dayOf(line);
  if (invoice.isFixed) return day;
  return (
    <DayCell
      label="Date"
      subject={lineSubject(line)}
      day={day}
      save={async (typed, from) => {
        const report_at = readTypedTime(typed) ?? line.report_at;
        return changeLine(invoice, line, { report_at }, { replaced: { from, read: dayOf } });
      }}
    />
  );
}
