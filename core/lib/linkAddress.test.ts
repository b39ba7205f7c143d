/*
 * Checks what becomes of an address typed for a link or for a web page, and which addresses in a
 * text may be links.
 */
import { expect, test } from 'vitest';
import { isLinkable, typedAddress, typedWebAddress } from './linkAddress.ts';

test.each([
  ['https://a.test/b?c=d:e', 'https://a.test/b?c=d:e'],
  [' a.test/b?c=https://d.test ', 'https://a.test/b?c=https://d.test'],
  ['a.test:8080/b', 'https://a.test:8080/b'],
  ['sam@a.test', 'mailto:sam@a.test'],
  ['javascript:alert(1)', undefined],
  ['javascript:1/alert(1)', 'https://javascript:1/alert(1)'], // leads to a host of that name
  ['file:///C:/a.txt', undefined],
  ['two words', undefined],
  ['', undefined],
])('%s, typed for a link', (typed, address) => {
  expect(typedAddress(typed)).toBe(address);
});

test.each([
  ['HTTP://a.test', 'HTTP://a.test'],
  ['a.test/b', 'https://a.test/b'],
  ['sam@a.test', undefined],
  ['tel:555', undefined],
  ['ftp://a.test', undefined],
])('%s, typed for a page', (typed, address) => {
  expect(typedWebAddress(typed)).toBe(address);
});

// Nothing is put before the address here, so a colon ahead of the first slash, question mark or
// hash counts as a scheme. The one in "10:30" comes later and does no harm.
test.each([
  ['https://a.test', true],
  ['a.test/b?c=10:30', true],
  ['/tasks/1', true],
  ['javascript:1/alert(1)', false],
  ['java\nscript:alert(1)', false],
  ['data:text/html,a', false],
])('%s, in a text', (address, expected) => {
  expect(isLinkable(address)).toBe(expected);
});
