/*
 * Checks that line ends and spellings of markup don't count as differences, while words and
 * formats do.
 */
import { expect, test } from 'vitest';
import { isSameText } from './isSameText.ts';

// Parsed, both texts with `<b` would lose their unfinished tag and seem alike.
test.each([
  ['Ask Sam\nand Kim', 'Ask Sam\r\nand Kim\r\n', true],
  ['<p>One<br>two &amp; "three"</p><p></p>', '<p>One<br />two &amp; &quot;three&quot;</p>\n', true],
  ['<p>One</p><p>Two</p>', '<p>One</p>\n<p>Two</p>', true],
  ['<p>One</p>', '<p><b>One</b></p>', false],
  ['a <b and more', 'a <b', false],
  ['Ask Sam and Kim', 'Ask Sam\nand Kim', false],
])('%j and %j say the same: %s', (one, other, isSame) => {
  expect(isSameText(one, other)).toBe(isSame);
});
