/*
 * Checks how placeholders are filled from a lead, a sender and a creative, and which ones are
 * reported as still open.
 */
import { expect, test } from 'vitest';
import { sampleLead } from '#testing/samples/lead.ts';
import { fillTemplate, openPlaceholders } from './fillTemplate.ts';

const nobody = sampleLead({ name: null, company_name: null });
const nadia = sampleLead({
  name: 'Nadia',
  company_name: 'Nadia Ceramics',
  ad_creative: 'Kiln video',
  source_detail: 'August',
});

test('a message gets the values of its lead, and keeps placeholders that have none', () => {
  const text =
    'Hi {name}, {sender} of {my_company}: {headline} {creative} {campaign} for {their_company}/{company} {x}';
  expect(fillTemplate(text, nadia, 'Mara', { headline: 'Sell more', image_url: null })).toBe(
    'Hi Nadia, Mara of Northlight: Sell more Kiln video August for Nadia Ceramics/Nadia Ceramics {x}',
  );
  // A blank company counts as none, while a missing name becomes "there". The repeated `{x}` is
  // reported once.
  const filled = fillTemplate('Hi {name} of {their_company}, {x}, {x}', { ...nobody, company_name: ' ' });
  expect(filled).toBe('Hi there of {their_company}, {x}, {x}');
  expect(openPlaceholders(filled)).toEqual(['{their_company}', '{x}']);
  // The space keeps `{first name}` from being filled; of `{{name}}` only the inner pair is.
  expect(openPlaceholders(fillTemplate('{first name} {{name}} {}', nadia))).toEqual(['{first name}', '{Nadia}']);
  // Values go in as they are: neither `$&` nor a placeholder within a name is expanded.
  expect(fillTemplate('Hi {name}, {sender}', { ...nadia, name: '{sender} $&' }, 'Mara')).toBe('Hi {sender} $&, Mara');
});
