import { parseLine, type Piece } from '#core/chat/parseLine.ts';

export interface Line {
  readonly kind: 'plain' | 'bullet' | 'open box' | 'ticked box';
  /** Blanks before an item. */
  readonly indent: number;
  readonly pieces: readonly Piece[];
}

const BOX = /^(?<blanks>\s*)(?:[*-]\s*)?\[(?<mark>[ xX]?)\]\s*(?<rest>.*)$/su;
const BULLET = /^(?<blanks>\s*)[*-]\s+(?<rest>.*)$/su;

/** The lines of a plain text, with what each of them consists of. */
export function parseText(text: string, people: Parameters<typeof parseLine>[1]): readonly Line[] {
  return text.split(/\r?\n/).map((line) => {
    const box = BOX.exec(line)?.groups;
    const { blanks = '', mark = '', rest = line } = box ?? BULLET.exec(line)?.groups ?? {};
    const ofBox = mark.trim() ? 'ticked box' : 'open box';
    return {
      kind: box ? ofBox : rest === line ? 'plain' : 'bullet',
      indent: blanks.length,
      pieces: parseLine(rest, people),
    };
  });
}
