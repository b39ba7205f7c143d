/*
 * Checks how typed phone numbers become the digits for a WhatsApp link: calling codes, extensions,
 * zeros in front, other scripts and second numbers.
 */
import { expect, test } from 'vitest';
import { whatsappDigits } from './whatsappDigits.ts';

// A 1 is put only before ten digits without a plus that don't begin with 0 or 1. A country that is
// given decides alone, so 2075550134 stays as it is for Norway, although 207 is a listed area
// code.
test.each([
  ['2075550134', 'Canada', '12075550134'],
  ['2075550134', 'Norway', '2075550134'],
  ['(628) 555-0134', 'United States', '16285550134'],
  ['4165550134', 'U.S.A. ', '14165550134'],
  ['(212) 555-0134 x12', 'The Bahamas', '12125550134'],
  ['628.555.0134 (Ext. 12)', null, '16285550134'],
  ['47 21 25 55 01', null, '4721255501'],
  ['+4721255501', 'St. Lucia', '4721255501'],
  ['0212555013', 'Canada', '0212555013'],
  ['1212555013', 'Canada', '1212555013'],
  ['+47 21255501 0', null, '47212555010'],
  ['+4721255501', null, '4721255501'],
  ['0047 21 25 55 01', 'United States', '4721255501'],
  ['+44 (0)20 7946 0958', null, '442079460958'],
  ['٠٠٩٧١ ٥٠ ١٢٣ ٤٥٦٧', null, '971501234567'],
  ['＋８６ １３８００１３８０００、０１０', null, '8613800138000'],
])('on WhatsApp %s from %s is %s', (phone, country, digits) => {
  expect(whatsappDigits(phone, country)).toBe(digits);
});
