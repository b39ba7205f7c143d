import { expect, test } from 'vitest';
import { withoutPiles } from './withoutPiles.ts';

const acute = '\u0301';
const pile = (count: number, mark = acute) => mark.repeat(count);

test.each([
  ['30 marks on each letter', `o${pile(30)}`.repeat(90), undefined],
  ['more of them', `Zo${pile(30_000)}e`, `Zo${pile(30)}e`],
  ['unseen signs in between', `o${(pile(29) + '\u2060').repeat(1_000)}`, `o${pile(29)}\u2060`],
  ['colours of skin', `👩${pile(90, '🏽')}`, `👩${pile(30, '🏽')}`],
  ['scripts with marks', 'กำลังทำงานที่นี่ हिन्दी में मुफ़्त עִבְרִית مُحَمَّدٌ', undefined],
  ['signs of several parts', '👩🏽‍🚀👨‍👩‍👧‍👦🏴󠁧󠁢󠁥󠁮󠁧󠁿❤️‍🔥1️⃣'.repeat(9), undefined],
])('a text with %s', (_, text, expected = text) => {
  expect(withoutPiles(text)).toBe(expected);
});

test('all texts of a record are read so, and what has no pile stays the same object', () => {
  const sent = { name: 'Zoe', rows: [{ name: `o${pile(31)}` }, { name: 'Ada' }], count: 2, none: null };
  const read = withoutPiles(sent);
  expect(read).toEqual({ ...sent, rows: [{ name: `o${pile(30)}` }, { name: 'Ada' }] });
  expect([read.rows[1] === sent.rows[1], withoutPiles(read) === read]).toEqual([true, true]);
});
