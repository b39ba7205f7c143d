/*
 * Reduces a message to one line of plain text: markup goes first, then references in brackets are
 * replaced by their titles or acronyms.
 */
import { stripHtmlTags } from '../lib/html.ts';
import { isFormatted, type WrittenText } from '../lib/isFormatted.ts';
import { parseLine, type Piece } from './parseLine.ts';

/** What a message says, without its markup: for quotes and other places of one line. */
export function plainTextOf(written: WrittenText): string {
  const text = isFormatted(written) ? withoutTags(written.message!) : (written.message ?? '');
  return text.includes('[#') ? parseLine(text, []).map(nameOfPiece).join('') : text;
}

/**
 * The blank before a closing or breaking tag keeps words apart once tags are gone:
 * "<p>a</p><p>b</p>" gives "a b", not "ab".
 */
const withoutTags = (html: string) => stripHtmlTags(html.replace(/<(?:br|\/p|\/li|\/h\d|\/div)\b/gi, ' $&')).trim();

function nameOfPiece(piece: Piece): string {
  switch (piece.kind) {
    case 'text':
    case 'link':
      return piece.text;
    case 'mention':
      return `@${piece.name}`;
    case 'task':
      return piece.title ?? 'a task';
    case 'project':
      return piece.acronym;
  }
}
