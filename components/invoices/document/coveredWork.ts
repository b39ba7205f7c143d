import { noteText } from '#components/timers/notes/noteText.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import { lineWords } from './lineWords.ts';

interface CoveredWork {
  /** Of the task, where there is one. */
  readonly title: string;
  readonly note: string;
}

/** What was done for a contract's price: each task once, and each note without one. */
export function coveredWork(lines: readonly InvoiceLine[], isShared: boolean): readonly CoveredWork[] {
  const covered = new Map<string, CoveredWork>();
  for (const line of lines) {
    const title = line.task_title?.trim() ?? '';
    const note = noteText(lineWords(line, isShared).notes).trim();
    const key = title || note;
    if (key && !covered.has(key)) covered.set(key, { title, note });
  }
  return [...covered.values()];
}
