/*
 * Checks the pure functions that decide what the page lists: which choice follows from a filter, a
 * tab or a payment, what is asked of the server for it and how it is named. The counter `load`
 * shows whether a step asks for a new list.
 */
import { expect, test } from 'vitest';
import type { PayablePeriod } from '#core/services/timerLists.ts';
import { applyFilter, nameChoice, queryOf, showPayment, showPeriod } from './payableChoice.ts';

const NOVEMBER: PayablePeriod = { is_invoiced: true, start: '2026-11-01', end: '2026-11-30' };
const DECEMBER: PayablePeriod = { is_invoiced: true, start: '2026-12-01', end: '2026-12-31' };
const PAYMENT = { id: 5, amount: 577.5, company_user_id: 7 };
const PEOPLE = [
  { id: 7, name: 'Theo' },
  { id: 9, name: 'Ines' },
];

test('the timers of a payment stay when their tab comes into view, and go with the next filter', () => {
  const payments = applyFilter(undefined, NOVEMBER, 'payments');
  const shown = showPayment(payments, PAYMENT);
  const inTimers = applyFilter(shown, DECEMBER, 'timers');
  // The loads are 1 for the filter, 2 for the payment and still 2 after the change of tab, so the
  // payment's timers aren't asked for twice.
  expect([queryOf(inTimers), inTimers.load]).toEqual([{ payment_id: 5 }, shown.load]);
  expect(queryOf(showPeriod(inTimers))).toBe(DECEMBER);
  // The choice is already in the timers tab here, so a filter now replaces the payment.
  expect(queryOf(applyFilter(inTimers, DECEMBER, 'timers'))).toBe(DECEMBER);
  expect(queryOf(applyFilter(inTimers, NOVEMBER, 'payments'))).toBe(NOVEMBER);
});

test('each tab is loaded anew, the same filter in the same tab is not', () => {
  const timers = applyFilter(undefined, NOVEMBER, 'timers');
  // The copy is equal but another object, which shows that filters are compared by their values.
  expect(applyFilter(timers, { ...NOVEMBER }, 'timers')).toBe(timers);
  expect(applyFilter(timers, NOVEMBER, 'payments').load).toBe(timers.load + 1);
});

// The user '0' stands for everybody, and ids match whether they are text as in the filter or
// numbers as in the people.
test.each([
  [{ filter: NOVEMBER }, 'all users, 2026-11-01 to 2026-11-30'],
  [{ filter: { ...NOVEMBER, user: ['0'] } }, 'all users, 2026-11-01 to 2026-11-30'],
  [
    { filter: { is_invoiced: true, anytime: true, user: ['7', '9'], show_paid: true } },
    'Theo and Ines, any time, with paid ones',
  ],
  [{ filter: { ...DECEMBER, user: ['7'], not_user: true } }, 'all users but Theo, 2026-12-01 to 2026-12-31'],
  [{ filter: NOVEMBER, payment: PAYMENT }, 'the payment of $577.5 to Theo'],
] as const)('%o is named "%s"', (choice, name) => {
  expect(nameChoice(choice, PEOPLE, (amount) => `$${amount}`)).toBe(name);
});
