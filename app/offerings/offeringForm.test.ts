/*
 * Checks the rules of the offering form without drawing it: which price fields are sent for a
 * type, what is refused, and how an edit is laid over a newer state. The cases vary two sample
 * forms, and those for edits build the newest state from the opened one.
 */
import { expect, test } from 'vitest';
import {
  correctOffering,
  findOfferingErrors,
  type OfferingForm,
  toOfferingForm,
  toOfferingTerms,
} from './offeringForm.ts';

/**
 * Holds a rate although a retainer is priced by its amount, so the tests can tell whether the
 * unused field is left alone.
 */
const care: OfferingForm = {
  name: 'Care plan',
  short_code: 'CARE',
  description: '',
  type: 'retainer',
  rate: '130',
  amount: '1040',
  period: 'monthly',
};
const hourly: OfferingForm = { ...care, type: 'hourly', amount: '', period: '' };

test.each<[what: string, form: Partial<OfferingForm>, price: object]>([
  ['an hourly one', { type: 'hourly', rate: '$1,087.50' }, { rate: 1087.5, amount: null, period: null }],
  ['a retainer of no period', { period: '' }, { rate: null, amount: 1040, period: 'monthly' }],
  ['a fixed price', { type: 'fixed_price' }, { rate: null, amount: 1040, period: null }],
  ['work at cost', { type: 'at_cost' }, { rate: null, amount: null, period: null }],
  ['no price yet', { type: 'milestone', amount: '' }, { rate: null, amount: null, period: null }],
])('%s is sent with its own price alone', (_, form, price) => {
  // Compares just the three price fields; the sample's name and other texts are left out of the
  // expectation.
  expect(toOfferingTerms({ ...care, ...form })).toMatchObject(price);
});

test('names what is missing or would be misread', () => {
  // The rate `x` brings no error, since a retainer doesn't use it. A name of blanks counts as
  // missing.
  expect(findOfferingErrors({ ...care, name: ' ', amount: '90,10', rate: 'x' })).toEqual({
    name: 'Give it a name so people can find it.',
    amount: 'Enter an amount like 87.50.',
  });
  expect(findOfferingErrors({ ...hourly, rate: '-5' })).toHaveProperty('rate');
  // A rate may have a part of a cent, and in the next line a new form without any rate lacks just
  // its name: a price can be left open.
  expect(findOfferingErrors({ ...hourly, rate: '33.333' })).toBeUndefined();
  expect(findOfferingErrors(toOfferingForm())).toEqual({ name: 'Give it a name so people can find it.' });
});

test.each<
  [what: string, opened: OfferingForm, mine: Partial<OfferingForm>, theirs: Partial<OfferingForm>, expected: object]
>([
  ["a retainer's rate stays", care, { amount: '1200' }, {}, { changes: { amount: 1200 }, contested: [] }],
  [
    'another type brings its price along',
    hourly,
    { type: 'retainer', amount: '1200' },
    {},
    { changes: { type: 'retainer', rate: null, amount: 1200, period: 'monthly' }, contested: [] },
  ],
  [
    'others may change another field',
    care,
    { name: 'Care' },
    { amount: '1' },
    { changes: { name: 'Care' }, contested: [] },
  ],
  ['the same field', care, { amount: '1200' }, { amount: '1100' }, { contested: ['amount'] }],
  ['the same field to the same value', care, { amount: '1200' }, { amount: '1200' }, { contested: [] }],
  ['the type under a new price', care, { amount: '1200' }, { type: 'at_cost' }, { contested: ['type'] }],
  [
    'a new type over a price that changed meanwhile',
    { ...care, type: 'milestone' },
    { type: 'fixed_price' },
    { amount: '1100' },
    { changes: { type: 'fixed_price', rate: null, amount: 1100, period: null }, contested: [] },
  ],
])('an edit: %s', (_, opened, mine, theirs, expected) => {
  // Both sides start from `opened`, so an empty `theirs` means that nobody else has changed
  // anything. Cases that expect no `changes` leave them unchecked.
  expect(correctOffering(opened, { ...opened, ...mine }, { ...opened, ...theirs })).toMatchObject(expected);
});

test('what an earlier try has saved without an answer is nobody else’s', () => {
  const sent = { ...care, name: 'Care' };
  // The newest state is the earlier try itself, so its name "Care" differs from the opened "Care
  // plan" through our own doing. Putting "Care plan" back must therefore be sent, though the form
  // then equals the opened one.
  const correct = (name: string) => correctOffering(care, { ...care, name }, sent, [sent]);
  expect(correct('Care plus')).toEqual({ changes: { name: 'Care plus' }, contested: [] });
  expect(correct(care.name), 'put back').toEqual({ changes: { name: care.name }, contested: [] });
});
