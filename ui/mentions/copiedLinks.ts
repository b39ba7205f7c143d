import type { ClipboardEvent } from 'react';
import { markupBetween, type MentionPiece } from './mentionText.ts';

type FieldEvent = ClipboardEvent<HTMLInputElement>;

/** A kind of text for the clipboard: the markup of links is the same in texts with the same triggers. */
const formatOf = (triggers: object) => `links ${Object.keys(triggers).join('')}`;

/** Copies or cuts what is selected. Its links stay links in a text of the same kind, and read as shown elsewhere. */
export function copyLinks(event: FieldEvent, pieces: readonly MentionPiece[], triggers: object): void {
  const { value, selectionStart, selectionEnd } = event.currentTarget;
  const [start, end] = [selectionStart ?? 0, selectionEnd ?? 0];
  const text = value.slice(start, end);
  const markup = markupBetween(pieces, start, end);
  if (markup === text) return;
  event.preventDefault();
  event.clipboardData.setData('text/plain', text);
  event.clipboardData.setData(formatOf(triggers), markup);
  if (event.type === 'cut') document.execCommand('delete');
}

/** Leaves all but copied links to the browser. */
export function pasteLinks(event: FieldEvent, triggers: object): void {
  const markup = event.clipboardData.getData(formatOf(triggers));
  if (markup && document.execCommand('insertText', false, markup)) event.preventDefault();
}
