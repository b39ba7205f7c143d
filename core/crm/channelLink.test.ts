/*
 * Checks the links that open a call, a text message, a mail or WhatsApp for a lead. The links are
 * built while the table is set up, so the test itself merely compares two strings, and a case
 * bears its link as its name.
 */
import { expect, test } from 'vitest';
import { channelLink } from './channelLink.ts';

/**
 * The plus in the address shows the encoding: `bo+new` becomes `bo%2Bnew`, while the `@` stays.
 * Cases spread this object and replace one field.
 */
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
