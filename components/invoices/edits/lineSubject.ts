import { noteText } from '#components/timers/notes/noteText.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { lineWords } from '../document/lineWords.ts';

const LENGTH = 60;

/** Tells the fields of many lines apart, for people who don't see the line. */
export function lineSubject(line: Parameters<typeof lineWords>[0] & Pick<InvoiceLine, 'projectname'>): string {
  const { title, notes } = lineWords(line, false);
  const text = title || noteText(notes) || line.projectname || '';
  return text.length > LENGTH ? `${text.slice(0, LENGTH)}…` : text;
}
