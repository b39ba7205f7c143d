/*
 * Checks which addresses may be opened, the stricter choice for those that a server sends, and the
 * address of the current view.
 */
import { expect, test } from 'vitest';
import { getWebUrl, safeLink, secureLink } from './links.ts';

test.each([
  ['https://a.test/x?y#z', 'https://a.test/x?y#z'],
  [' \u0001HTTP://a.test\n', 'HTTP://a.test'],
  ['mailto:ada@a.test', 'mailto:ada@a.test'],
  ['tel:+15551234567', 'tel:+15551234567'],
  ['javascript:alert(1)', undefined],
  ['\u0001java\nscript:alert(1)', undefined],
  ['data:text/html,<script>', undefined],
  ['file:///etc/passwd', undefined],
  ['//a.test', undefined],
  ['a.test', undefined],
  ['', undefined],
  [null, undefined],
])('%j opens %j', (address, link) => {
  expect(safeLink(address)).toBe(link);
});

// Plain http passes only for this machine. The host has to end in "localhost", so
// "localhost.accounts.test" is refused.
test.each([
  ['https://accounts.test/consent?id=1', true],
  ['http://localhost:4321/consent', true],
  ['http://agency.localhost/consent', true],
  ['http://127.0.0.1/consent', true],
  ['http://accounts.test/consent', false],
  ['http://localhost.accounts.test/consent', false],
  ['mailto:ada@a.test', false],
  [undefined, false],
])('a server may have %j opened: %s', (address, isOpened) => {
  expect(secureLink(address)).toBe(isOpened ? address : undefined);
});

test('the current view has an address for others', () => {
  // Changes the address without loading a page, which `getWebUrl` then reads from `location`.
  history.replaceState(null, '', '/projects?id=7#here');
  // The hash is dropped, and the suffix begins with "&" because the query already has its "?".
  // This holds while `settings.WEB_BASE` equals the origin of the test page.
  expect(getWebUrl('&tab=2')).toBe(`${location.origin}/projects?id=7&tab=2`);
});
