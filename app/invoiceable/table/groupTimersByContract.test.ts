/*
 * Pins down which timers count as a contract's and what its group then adds up to. The samples go
 * through groupTimersByContract, and some of the groups on to isFullyInvoiced. Contracts come in
 * by two ways, from the timers and from the separate list, and the cases cover either one alone
 * and both together.
 */
import { expect, test } from 'vitest';
import type { Timer } from '#core/records/timer.ts';
import type { InvoiceableContract } from '#core/services/timerLists.ts';
import { invoiceNumber } from '#testing/samples/invoice.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { groupTimersByContract } from './groupTimersByContract.ts';
import { isFullyInvoiced } from './invoiceableRow.ts';

/**
 * A milestone of 500 that no invoice has billed, unless a case says otherwise.
 */
const contract = (id: number, others: Partial<InvoiceableContract> = {}): InvoiceableContract => ({
  id,
  type: 'milestone',
  name: `Contract ${id}`,
  amount: 500,
  rate: null,
  client_name: 'Kestrel',
  project_name: null,
  project_id: null,
  client_id: 'c1',
  invoiced_invoice_id: null,
  ...others,
});
/**
 * Names a type, a name and an amount but no contract id, so that each case can say by which field
 * the timer is tied to its contract.
 */
const retainer = { contract_type: 'retainer', contract_name: 'Care plan', contract_amount: 1040 } as const;

// The last value tells whether the timer lands in a group. It takes both an id and a type other
// than hourly.
test.each<[string, Partial<Timer>, boolean]>([
  ['by its effective contract', { ...retainer, effective_contract_id: 3 }, true],
  ['by its own', { ...retainer, contract_id: 3 }, true],
  ["by its task's", { ...retainer, project_contract_id: 3 }, true],
  ['an hourly contract', { contract_type: 'hourly', contract_id: 3 }, false],
  ['a contract of no type', { contract_id: 3 }, false],
  ['a type without a contract', retainer, false],
])('%s', (_, fields, isGrouped) => {
  const { groups, hourly } = groupTimersByContract([sampleTimer(fields)], []);
  expect([groups.length, hourly.length]).toEqual(isGrouped ? [1, 0] : [0, 1]);
});

test('a contract is named by its first timer, sums up all, and is there without time as well', () => {
  const time = (id: number, others: Partial<Timer>) =>
    sampleTimer({ id, ...retainer, effective_contract_id: 3, invoice_time_rounded: 1.5, ...others });
  // The contracts are passed with 9 before 3, yet the groups come out by ascending id.
  const { groups } = groupTimersByContract(
    [
      time(1, { user_rate: 0, user: { default_user_rate: 80 } }),
      time(2, { contract_name: 'Renamed', contract_amount: 9, user: { default_user_rate: 80 } }),
      time(3, { invoice_time_rounded: null, user_rate: 50 }),
    ],
    [contract(9, { invoiced_invoice_id: invoiceNumber('1001') }), contract(3, { name: 'Other' })],
  );
  // Hours are 1.5 + 1.5 + 0 = 3. The first timer costs nothing, as its own rate of 0 wins over the
  // default of 80; the second costs 1.5 × 80 = 120; the third has no rounded time.
  expect(groups).toMatchObject([
    { id: 3, name: 'Care plan', type: 'retainer', amount: 1040, hours: 3, cost: 120, invoiced_invoice_id: null },
    { id: 9, name: 'Contract 9', amount: 500, hours: 0, cost: 0, timers: [], invoiced_invoice_id: '1001' },
  ]);
  // Contract 9 has no timers, and a check of every timer holds for an empty list, so its invoice
  // alone decides.
  expect(groups.map(isFullyInvoiced)).toEqual([false, true]);
});

test('a contract without a price of its own is worth what its billable time costs the client', () => {
  const atCost = { contract_type: 'at_cost', contract_id: 6, client_rate: 45, invoice_time_rounded: 2 } as const;
  // Both timers join the group, but only the billable one adds to its worth: 2 × 45 = 90.
  const timers = [sampleTimer({ id: 1, ...atCost }), sampleTimer({ id: 2, ...atCost, is_billable: false })];
  expect(groupTimersByContract(timers, []).groups).toMatchObject([{ amount: 0, worth: 90 }]);
});
