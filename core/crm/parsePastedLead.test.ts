/*
 * Checks how a pasted notification is split into the fields of a lead, with the lines that fit
 * none kept as notes, and that a long paste is read quickly.
 */
import { expect, test } from 'vitest';
import { parsePastedLead } from './parsePastedLead.ts';

// `12.11.26` has six digits, one too few for a phone number, so the search goes on to `555-0134`.
test.each([
  [
    'Full-Name: Bo Lee\r\nEmail: bo@demo.test\nEmail: other@demo.test\nPhone:\nAsked\ton Monday',
    {
      name: 'Bo Lee',
      email: 'bo@demo.test',
      notes: 'Email: other@demo.test\nAsked\ton Monday',
    },
  ],
  [
    'New enquiry\nhttps://lee.test/shop\n(207) 555-0134',
    {
      name: 'New enquiry',
      website: 'https://lee.test/shop',
      phone: '(207) 555-0134',
    },
  ],
  [
    'www.lee-sons.co.uk\nBo Lee\nOn 2026-11-12 at noon, 12.11.2026',
    {
      website: 'lee-sons.co.uk',
      name: 'Bo Lee',
      notes: 'www.lee-sons.co.uk\nOn 2026-11-12 at noon, 12.11.2026',
    },
  ],
  [
    'Ad name\tKiln video\nCampaign: August\nCompany: Lee & Sons\n__proto__: x1',
    {
      ad_creative: 'Kiln video',
      source_detail: 'August',
      company_name: 'Lee & Sons',
      notes: '__proto__: x1',
    },
  ],
  ['Open since 12.11.26, 555-0134', { phone: '555-0134', notes: 'Open since 12.11.26, 555-0134' }],
  ['bo@demo.test', { email: 'bo@demo.test' }],
  [' \n ', {}],
])('"%s" is read', (text, lead) => {
  expect(parsePastedLead(text)).toEqual(lead);
});

test('the message for somebody whose name is typed already stays whole', () => {
  // Without `true` the first line would become the name: it is short, has several words and holds
  // no digit or `@`.
  const text = 'We need a shop.\nBy May';
  expect(parsePastedLead(text, true)).toEqual({ notes: text });
});

test('a paste of 100,000 letters without a blank is read at once', () => {
  // No clock is faked in this file, so this measures real time.
  const start = performance.now();
  parsePastedLead('a'.repeat(100_000));
  expect(performance.now() - start).toBeLessThan(3000); // it could take 20 seconds
});
