import { noteText } from '#components/timers/notes/noteText.ts';
import { readInstantIn } from '#core/lib/zones.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import type { SteadyInvoice } from '../../document/invoiceContext.ts';
import { isTaskLine } from '../../document/isTaskLine.ts';
import { lineWords } from '../../document/lineWords.ts';

const LENGTH = 60;

/** Tells the fields of many lines apart, for people who don't see the line: one task may have been worked on for days. */
export function lineSubject(line: InvoiceLine, { zone }: Pick<SteadyInvoice, 'zone'>): string {
  const { title, notes } = lineWords(line, false);
  const text = title || noteText(notes) || line.projectname || '';
  const short = text.length > LENGTH ? `${text.slice(0, LENGTH)}…` : text;
  const day = isTaskLine(line) ? undefined : readInstantIn(zone, line.report_at)?.format('MMM D');
  return [short, day].filter(Boolean).join(', ');
}
