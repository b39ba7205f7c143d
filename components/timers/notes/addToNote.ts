import type { Timer } from '#core/records/timer.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { notePlace } from './notePlace.ts';
import { noteText } from './noteText.ts';
import { holdNote } from './noteWriters.ts';

/** Adds a line to a timer's note as if it were typed there: it is saved with the rest of the note. */
export function addToNote({ id, notes }: Pick<Timer, 'id' | 'notes'>, line: string): void {
  const place = notePlace(id);
  const { text, from } = unsentTexts.now().get(place) ?? { text: noteText(notes), from: noteText(notes) };
  unsentTexts.keep(place, { text: [text.trimEnd(), line].filter(Boolean).join('\n'), from });
  holdNote(place);
}
