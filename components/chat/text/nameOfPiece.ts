import type { Piece } from './parseLine.ts';

/** A piece of a message in words alone. */
export function nameOfPiece(piece: Piece): string {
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
