import { countChanges, mergeLines } from '#core/lib/mergeLines.ts';
import type { UnsentText } from '#core/session/unsentTexts.ts';

/** What was typed into a note, with the lines that the stored note got meanwhile: from a commit, say, or elsewhere. */
export function mergeNote({ text, from = '', sent = from }: UnsentText, stored: string): string {
  const now = linesOf(stored.trimEnd());
  // What was sent may have arrived without an answer: then the stored note is more like that than like the one before.
  const [nearest] = [from, sent]
    .map((known) => linesOf(known.trimEnd()))
    .map((lines) => ({ lines, changes: countChanges(lines, now) }))
    .toSorted((a, b) => a.changes - b.changes);
  return nearest!.changes === 0 ? text : mergeLines(nearest!.lines, now, linesOf(text)).join('\n');
}

/** Whether a stored note has all that was typed. */
export function isStored(typed: UnsentText, stored: string): boolean {
  return mergeNote(typed, stored).trimEnd() === stored.trimEnd();
}

const linesOf = (text: string) => (text.trim() ? text.split('\n') : []);
