import { stripHtmlTags } from '../lib/html.ts';
import { isHtmlText } from './isHtmlText.ts';
import { parseLine, type Piece } from './parseLine.ts';

/** What a message says, without its markup: for quotes and other places of one line. */
export function plainTextOf(text: string): string {
  if (isHtmlText(text)) return stripHtmlTags(text.replace(/<(?:br|\/p|\/li|\/h\d|\/div)\b/gi, ' $&')).trim();
  return text.includes('[#') ? parseLine(text, []).map(nameOfPiece).join('') : text;
}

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
