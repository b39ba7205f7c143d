/*
 * Runs the small tools around a lead through tables of cases: templates, clock times, sequence
 * badges, zones, contact links, calling hours and pasted notifications. What a tool returns is
 * compared with a written value. Tools that read the present time rely on the two hooks, which
 * apply to every test of the file, also to those above them. Such a test sets the moment first and
 * calls the tool afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { TemplateLead } from '../lib/leads/fillTemplate.ts';
import { fillTemplate } from '../lib/leads/fillTemplate.ts';
import { zoneFromPhone } from '../lib/leads/zoneFromPhone.ts';
import { channelLink, whatsappDigits } from './channelLink.ts';
import { formatAtClock, formatClock } from './formatClock.ts';
import { callWindow, leadLocalTime, notYetTheirTimeOfDay } from './leadTime.ts';
import { parsePastedLead } from './parsePastedLead.ts';
import { sequenceDayBadge } from './sequenceDayBadge.ts';
import { unfillTemplate } from './unfillTemplate.ts';

/**
 * Nothing is known here but the company that writes. Cases spread it and set the one field they
 * are about, so no other value can turn up in the text.
 */
const nobody: TemplateLead = {
  name: null,
  company_name: null,
  my_company: 'Northlight',
  ad_creative: null,
  source_detail: null,
};
const nadia: TemplateLead = {
  ...nobody,
  name: 'Nadia',
  company_name: 'Nadia Ceramics',
  ad_creative: 'Kiln video',
  source_detail: 'August',
};

test('a message gets the values of its lead, and keeps placeholders that have none', () => {
  // `{x}` has no value and must come out as written; `{company}` and `{their_company}` both stand
  // for the lead's company.
  const text =
    'Hi {name}, {sender} of {my_company}: {headline} {creative} {campaign} for {their_company}/{company} {x}';
  expect(fillTemplate(text, nadia, 'Mara', { headline: 'Sell more', image_url: null })).toBe(
    'Hi Nadia, Mara of Northlight: Sell more Kiln video August for Nadia Ceramics/Nadia Ceramics {x}',
  );
  // A missing name becomes `there`, but a missing company leaves its placeholder standing.
  expect(fillTemplate('Hi {name} of {their_company}', nobody)).toBe('Hi there of {their_company}');
  // A name may look like a placeholder, or hold `$&`, which a JavaScript replacement string reads
  // as the whole match. Both must arrive as they are: filling the finished text once more would
  // turn `{sender}` into Mara.
  expect(fillTemplate('Hi {name}, {sender}', { ...nadia, name: '{sender} $&' }, 'Mara')).toBe('Hi {sender} $&, Mara');
});

// The way back, from text to template. `Nadiana` stays because the name is only part of a word,
// and `Bo` stays even where it stands alone. A placeholder already written is kept although the
// name is `name`. A Chinese name is found without blanks around it, and signs such as `+` and `(`
// count as plain text.
test.each([
  [nadia, "Hi Nadia, how is Nadia Ceramics? Nadia's August", "Hi {name}, how is {their_company}? {name}'s {campaign}"],
  [nadia, 'Nadiana and {name} {campaign August}', 'Nadiana and {name} {campaign {campaign}}'],
  [{ ...nobody, name: 'Bo' }, 'Hi Bo, about the box', 'Hi Bo, about the box'],
  [{ ...nobody, name: 'name' }, 'Hi {name}, my name', 'Hi {name}, my {name}'],
  [{ ...nobody, name: '李小龙' }, '你好李小龙先生', '你好{name}先生'],
  [{ ...nobody, name: 'C++ (UK)' }, 'Hi C++ (UK)!', 'Hi {name}!'],
  [{ ...nobody, name: 'Anne-Marie' }, 'Hi Anne-Marie!', 'Hi {name}!'],
])('%j: "%s" becomes "%s" for every lead', (lead, written, template) => {
  expect(unfillTemplate(written, lead)).toBe(template);
});

test.each([
  ['09:00', '9am'],
  ['12:30:00', '12:30pm'],
  ['00:05', '12:05am'],
  ['24:00', ''],
  ['9', ''],
  [null, ''],
])('%s is said as "%s"', (time, said) => {
  expect(formatClock(time)).toBe(said);
  // For empty text `said &&` yields empty text as well, so no lone ` at ` is expected.
  expect(formatAtClock(time)).toBe(said && ` at ${said}`);
});

