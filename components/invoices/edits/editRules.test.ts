/*
 * Pins down the arithmetic behind invoice edits: when a total needs saving, how a fee and its
 * total follow from each other, how typed hours are stored, and what profit remains. The functions
 * get plain objects, so no server or screen is involved.
 */
import { expect, test } from 'vitest';
import { sumInvoice } from '#core/lib/invoices/invoiceTotal.ts';
import { feeChanges, totalOfAmount } from './feeChanges.ts';
import { invoiceProfit } from './invoiceProfit.ts';
import { findHoursError, hoursChange } from './lines/hours.ts';
import { unsavedTotal } from './unsavedTotal.ts';

const NO_FEE = { service_fee_percent: null, service_fee_flat: null };

// The line comes to 5 × 100 = 500 against a stored 400, and `undefined` means that there is
// nothing to save. A sent invoice follows its lines only after an edit here, while a lock or a
// total of its own holds even then. In the last case the total agrees, but the missing fee of 25
// still calls for a save.
test.each([
  ['an open invoice whose lines come to more', {}, false, { total: 500, service_fee_amount: null }],
  ['a sent one that was only looked at', { status: 'sent' }, false, undefined],
  ['a sent one whose lines were changed here', { status: 'sent' }, true, { total: 500, service_fee_amount: null }],
  ['a locked one', { is_locked: true }, true, undefined],
  ['one with a total of its own', { total_locked: true }, true, undefined],
  ['one that says so already', { total: 500 }, true, undefined],
  ['one whose fee is behind', { total: 500, service_fee_flat: 25 }, true, { total: 500, service_fee_amount: 25 }],
] as const)('the total of %s', (_, changed, isEdited, expected) => {
  const stored = {
    status: 'open',
    total: 400,
    total_locked: false,
    is_locked: false,
    service_fee_amount: null,
  } as const;
  // `changed` comes last, so that each case can override the stored fields.
  const invoice = { ...stored, ...NO_FEE, payments: [], ...changed };
  const line = { project_id: 'a', is_billable: true, contract_id: null, contract_amount: null };
  const sums = sumInvoice(invoice, [{ ...line, client_rate: 100, time: 5 }], isEdited);
  expect(unsavedTotal(invoice, sums)).toEqual(expected);
});

// The percentage is taken of the amount with the fee in it, not of the $1,000: (1000 + 0.30) /
// 0.97 = 1031.24, which makes the fee 31.24. At 99% the amount is 1000 / 0.01 = 100,000. No fee is
// stored as null, not as 0.
test.each([
  [3, 0.3, 31.24],
  [0, 25, 25],
  [0, 0, null],
  [99, 0, 99_000],
])('a fee of %d%% and $%d on $1,000 is %j', (percent, flat, service_fee_amount) => {
  const fee = { service_fee_percent: percent || null, service_fee_flat: flat || null };
  expect(feeChanges(1000, { service_fee_percent: percent, service_fee_flat: flat })).toEqual({
    ...fee,
    service_fee_amount,
    total: 1000,
  });
  // Who types what the client has to pay gets just that.
  const amount = 1000 + (service_fee_amount ?? 0);
  // The way back: 1031.24 × 0.97 − 0.30 rounds to 1000.00, and the fee is the rest.
  expect(totalOfAmount(amount, fee)).toEqual({ total: 1000, service_fee_amount });
});

test('hours are typed as exactly as people like, and count to the hundredth, on a timer as on a task', () => {
  expect(['1.5', '2', '1.257', '1,5', '-1', 'soon'].map((typed) => findHoursError(typed) === undefined)).toEqual([
    true,
    true,
    true,
    false,
    false,
    false,
  ]);
  // The server gets whole seconds of the unrounded hours, 1.257 × 3600 = 4525.2, so 4525; the
  // screen shows 1.26. `task_invoice` decides which field shows the hours.
  expect(hoursChange({}, 1.257)).toEqual({
    shown: { time: 1.26, invoice_time_rounded: 1.26 },
    sent: { invoice_duration: 4525 },
  });
  expect(hoursChange({ task_invoice: 1 }, 2.5)).toEqual({
    shown: { task_invoice: 2.5 },
    sent: { invoice_duration: 9000 },
  });
});

// A known `user_payable` wins over the lines: 200 − 50 = 150. Without it, two hours at the default
// rate of 40, as a `user_rate` of 0 counts as none, and two at 10 make 100.
test('profit is what the total leaves of the recharged costs and the pay, by its known sum or by the lines', () => {
  const line = { duration: 7200, user_rate: 0, user: { default_user_rate: 40 } };
  expect(invoiceProfit(200, { user_payable: 50 }, [line])).toEqual({ profit: 150, margin: 75 });
  expect(invoiceProfit(200, { user_payable: null }, [line, { ...line, user_rate: 10 }])).toEqual({
    profit: 100,
    margin: 50,
  });
  // A total of 0 gives a margin of 0, since there is nothing to divide by.
  expect(invoiceProfit(0, { user_payable: 50, expense_cost: 30 }, [])).toEqual({ profit: -80, margin: 0 });
});
