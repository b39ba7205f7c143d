import { expect, test } from 'vitest';
import type { ContractFormValues } from '#core/records/contractForm.ts';
import { sampleContract } from '#testing/samples/contract.ts';
import {
  changeForm,
  contractToFormValues,
  emptyContractForm,
  findErrors,
  isFormChanged,
  isRateChanged,
  toSentForm,
} from './contractForm.ts';

type Values = Partial<ContractFormValues>;
const form = (values: Values): ContractFormValues => ({ ...emptyContractForm, ...values });
const retainer: Values = { type: 'retainer', rate: '150', budgeted_hours: '10', amount: '1500.00' };

test('a stored contract is in its form as it is, 0 only where it is a choice', () => {
  const stored = { amount: 0, target_margin_pct: 0, rate: 87.5, rate_effective_date: '2027-01-01', period: null };
  expect(contractToFormValues(sampleContract(stored))).toMatchObject({
    amount: '',
    target_margin_pct: '0',
    rate: '87.5',
    rate_effective_date: '',
    period: 'monthly',
  });
});

test.each<[string, Values, Values, Values]>([
  ['hours of a retainer make its fee', { type: 'retainer', rate: '150' }, { budgeted_hours: '10' }, retainer],
  ['no hours, no fee', retainer, { budgeted_hours: '' }, { ...retainer, budgeted_hours: '', amount: '' }],
  ['an exact fee', { type: 'retainer', budgeted_hours: '1.5' }, { rate: '0.35' }, { amount: '0.53' }],
  ['hours of other work make none', { rate: '150' }, { budgeted_hours: '10' }, { amount: '' }],
  ['a markup in percent', { markup_amount: '2.50' }, { markup_percent: '10' }, { markup_amount: '' }],
  ['a flat markup', { markup_percent: '10' }, { markup_amount: '2' }, { markup_percent: '' }],
  ['no markup', { markup_percent: '10' }, { markup_amount: '' }, { markup_percent: '10' }],
  ['another type', { rate: '150', amount: 'x' }, { type: 'fixed_price' }, { rate: '150', amount: '' }],
  [
    'another kind of recipient',
    { commission_recipient_id: '7', commission_recipient_name: 'Theo' },
    { commission_recipient_type: 'client' },
    { commission_recipient_id: '', commission_recipient_name: '' },
  ],
])('%s', (_, before, changes, after) => {
  expect(changeForm(form(before), changes)).toMatchObject(after);
});

test('a retainer whose rate is put back costs what was agreed', () => {
  const stored = form({ ...retainer, amount: '1400' });
  const raised = changeForm(stored, { rate: '160' }, stored);
  expect(raised.amount).toBe('1600.00');
  expect(changeForm(raised, { rate: '150' }, stored)).toEqual(stored);
});

test('the server gets no number that it could misread', () => {
  const typed = form({ rate: '1,500', budgeted_hours: '90,5', commission_percent: '-1', amount: '.5' });
  expect(Object.keys(findErrors(typed))).toEqual(['rate', 'budgeted_hours', 'commission_percent']);
  expect(findErrors(form({ type: 'at_cost', amount: '1.250', markup_percent: '$5' }))).toEqual({
    amount: 'Enter an amount like 87.50.',
    markup_percent: 'Enter a number like 12.5.',
  });
  const readable = form({ rate: '$33.333', amount: '1,250.10' });
  expect(findErrors(readable)).toEqual({});
  expect(toSentForm(readable)).toMatchObject({ rate: '33.333', amount: '1250.10' });
});

test.each<[string, Values, readonly string[]]>([
  ['an untouched form', {}, ['rate']],
  ['work for nothing', { rate: '0' }, ['rate']],
  ['work at cost', { type: 'at_cost' }, []],
  ['a retainer without hours', { type: 'retainer', rate: '150' }, ['budgeted_hours']],
  ['a milestone', { type: 'milestone', rate: '150' }, ['amount']],
  ['a fixed price', { type: 'fixed_price', amount: '1,250.00' }, []],
  ['a commission for nobody', { rate: '1', commission_percent: '5' }, ['commission_recipient_type']],
  [
    'a commission for some client',
    { rate: '1', commission_percent: '5', commission_recipient_type: 'client' },
    ['commission_recipient_id'],
  ],
  [
    'a commission for an address',
    {
      rate: '1',
      commission_percent: '5',
      commission_recipient_type: 'external',
      commission_recipient_email: 'a@b.test',
    },
    [],
  ],
  ['a mail address as the signed contract', { rate: '1', attachment_url: 'sam@a.test' }, ['attachment_url']],
])('what a new contract lacks: %s', (_, typed, fields) => {
  expect(Object.keys(findErrors(form(typed)))).toEqual(fields);
});

test('a stored contract can be saved without a price, and with the address that it has', () => {
  const stored = form({ commission_percent: '5', attachment_url: 'ftp://a.test' });
  expect(findErrors({ ...stored, name: 'Care' }, stored)).toEqual({});
  expect(findErrors({ ...stored, attachment_url: 'ftp://b.test' }, stored)).toHaveProperty('attachment_url');
});

test('what is sent fits together, whatever was chosen first', () => {
  const typed = form({ type: 'retainer', rate: '150', budgeted_hours: '10', attachment_url: 'sign.example/7' });
  expect(toSentForm(typed)).toMatchObject({ amount: '1500.00', attachment_url: 'https://sign.example/7' });
  const atCost = form({ type: 'at_cost', period: 'fixed' });
  expect(toSentForm({ ...atCost, ...retainer }, atCost).period).toBe('monthly');
  const agreed = form({ ...retainer, amount: '1400' }); // a discount that nobody touched
  expect(toSentForm({ ...agreed, name: 'Care' }, agreed).amount).toBe('1400');
});

test.each<[ContractFormValues['type'], Values, boolean]>([
  ['hourly', { rate: '175' }, true],
  ['hourly', { type: 'retainer' }, true],
  ['hourly', { name: 'Care' }, false],
  ['hourly', { period: 'weekly' }, false],
  ['retainer', { period: 'weekly' }, true],
  ['hourly', { rate: '175', type: 'at_cost' }, false],
])('of a contract of the type %s, the change %j can wait for a day: %s', (type, changes, canWait) => {
  const stored = form({ rate: '150', type });
  expect(isRateChanged({ ...stored, ...changes }, stored)).toBe(canWait);
});

test('a form is changed by what is chosen, too', () => {
  expect([isFormChanged(emptyContractForm), isFormChanged(form({ is_default: false }))]).toEqual([false, true]);
});
