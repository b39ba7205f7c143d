import { expect, test } from 'vitest';
import { sampleClientPayment } from '#testing/samples/clientPayment.ts';
import { findRecorded } from './findRecorded.ts';

const payment = (id: number, amount: string, ...parts: readonly number[]) =>
  sampleClientPayment({ id, amount }, ...parts);
const CHECK = { payer_id: 'c1', type: 'check', check_no: '10482', amount: 4000, isPart: false } as const;
const PART = { ...CHECK, isPart: true };
const FREE = [payment(1, '4000.00')];
const SPREAD = [payment(1, '4000.00', 2500, 1500)];
const APART = [payment(1, '2500.00', 2500), payment(2, '1500.00', 1500)];

test.each([
  ['the same once more', SPREAD, CHECK, 4000],
  ['its number written otherwise', SPREAD, { ...CHECK, check_no: ' #10 482' }, 4000],
  ['another amount', SPREAD, { ...CHECK, amount: 500 }, undefined],
  ['another client', SPREAD, { ...CHECK, payer_id: 'c2' }, undefined],
  [
    'the same of a client who bills through this one',
    [sampleClientPayment({ client: { ...FREE[0]!.client!, id: 'c3', billable_client_id: 'c1' } })],
    { ...CHECK, amount: 1000 },
    1000,
  ],
  ['another number', SPREAD, { ...CHECK, check_no: '10483' }, undefined],
  [
    'a word in place of a number',
    [sampleClientPayment({ check_no: 'ACH' })],
    { ...CHECK, check_no: 'ACH', amount: 1000 },
    undefined,
  ],
  ['all of what was recorded with two invoices', APART, CHECK, 4000],
  ['all of what one invoice has a part of', APART.slice(0, 1), CHECK, 2500],
  ['less than was recorded with two invoices', APART, { ...CHECK, amount: 3000 }, undefined],
  ['the part that an invoice has already', SPREAD, { ...PART, amount: 1500 }, 4000],
  ['what an invoice could get of it', FREE, { ...PART, amount: 1050 }, 4000],
  ['the rest of a check, for the next invoice', APART.slice(0, 1), { ...PART, amount: 1500 }, undefined],
  ['what went back', FREE, { ...PART, amount: -50 }, undefined],
])('%s', (_, payments, money, amount) => {
  expect(findRecorded(payments, money)?.amount).toBe(amount);
});
