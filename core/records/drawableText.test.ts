import { expect, test } from 'vitest';
import { drawableText, drawableTexts } from './drawableText.ts';

const acute = '\u0301';
const pile = (count: number, mark = acute) => mark.repeat(count);
const words = 'word '.repeat(2_000);

test.each([
  ['30 marks', `Z${pile(30)}oe`, `Z${pile(30)}oe`],
  ['more of them', `Zo${pile(30_000)}e`, `Zo${pile(30)}e`],
  ['unseen signs in between', `o${(pile(30) + '\u200c').repeat(1_000)}`, `o${pile(30)}`],
  ['soft hyphens where a search might look', `o${(pile(29) + '\u00ad').repeat(1_000)}`, `o${pile(29)}\u00ad`],
  ['colours of skin', `👩${pile(90, '🏽')}`, `👩${pile(30, '🏽')}`],
  ['letters in between', `o${pile(30)}`.repeat(90), `o${pile(30)}`.repeat(90)],
  [
    'marks as references',
    `<p>${words}o${'&#769;&#x301;'.repeat(90)}</p>`,
    `<p>${words}o${'&#769;&#x301;'.repeat(15)}</p>`,
  ],
  [
    'tags in between',
    `${words}o${`${acute}<i></i>`.repeat(90)}`,
    `${words}o${pile(30, `${acute}<i></i>`)}${pile(60, '<i></i>')}`,
  ],
  [
    'accents in letters as references',
    `${words}${'&#1055;&#769;'.repeat(90)}`,
    `${words}${'&#1055;&#769;'.repeat(90)}`,
  ],
  ['scripts with marks', 'กำลังทำงานที่นี่ हिन्दी में मुफ़्त עִבְרִית مُحَمَّدٌ', undefined],
  ['signs of several parts', '👩🏽‍🚀👨‍👩‍👧‍👦🏴󠁧󠁢󠁥󠁮󠁧󠁿❤️‍🔥1️⃣'.repeat(9), undefined],
  [
    'turns of direction',
    `${words}${'\u200fa'.repeat(6_000)}`,
    `${words}${'\u200fa'.repeat(5_000)}${'a'.repeat(1_000)}`,
  ],
  [
    'a sentence without end',
    'ก'.repeat(12_000),
    ['ก'.repeat(5_000), 'ก'.repeat(5_000), 'ก'.repeat(2_000)].join('\u200b'),
  ],
])('a text with %s', (_, text, expected = text) => {
  expect(drawableText(text)).toBe(expected);
  expect(drawableText(expected)).toBe(expected);
});

test('a million signs take no longer than their number', () => {
  const hostile = [acute, '<', '&', '&#', '&#7', '<i>', `o${pile(30)}`, 'П', '&#769;'].map((sign) =>
    sign.repeat(1e6 / sign.length),
  );
  const begun = performance.now();
  for (const text of hostile) drawableText(text);
  expect(performance.now() - begun).toBeLessThan(5_000);
});

test('what has no pile stays the same object', () => {
  const sent = { name: 'Zoe', rows: [{ name: `o${pile(31)}` }, { name: 'Ada' }], count: 2, none: null };
  const limited = drawableTexts(sent);
  expect(limited).toEqual({ ...sent, rows: [{ name: `o${pile(30)}` }, { name: 'Ada' }] });
  expect([limited.rows[1] === sent.rows[1], drawableTexts(limited) === limited]).toEqual([true, true]);
});
