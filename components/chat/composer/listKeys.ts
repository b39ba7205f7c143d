import { insert, type Selection, type TextEdit } from './textEdit.ts';

const LIST_LINE = /^\s*(?:\d+\.|[-*])\s/;

/** A line of a list up to the caret: its mark and what follows it. The first that fits counts. */
const LINES: readonly (readonly [line: RegExp, nextMark: (mark: string) => string])[] = [
  [/^(?<indent>\s*)(?<mark>\d+)\.\s(?<content>.*)$/, (number) => `${Number(number) + 1}. `],
  [/^(?<indent>\s*)(?<mark>(?:[-*]\s)?)\[[ xX]?\]\s?(?<content>.*)$/, (bullet) => `${bullet}[ ] `],
  [/^(?<indent>\s*)(?<mark>[-*]\s)(?<content>.*)$/, (bullet) => bullet],
];

/** What Tab and Shift+Tab do in a line of a list; nothing of their own elsewhere. */
export function indentLine(text: string, { start: caret }: Selection, isBack: boolean): TextEdit | undefined {
  const start = lineStart(text, caret);
  if (!LIST_LINE.test(text.slice(start, caret))) return undefined;
  if (!isBack) return { start, end: start, inserted: '  ', caret: caret + 2 };
  const end = text.startsWith('  ', start) ? start + 2 : start;
  return { start, end, inserted: '', caret: Math.max(start, caret - (end - start)) };
}

/** What Enter does in a line of a list: begins the next one, or ends the list in a line without content. */
export function continueList(text: string, selection: Selection): TextEdit | undefined {
  const start = lineStart(text, selection.start);
  const line = text.slice(start, selection.start);
  for (const [pattern, nextMark] of LINES) {
    const { indent, mark, content } = pattern.exec(line)?.groups ?? {};
    if (content === undefined) continue;
    if (!content.trim()) return insert({ start, end: selection.end }, '');
    return insert(selection, `\n${indent}${nextMark(mark!)}`);
  }
  return undefined;
}

/** A list begins on a line of its own. */
export function beginList(text: string, selection: Selection, kind: 'check boxes' | 'bullets' | 'numbers'): TextEdit {
  const before = text.slice(0, selection.start);
  const mark = { 'check boxes': '- [ ] ', bullets: '- ', numbers: `${nextNumber(before)}. ` }[kind];
  return insert(selection, before === '' || before.endsWith('\n') ? mark : `\n${mark}`);
}

/** After the last numbered line, however much stands between. */
function nextNumber(before: string): number {
  const numbered = before.split('\n').findLast((line) => /^\d+\.\s/.test(line));
  return numbered ? parseInt(numbered, 10) + 1 : 1;
}

const lineStart = (text: string, caret: number) => text.slice(0, caret).lastIndexOf('\n') + 1;
