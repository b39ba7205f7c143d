import { longestMentionName } from './longestMentionName.ts';

export type Piece =
  | { readonly kind: 'text'; readonly text: string }
  | { readonly kind: 'link'; readonly text: string; readonly href: string }
  | { readonly kind: 'mention'; readonly name: string }
  | TaskReference
  | { readonly kind: 'project'; readonly acronym: string };

export interface TaskReference {
  readonly kind: 'task';
  readonly id: string;
  /** As the task was called when the message was written; without it only the task can be opened. */
  readonly title?: string | undefined;
  readonly acronym?: string | undefined;
  readonly color?: string | undefined;
}

type People = readonly { readonly name?: string | null }[];

const ACRONYM = '\\p{L}[\\p{L}\\p{M}\\p{N}-]{0,7}';
const UUID = '[a-f\\d-]{36}';
const TITLE = '[^\\]]{1,1000}'; // bounded, or a text of openings alone would take minutes
/** Where two could start at the same place, the first counts. */
const PIECES = new RegExp(
  [
    '(?<address>https?://[^\\s<>"]*[^\\s<>.,:;"\')\\]])', // in a tag, the address ends with its quotes
    '(?<mail>(?<![a-z\\d._%+-])[a-z\\d._%+-]+@[a-z\\d.-]+\\.[a-z]{2,})',
    '(?<=^|\\s)@(?<mentioned>[\\p{L}\\p{M}\\p{N}_]+)',
    `\\[#(?<acronym>${ACRONYM}):(?<color>#?[a-z\\d]+):(?<colored>${UUID}):(?<coloredTitle>${TITLE})\\]`,
    `\\[#(?<task>\\d+|${UUID})(?::(?<title>${TITLE}))?\\]`,
    `\\[#(?<project>${ACRONYM})\\]`,
  ].join('|'),
  'giu',
);

/** What a line of a message consists of: its addresses, mentions and references, and the text between them. */
export function parseLine(line: string, people: People): readonly Piece[] {
  const pieces: Piece[] = [];
  const find = new RegExp(PIECES);
  let end = 0;
  for (let match = find.exec(line); match; match = find.exec(line)) {
    const { piece, length } = readPiece(match, people);
    if (match.index > end) pieces.push({ kind: 'text', text: line.slice(end, match.index) });
    pieces.push(piece);
    end = match.index + length;
    find.lastIndex = end;
  }
  if (end < line.length) pieces.push({ kind: 'text', text: line.slice(end) });
  return pieces;
}

function readPiece(match: RegExpExecArray, people: People): { readonly piece: Piece; readonly length: number } {
  const [text] = match;
  const { address, mail, mentioned, acronym, color, colored, coloredTitle, task, title, project } = match.groups!;
  const { length } = text;
  if (address) return { piece: { kind: 'link', text, href: address }, length };
  if (mail) return { piece: { kind: 'link', text, href: `mailto:${mail}` }, length };
  if (mentioned) {
    const name = longestMentionName(match.input.slice(match.index + 1), people) ?? mentioned;
    return { piece: { kind: 'mention', name }, length: 1 + name.length };
  }
  if (colored) return { piece: { kind: 'task', id: colored, title: coloredTitle, acronym, color }, length };
  if (task) return { piece: { kind: 'task', id: task, title }, length };
  return { piece: { kind: 'project', acronym: project! }, length };
}
