import type { Trigger } from './titleEntries.ts';

/** Part of a typed title: plain text, or what was picked from a list and stands in the value as "@[display](id)". */
export interface TitlePiece {
  /** As the value holds it. */
  readonly markup: string;
  /** As the field shows it. */
  readonly text: string;
  readonly kind: 'text' | 'person' | 'other';
}

/** An id has no other characters: "@[docs](http://…)" stays what somebody typed, as does an "@[" before a pick. */
const PICKED = /(@\[(?:(?!@\[).)+?\]\([\w-]+\))/;

export const toMarkup = (id: string | number, display: string) => `@[${display}](${id})`;

/** The title without a pick that went elsewhere. One space stays: the next word is often typed right behind. */
export function takeOutPick(value: string, id: string | number, display: string): string {
  const [before = '', ...rest] = value.split(toMarkup(id, display));
  if (rest.length === 0) return value;
  return [before.trimEnd(), rest.join('').trimStart()].join(before.trim() && ' ');
}

/** The markup doesn't tell what was picked: a person is one of `people`. */
export function readTitle(
  value: string,
  people: readonly { readonly id: string | number; readonly name: string }[] = [],
): TitlePiece[] {
  return value.split(PICKED).map((markup, at): TitlePiece => {
    if (at % 2 === 0) return { markup, text: markup, kind: 'text' };
    const display = markup.slice('@['.length, markup.lastIndexOf(']('));
    const isPerson = people.some(({ id, name }) => toMarkup(id, name) === markup);
    return isPerson ? { markup, text: `@${display}`, kind: 'person' } : { markup, text: display, kind: 'other' };
  });
}

export const toText = (pieces: readonly TitlePiece[]) => pieces.map(({ text }) => text).join('');

/** The value after the shown text from `start` to `end` gave way to `markup`. A pick that loses a letter becomes text. */
export function replaceText(pieces: readonly TitlePiece[], start: number, end: number, markup: string): string {
  let before = '';
  let after = '';
  let to = 0;
  for (const piece of pieces) {
    const from = to;
    to += piece.text.length;
    if (to <= start) before += piece.markup;
    else if (from >= end) after += piece.markup;
    else {
      before += piece.text.slice(0, Math.max(0, start - from));
      after += piece.text.slice(Math.max(0, end - from));
    }
  }
  return before + markup + after;
}

/** The value after the field's text was changed to `typed`, with the caret behind what is new. */
export function typeInto(pieces: readonly TitlePiece[], typed: string, caret: number): string {
  const { start, end, inserted } = findChange(toText(pieces), typed, caret);
  return replaceText(pieces, start, end, inserted);
}

/** What gave way to what when `before` became `after`. What is new ends at the caret, where that is known. */
export function findChange(before: string, after: string, caret = 0) {
  const kept = Math.min(commonEnd(before, after), after.length - caret);
  const start = Math.min(commonStart(before, after), before.length - kept, after.length - kept);
  return { start, end: before.length - kept, inserted: after.slice(start, after.length - kept) };
}

/** Where the caret goes when the text changes under it: it stays beside what it stood beside. */
export function followCaret(before: string, after: string, caret: number): number {
  const behind = before.slice(caret);
  if (!after.endsWith(behind) && after.startsWith(before.slice(0, caret))) return caret;
  // A title is often trimmed when something is taken out of it.
  const kept = [behind, behind.trimEnd(), behind.trim()].find((text) => after.endsWith(text));
  return after.length - (kept?.length ?? 0);
}

const WORD = /(?<!\S)([@![:;])(\S*)$/;

/** A character that opens a list of suggestions, and what was typed after it. */
export interface TypedTrigger {
  readonly trigger: Trigger;
  readonly query: string;
  readonly start: number;
  readonly end: number;
}

/** The trigger of the word before the caret, if it begins with one. */
export function findTrigger(pieces: readonly TitlePiece[], caret: number): TypedTrigger | undefined {
  let from = 0;
  for (const { text, kind } of pieces) {
    const to = from + text.length;
    if (caret > from && caret <= to) {
      const word = WORD.exec(kind === 'text' ? text.slice(0, caret - from) : '');
      return word
        ? { trigger: word[1] as Trigger, query: word[2]!, start: caret - word[0].length, end: caret }
        : undefined;
    }
    from = to;
  }
  return undefined;
}

function commonStart(one: string, other: string): number {
  let length = 0;
  while (length < one.length && one[length] === other[length]) length++;
  return length;
}

function commonEnd(one: string, other: string): number {
  let length = 0;
  while (length < one.length && length < other.length && one.at(-1 - length) === other.at(-1 - length)) length++;
  return length;
}
