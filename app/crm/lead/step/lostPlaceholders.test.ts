/*
 * Fills a script for a lead, turns the message back into a script, and checks which placeholders
 * did not survive the round trip.
 */
import { expect, test } from 'vitest';
import { unfillTemplate } from '#core/crm/unfillTemplate.ts';
import { fillTemplate } from '#core/lib/leads/fillTemplate.ts';
import { lostPlaceholders } from './lostPlaceholders.ts';

const lead = {
  company_name: 'Larkspur Nursery',
  my_company: 'Northlight Studio',
  ad_creative: null,
  source_detail: null,
};

test.each([
  ['a name that can be found again', 'Hi {name}, {sender} here.', 'Nadia', [], []],
  ['a name too short to be found', 'Hi {name}, {sender} here.', 'Bo', [], ['{name}']],
  ['nobody, who is greeted with "there"', 'Hi {name}!', null, [], ['{name}']],
  [
    'a first name in place of the whole one',
    'Hi {name}! Bye {name}.',
    'Nadia Karim',
    ['Bye Nadia Karim', 'Bye Nadia'],
    ['{name}'],
  ],
  ['a company under its other name', 'For {company}, by {my_company}', 'Nadia', [], []],
] as const)('placeholders are lost to %s', (_, script, name, [typedOver = '', typed = ''], lost) => {
  // `replace` changes the first match only. In the row with {name} twice, a first name typed over
  // the second whole one leaves a single {name} to be found again, so the other is reported as
  // lost.
  const message = fillTemplate(script, { ...lead, name }, 'Mara Lindqvist').replace(typedOver, typed);
  expect(lostPlaceholders(script, unfillTemplate(message, { ...lead, name }, 'Mara Lindqvist'))).toEqual(lost);
});
