/*
 * Checks that percent codes are decoded, while a lone "%" and bytes that aren't UTF-8 stay as
 * written.
 */
import { expect, test } from 'vitest';
import { percentDecode } from './percentDecode.ts';

test.each([
  ['/files/caf%C3%A9%20menu.png', '/files/café menu.png'],
  ['<p>100% done</p><img src="/a%20b.png">', '<p>100% done</p><img src="/a b.png">'],
  ['/files/%ff.png', '/files/%ff.png'],
])('%s is read as %s', (text, plain) => {
  expect(percentDecode(text)).toBe(plain);
});