test('a day of a sequence has its colour, and none after the last one', () => {
  // The second argument is the length of the sequence: day 4 of 3 is one day past its end. With a
  // length of 0, below, day 5 is still called by its number.
  expect(sequenceDayBadge(4, 3)).toEqual({ label: '+1 Day', color: undefined });
  expect(sequenceDayBadge(5, 3)).toEqual({ label: '+2 Days', color: undefined });
  expect(sequenceDayBadge(5, 0).label).toBe('Day 5');
  expect(sequenceDayBadge(9).color).toBe(sequenceDayBadge(1).color);
  expect(sequenceDayBadge(undefined, 3)).toEqual({ label: undefined, color: sequenceDayBadge(1).color });
});

// Ten digits count, or eleven that begin with 1; nine or twelve do not. After a plus the country
// comes first, so `+2125550100` is not read as area code 212.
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

const reached = { phone: '(207) 555-0134', email: 'bo+new@demo.test' };
// A phone number is cut at `?` or a comma, so nothing behind it gets into the link, whereas one
// that begins with `*72` gives no link at all.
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

// Canada puts a 1 before ten digits; the number from Norway stays as typed. After a plus the
// country is in the number already, so `null` will do.
test.each([
  ['2075550134', 'Canada', '12075550134'],
  ['2075550134', 'Norway', '2075550134'],
  ['+47 21255501 0', null, '47212555010'],
  ['+4721255501', null, '4721255501'],
])('on WhatsApp %s from %s is %s', (phone, country, digits) => {
  expect(whatsappDigits(phone, country)).toBe(digits);
});

// Just the date and `performance` are faked; timeouts go on as usual.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date', 'performance'] }));
afterEach(() => void vi.useRealTimers());

// The times lie on both sides of a bound: 11:29 is minute 689, below 690, and 11:30 is minute 690,
// which belongs to the next window.
test.each([
  ['06:59', 'bad', 'too early to call'],
  ['11:29', 'good', 'good time to call'],
  ['11:30', 'early', 'around lunch'],
  ['17:59', 'early', 'late in their day'],
  ['18:00', 'bad', 'their evening'],
])('at %s a call is %s: %s', (time, tone, label) => {
  vi.setSystemTime(`2026-11-12T${time}:00Z`);
  expect(callWindow({ timezone: 'UTC', phone: null })).toEqual({ zone: 'UTC', isGuessed: false, tone, label });
});

test('the time of a lead is that of their own zone, else of their area code', () => {
  vi.setSystemTime('2026-11-12T21:59:00Z');
  const guessed = { timezone: null, phone: '(212) 555-0100' };
  expect(leadLocalTime(guessed)).toEqual({ zone: 'America/New_York', isGuessed: true, time: '4:59 PM' });
  // A zone name that does not exist is not made up for by the area code, though 212 is a known
  // one.
  for (const lead of [
    { timezone: 'Nowhere/Here', phone: '2125550100' },
    { timezone: null, phone: '+47 21255501' },
  ]) {
    expect([leadLocalTime(lead), callWindow(lead)]).toEqual([undefined, undefined]);
    // Without a zone a step is not held back.
    expect(notYetTheirTimeOfDay({ time_of_day: 'evening' }, lead)).toBe(false);
  }
  expect(notYetTheirTimeOfDay({ time_of_day: 'evening' }, guessed)).toBe(true);
  // One minute later it is 17:00 in New York, where the afternoon ends.
  vi.setSystemTime('2026-11-12T22:00:00Z');
  expect(notYetTheirTimeOfDay({ time_of_day: 'evening' }, guessed)).toBe(false);
  expect(notYetTheirTimeOfDay({ time_of_day: 'morning' }, guessed)).toBe(false);
});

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
  ['bo@demo.test', { email: 'bo@demo.test' }],
  [' \n ', {}],
])('"%s" is read', (text, lead) => {
  expect(parsePastedLead(text)).toEqual(lead);
});

test.each(['a', '1', '1-', 'a.', 'a@a.', ' \n'])('100,000 letters of "%s" are read at once', (part) => {
  // The hook has faked `performance`, which would stand still: the time taken would be 0 and the
  // limit could not be missed.
  vi.useRealTimers();
  const start = performance.now();
  parsePastedLead(part.repeat(100_000 / part.length));
  expect(performance.now() - start).toBeLessThan(1000);
});
