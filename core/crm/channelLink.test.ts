import { expect, test } from 'vitest';
import { whatsappDigits } from '../lib/leads/whatsappDigits.ts';
import { channelLink } from './channelLink.ts';

const reached = { phone: '(207) 555-0134', email: 'bo+new@demo.test' };
test.each([
  [channelLink('call', reached), 'tel:(207) 555-0134'],
  [channelLink('sms', reached), 'sms:(207) 555-0134?&body='],
  [channelLink('sms', reached, { message: 'A & b' }), 'sms:(207) 555-0134?&body=A%20%26%20b'],
  [channelLink('email', reached), 'mailto:bo%2Bnew@demo.test'],
  [channelLink('email', reached, { message: 'a?', subject: 'b' }), 'mailto:bo%2Bnew@demo.test?subject=b&body=a%3F'],
  [channelLink('email', { ...reached, email: 'a@b.test?bcc=c@d.test' }), 'mailto:a@b.test%3Fbcc%3Dc@d.test'],
  [channelLink('email', { ...reached, email: 'a@b.test, c@d.test' }), 'mailto:a@b.test'],
  [channelLink('call', { ...reached, phone: '2075550134?body=x' }), 'tel:2075550134'],
  [channelLink('sms', { ...reached, phone: '2075550134,+1900555' }), 'sms:2075550134?&body='],
  [channelLink('call', { ...reached, phone: '*72 2075550134%23' }), ''],
  [channelLink('whatsapp', reached, { message: 'Hi' }), 'https://wa.me/12075550134?text=Hi'],
  [channelLink('whatsapp', { ...reached, phone: '555-0134' }), ''],
  [channelLink('call', { phone: null, email: null }), ''],
])('%s', (link, expected) => {
  expect(link).toBe(expected);
});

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
