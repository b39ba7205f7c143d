/** Part of a typed text: plain, or a link that was picked from a list and has a markup of its own. */
export interface MentionPiece {
  /** As the value holds it. */
  readonly markup: string;
  /** As the field shows it. */
  readonly text: string;
  /** The class that colours a link; none for plain text. */
  readonly mark?: string | undefined;
}

export const toText = (pieces: readonly MentionPiece[]) => pieces.map(({ text }) => text).join('');

/** The value after the shown text from `start` to `end` gave way to `markup`. A pick that loses a letter becomes text. */
export function replaceText(pieces: readonly MentionPiece[], start: number, end: number, markup: string): string {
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

/** What the value holds for the shown text from `start` to `end`. Of a pick that is cut into, only letters are left. */
export function markupBetween(pieces: readonly MentionPiece[], start: number, end: number): string {
  let to = 0;
  const parts = pieces.map(({ markup, text }) => {
    const from = to;
    to += text.length;
    if (from >= start && to <= end) return markup;
    return text.slice(Math.max(0, start - from), Math.max(0, end - from));
  });
  return parts.join('');
}

/** The value after the field's text was changed to `typed`, with the caret behind what is new. */
export function typeInto(pieces: readonly MentionPiece[], typed: string, caret: number): string {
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
  // A text is often trimmed when something is taken out of it.
  const kept = [behind, behind.trimEnd(), behind.trim()].find((text) => after.endsWith(text));
  return after.length - (kept?.length ?? 0);
}

/** A character that opens a list of suggestions, and what was typed after it. */
export interface TypedTrigger<Trigger extends string = string> {
  readonly trigger: Trigger;
  readonly query: string;
  readonly start: number;
  readonly end: number;
}

/** The trigger of the word before the caret, if it begins with one. */
export function findTrigger<Trigger extends string>(
  pieces: readonly MentionPiece[],
  caret: number,
  triggers: readonly Trigger[],
): TypedTrigger<Trigger> | undefined {
  const word = /\S+$/.exec(toText(pieces).slice(0, caret))?.[0];
  const trigger = triggers.find((sign) => word?.startsWith(sign));
  if (!word || !trigger) return undefined;
  const start = caret - word.length;
  let from = 0;
  for (const { text, mark } of pieces) {
    const to = from + text.length;
    if (mark && to > start && from < caret) return undefined; // a link, or text that touches one
    from = to;
  }
  return { trigger, query: word.slice(trigger.length), start, end: caret };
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
