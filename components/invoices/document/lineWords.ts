import { getTimerNotes } from '#core/lib/names.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';

interface LineWords {
  /** Of the task, unless the invoice has words of its own. */
  readonly title: string;
  /** Typed text or HTML. */
  readonly notes: string;
}

/** What a line says was done. A worker's own notes stay within the company. */
export function lineWords(
  { invoice_notes, notes, task_title }: Pick<InvoiceLine, 'invoice_notes' | 'notes' | 'task_title'>,
  isShared: boolean,
): LineWords {
  const written = getTimerNotes(invoice_notes);
  if (written) return { title: '', notes: written };
  return { title: task_title?.trim() ?? '', notes: isShared ? '' : getTimerNotes(notes) };
}
