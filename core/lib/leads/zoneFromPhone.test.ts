/*
 * Checks that a listed area code gives its zone, with or without the 1, and that other lengths or
 * another calling code give none.
 */
import { expect, test } from 'vitest';
import { zoneFromPhone } from './zoneFromPhone.ts';

test.each([
  ['+1 (212) 555-0100', 'America/New_York'],
  ['773 555 0100', 'America/Chicago'],
  ['12125550100', 'America/New_York'],
  ['212555010', undefined],
  ['212555010000', undefined],
  ['+2125550100', undefined],
  ['+47 21 25 55 01', undefined],
])('%s is somewhere in %s', (phone, zone) => {
  expect(zoneFromPhone(phone)).toBe(zone);
});
