/*
 * Checks that links are found in a promise, shown as plain text and written so that they can be
 * read back.
 */
import { expect, test } from 'vitest';
import { commitmentPlainText, commitmentToken, firstTokenId, readCommitment } from './commitmentText.ts';

// A name or an id needs at least one character, or the link stays as typed. A line break is
// allowed in an id but not in a name.
test.each([
  [
    'Call @[Designer](12) about :[WEB-Site](p7) ![tomorrow (Dec 26)](2026-12-26)',
    'Call Designer about WEB-Site tomorrow (Dec 26)',
  ],
  ['  two\n lines ', 'two lines'],
  [':[](p7) and @[Nobody]() and @[Ann](4)', ':[](p7) and @[Nobody]() and Ann'],
  ['#[Fix [urgent] thing](t1)', 'Fix [urgent] thing'],
  ['@[Ann](\n4) and @[Two\nlines](5)', 'Ann and @[Two lines](5)'],
  [null, ''],
])('%j reads as %j', (description, text) => {
  expect(commitmentPlainText(description)).toBe(text);
});

test('a link is written without brackets in its name, and the first of a kind counts', () => {
  const link = commitmentToken(':', 'Site [beta] (old)', 'p7');
  expect(link).toBe(':[Site beta old](p7)');
  const text = `Ask @[Ann](4) and @[Ben](5) about ${link}`;
  expect(['@', ':', ';'].map((trigger) => firstTokenId(text, trigger as '@'))).toEqual(['4', 'p7', null]);
  // Three links and the three texts before them; nothing follows the last link, and no empty piece
  // is added.
  expect(readCommitment(text)).toHaveLength(6);
});
