/*
 * Checks the way between a title's markup and the text its field shows: reading the value into
 * pieces, applying typed changes to them, finding the trigger at the caret and keeping the caret
 * in place. `readTitle` makes the pieces that the shared mention functions then work on.
 */
import { expect, test } from 'vitest';
import { findTrigger, followCaret, replaceText, toText, typeInto } from '#ui/mentions/mentionText.ts';
import { TRIGGERS, type Trigger } from './titleEntries.ts';
import { readTitle, takeOutPick } from './titleMarkup.ts';

const THEO = '@[Theo Okafor](2)';
/**
 * The name has brackets of its own, so the display must end at the last "](" and not at the first
 * "]".
 */
const SHOP = '@[[Old] Shop](p7)';
const read = (value: string) => readTitle(value, [{ id: 2, name: 'Theo Okafor' }]);

test('a person is shown with "@", everything else that was picked as its name, and what was typed as it is', () => {
  expect(toText(read(`Ask ${THEO} about ${SHOP}!`))).toBe('Ask @Theo Okafor about [Old] Shop!');
  // A stray "@[" must not swallow the pick behind it, and an address has characters that no id
  // has, so both stay text.
  expect(toText(read(`@[fix ${THEO} @[docs](http://a.b)`))).toBe('@[fix @Theo Okafor @[docs](http://a.b)');
});

// The caret after typing is marked by "|".
test.each([
  ['at the end', `Ask ${THEO}`, 'Ask @Theo Okafor now|', `Ask ${THEO} now`],
  ['before a pick', `${THEO} asks`, 'Then |@Theo Okafor asks', `Then ${THEO} asks`],
  ['a letter like the ones around it', `x ${THEO}rr`, 'x @Theo Okaforr|rr', `x ${THEO}rrr`],
  ['over a selection', `Ask ${THEO} and ${SHOP}`, 'Ask @Theo Okafor o|', `Ask ${THEO} o`],
  ['away the end of a pick, which makes it text', `Ask ${THEO} now`, 'Ask @Theo Okafo| now', 'Ask @Theo Okafo now'],
  ['into a pick, which makes it text', `Ask ${THEO}`, 'Ask @Theo J.| Okafor', 'Ask @Theo J. Okafor'],
  ['everything away', `Ask ${THEO}`, '|', ''],
])('types %s', (_, value, typed, expected) => {
  // The caret settles what the text alone leaves open: in "Okaforr|rr" the new letter could be any
  // "r", but the caret puts it right behind the pick, which therefore stays whole.
  expect(typeInto(read(value), typed.replace('|', ''), typed.indexOf('|'))).toBe(expected);
});

test.each([
  [`Ask  ${THEO}`, 'Ask '],
  [`Ask ${THEO} about it`, 'Ask about it'],
  [`${THEO} about it`, 'about it'],
])('a pick taken out of "%s" leaves one space for the next word', (value, left) => {
  // Nothing stands before the pick in the last case, so no space is kept there.
  expect(takeOutPick(value, 2, 'Theo Okafor')).toBe(left);
});

test.each([
  ['Fix @th|', 'th', '@'],
  ['!|', '', '!'],
  [`${THEO} :kes| later`, 'kes', ':'],
  ['mail@th|', undefined, undefined],
  ['Fix @th |', undefined, undefined],
  [`${THEO}|`, undefined, undefined],
])('finds in "%s" the trigger before the caret', (marked, query, trigger) => {
  const pieces = read(marked.replace('|', ''));
  // Positions count in the shown text, not in the markup. Theo takes 17 characters as markup but
  // 12 as shown, so the caret behind ":kes" is at 17 and not at 22.
  const found = findTrigger(pieces, toText(read(marked)).indexOf('|'), Object.keys(TRIGGERS) as Trigger[]);
  expect([found?.query, found?.trigger]).toEqual([query, trigger]);
  // The range that was found, cut out of the value, must take the trigger and query with it and
  // leave the markup of the pick before it whole.
  if (found) expect(replaceText(pieces, found.start, found.end, '')).toBe(marked.replace(`${trigger}${query}|`, ''));
});

test.each([
  ['Fix @th| login', 'Fix  login', 4],
  ['Fix @th| login', 'Fix @Theo login', 9],
  ['ACR: |Fix login ', 'Fix login', 0],
  ['@th| login', 'login', 0],
  ['Fix| login', 'Fix login now', 3],
  ['Fix login |', '', 0],
])('when "%s" becomes "%s" the caret stays beside what it stood beside', (marked, after, caret) => {
  expect(followCaret(marked.replace('|', ''), after, marked.indexOf('|'))).toBe(caret);
});
