import { expect, test } from 'vitest';
import { sampleLead } from '#testing/samples/lead.ts';
import { fillTemplate } from './fillTemplate.ts';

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
  expect(fillTemplate('Hi {name} of {their_company}', nobody)).toBe('Hi there of {their_company}');
  expect(fillTemplate('Hi {name}, {sender}', { ...nadia, name: '{sender} $&' }, 'Mara')).toBe('Hi {sender} $&, Mara');
});
