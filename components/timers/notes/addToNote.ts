import type { Timer } from '#core/records/timer.ts';
import { holdText } from '#core/session/textLocks.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { notePlace } from './notePlace.ts';
import { noteText } from './noteText.ts';

/** Adds a line to a timer's note as if it were typed there: it is saved with the rest of the note. */
export function addToNote({ id, notes }: Pick<Timer, 'id' | 'notes'>, line: string): void {
  const place = notePlace(id);
  const stored = noteText(notes);
  const { text, from = stored, added } = unsentTexts.now().get(place) ?? { text: stored };
  const withLine = (before = '') => [before.trimEnd(), line].filter(Boolean).join('\n');
  unsentTexts.keep(place, { text: withLine(text), from, added: withLine(added) });
  holdText(place);
}
