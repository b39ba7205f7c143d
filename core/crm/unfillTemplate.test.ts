/*
 * Checks that a lead's values give way to placeholders as whole words only, and that placeholders
 * already in the text stay as they are.
 */
import { expect, test } from 'vitest';
import type { TemplateLead } from '../lib/leads/fillTemplate.ts';
import { unfillTemplate } from './unfillTemplate.ts';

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

// "Nadia Ceramics" is longer and so goes before "Nadia"; "Nadiana" goes on with a letter and
// stays; "Bo" is under 3 characters. "{campaign August}" has a blank, so it is no placeholder.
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
