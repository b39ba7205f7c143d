import { noteText } from '#components/timers/notes/noteText.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { lineWords } from '../../document/lineWords.ts';

/** What a line says was done, as plain text to go on from. */
export function lineText(line: InvoiceLine): string {
  const { title, notes } = lineWords(line, false);
  return [title, noteText(notes)].filter(Boolean).join('\n');
}
