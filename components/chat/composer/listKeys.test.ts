/*
 * Runs the list edits for Enter, Tab and a newly begun list on texts written with their caret. The
 * helper takes the caret mark out, applies the edit and puts the mark back, so one string checks
 * both text and caret. An undefined result means that the key has no edit of its own there.
 */
import { expect, test } from 'vitest';
import { beginList, continueList, indentLine } from './listKeys.ts';
import { applyEdit, type TextEdit } from './textEdit.ts';

// "|" is the caret.
function run(typed: string, change: (text: string, caret: { start: number; end: number }) => TextEdit | undefined) {
  const caret = typed.indexOf('|');
  const text = typed.replace('|', '');
  const edit = change(text, { start: caret, end: caret });
  if (!edit) return undefined;
  const edited = applyEdit(text, edit);
  return `${edited.slice(0, edit.caret)}|${edited.slice(edit.caret)}`;
}

test.each([
  ['1. Pins|', '1. Pins\n2. |'],
  ['1. Pins\n  9. Ferr|ies', '1. Pins\n  9. Ferr\n  10. |ies'],
  ['1. Pins\n2. |', '1. Pins\n|'],
  ['* Pins|\nlast', '* Pins\n* |\nlast'],
  ['a\n - |', 'a\n|'],
  ['  - [x] Pins|', '  - [x] Pins\n  - [ ] |'],
  ['[]Pins|', '[]Pins\n[ ] |'],
  ['- [ ] |', '|'],
  ['-Pins|', undefined],
  ['1. Pins\nand so on|', undefined],
  ['|\n- Pins', undefined],
])('Enter in %j', (typed, result) => expect(run(typed, continueList)).toBe(result));

// Shift+Tab takes away two spaces or none: three become one, while a single one stays and still
// gives an edit, not undefined.
test.each([
  ['a\n- Pins|', false, 'a\n  - Pins|'],
  ['   1. |', true, ' 1. |'],
  [' - Pins|', true, ' - Pins|'],
  ['[ ] Pins|', false, undefined],
  ['Pins|', true, undefined],
])('Tab in %j, back: %s', (typed, isBack, result) => {
  expect(run(typed, (text, caret) => indentLine(text, caret, isBack))).toBe(result);
});

// Counting goes on from 3 across the line "and", but an indented number is passed over, so the
// last case starts at 1.
test.each([
  ['|Left', 'bullets', '- |Left'],
  ['Left:|', 'check boxes', 'Left:\n- [ ] |'],
  ['3. Pins\nand\n|', 'numbers', '3. Pins\nand\n4. |'],
  ['  3. Pins|', 'numbers', '  3. Pins\n1. |'],
] as const)('a list begun in %j', (typed, kind, result) => {
  expect(run(typed, (text, caret) => beginList(text, caret, kind))).toBe(result);
});
