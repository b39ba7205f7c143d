import { parseLine, type Piece } from '#core/chat/parseLine.ts';

export interface Line {
  readonly kind: 'plain' | 'bullet' | 'open box' | 'ticked box';
  /** Blanks before an item. */
  readonly indent: number;
  readonly pieces: readonly Piece[];
}

type People = Parameters<typeof parseLine>[1];

const BOX = /^(?<blanks>\s*)(?:[*-]\s*)?\[(?<mark>[ xX]?)\]\s*(?<rest>.*)$/su;
const BULLET = /^(?<blanks>\s*)[*-]\s+(?<rest>.*)$/su;

/** Lines and what stands in them: all that follows is one plain text, since each takes its time to be drawn. */
const MOST_DRAWN = 2000;
/** With more of them, browsers take long for the breaks alone: all that follows is one line. */
const MOST_LINES = 50_000;

/** The lines of a plain text, with what each of them consists of. */
export function parseText(text: string, people: People): readonly Line[] {
  const written = text.split(/\r?\n/);
  const lines: Line[] = [];
  for (let drawn = 0; lines.length < written.length && drawn < MOST_DRAWN; drawn += 1 + lines.at(-1)!.pieces.length) {
    lines.push(readLine(written[lines.length]!, people, MOST_DRAWN - drawn));
  }
  const rest = [written.slice(lines.length, MOST_LINES).join('\n'), ...written.slice(MOST_LINES)].join(' ');
  return rest ? [...lines, { kind: 'plain', indent: 0, pieces: [{ kind: 'text', text: rest }] }] : lines;
}

function readLine(line: string, people: People, most: number): Line {
  const box = BOX.exec(line)?.groups;
  const { blanks = '', mark = '', rest = line } = box ?? BULLET.exec(line)?.groups ?? {};
  const ofBox = mark.trim() ? 'ticked box' : 'open box';
  return {
    kind: box ? ofBox : rest === line ? 'plain' : 'bullet',
    indent: blanks.length,
    pieces: parseLine(rest, people, most),
  };
}
