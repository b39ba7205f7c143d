import { expect, test } from 'vitest';
import { BLANK_LEAD, readSequenceDay, takeOver } from './newLeadForm.ts';

test('a pasted notification fills in what is empty, and tells where the lead is from unless somebody has said so', () => {
  const found = { name: 'Vera Lind', email: 'vera@gull.example' };
  expect(takeOver({ ...BLANK_LEAD, name: 'Vera', email: ' ' }, found)).toEqual({ email: found.email, source: 'form' });
  const form = { ...BLANK_LEAD, source: 'referral' } as const;
  expect(takeOver(form, found)).toEqual(found);

  const message = { notes: 'Could you do our shop?\nBudget: 5,000' };
  expect(takeOver(form, message)).toEqual(message);
  const notes = `Met at the fair.\n\n${message.notes}`;
  expect(takeOver({ ...form, notes: 'Met at the fair.\n' }, message)).toEqual({ notes });
  expect(takeOver({ ...form, notes }, message)).toEqual({});
});

test.each([
  ['1', 1],
  ['365', 365],
  ['', undefined],
  ['0', undefined],
  ['2.5', undefined],
  ['366', undefined],
])('the day "%s" of a sequence is %s', (typed, day) => expect(readSequenceDay(typed)).toBe(day));
