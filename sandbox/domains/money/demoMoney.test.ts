/*
 * Checks that the demo's records agree with each other, and that the cases which other code counts
 * on are there. The first block makes a demo anew for several moments and time zones, since its
 * dates are relative and could slip over the edge of a day, week or month. The tests after it
 * share one demo of a fixed noon, so that they can name exact dates and ids. Nothing here changes
 * a demo.
 */
import { describe, expect, it } from 'vitest';
import { subtotal } from '#core/lib/invoices/invoiceTotal.ts';
import { testClock } from '../../clock.ts';
import { createDemo } from '../../createDemo.ts';
import { clientId, projectId, who } from '../../demoIds.ts';
import type { Records } from '../../records.ts';
import { dayIn } from '../../zones.ts';
import { contractRecord } from '../contracts/contracts.ts';
import { activeContracts } from '../contracts/contractScope.ts';
import { invoiceLines } from '../invoices/invoiceLines.ts';
import { timerTerms } from '../time/timerTerms.ts';

/**
 * Rounds to cents, because sums of fractions such as 0.1 + 0.2 miss the exact amount that toBe
 * asks for.
 */
const sum = (amounts: readonly number[]) => Math.round(amounts.reduce((a, b) => a + b, 0) * 100) / 100;

// The times are UTC, the zone is the company's. 01:30 on November 2 is still 20:30 on the 1st in
// New York, a day of 25 hours; 23:30 on August 4 is 08:30 on the 5th in Tokyo.
describe.each([
  ['2026-08-05 12:00:00', 'UTC', 'a Wednesday'],
  ['2027-02-01 00:20:00', 'UTC', 'the first of a month that is a Monday too'],
  ['2026-05-31 21:00:00', 'UTC', 'the last of a long month'],
  ['2026-11-02 01:30:00', 'America/New_York', 'the evening before, which had an hour more'],
  ['2026-08-04 23:30:00', 'Asia/Tokyo', 'the morning after'],
])('at %s in %s, %s', (time, zone) => {
  const clock = testClock(`${time}Z`);
  const demo = createDemo(clock.now(), zone);
  const today = dayIn(zone, time);

  it("counts today's work on the day that its people have", () => {
    const ofToday = demo.timers.filter(({ report_at }) => dayIn(zone, report_at) === today).map(({ id }) => id);
    // Other timers may fall on today as well; these four have to.
    expect(ofToday).toEqual(expect.arrayContaining([1, 2, 7, 9]));
  });

  it('bills on each invoice what its lines come to, and calls those paid that are', () => {
    for (const { invoice_id, total, total_locked, status, service_fee_amount } of demo.invoices) {
      const lines = subtotal(invoiceLines(invoice_id, demo));
      const paid = sum(demo.invoicePayments.filter((row) => row.invoice_id === invoice_id).map((row) => row.amount));
      // Works both ways: a locked total must differ from its lines and any other must equal them,
      // and an invoice is fully paid exactly when its status says so. The id stands in both arrays
      // to show which invoice failed.
      expect([invoice_id, total === lines, total === paid]).toEqual([invoice_id, !total_locked, status === 'paid']);
      // The fee is reckoned on a sum that includes it: lines of 100 give 100.3 / 0.97 - 100 =
      // 3.40, and 103.40 less 3% and 0.30 is 100 again.
      if (service_fee_amount) expect(service_fee_amount).toBeCloseTo((lines + 0.3) / 0.97 - lines, 2);
    }
  });

  it('spreads what clients paid: whole, in part, too much, not at all', () => {
    // What remains of each payment once its shares are subtracted. Below zero, more was spread
    // than came in.
    const left = demo.clientPayments.map(({ id, amount }) =>
      sum([amount, ...demo.invoicePayments.filter((row) => row.client_payment_id === id).map((row) => -row.amount)]),
    );
    expect(left).toEqual([0, 200, -60, 250]);
  });

  it('pays workers for the reviewed time that each payment covers', () => {
    for (const { id, amount, left_amount, company_user_id } of demo.workerPayments) {
      const timers = demo.timers.filter((row) => row.payment_id === id);
      // An empty list would pass this check, but its sum of 0 then fails against the amount below.
      expect(timers.every((row) => row.is_paid && row.reviewed_at && row.company_user_id === company_user_id)).toBe(
        true,
      );
      expect(sum(timers.map((row) => (row.duration / 3600) * row.user_rate!))).toBe(amount);
      const sent = demo.workerTransactions.filter((row) => row.payment_id === id).map((row) => row.amount);
      // Only a payment with transactions can have something left: 500 with 300 sent leaves 200.
      // Without any, left_amount has to be 0.
      expect(left_amount).toBe(sent.length ? amount - sum(sent) : 0);
    }
  });

  it('uses more of two contracts than they allow, this week and this month', () => {
    // Has to be an admin, or contractRecord would blank the rates that are checked below.
    const me = demo.companyUsers[0]!;
    // Picked by position, so the order of the demo's contracts matters here.
    const [, weekly, retainer, milestone, , , , dearer] = demo.contracts.map((row) =>
      contractRecord(row, { records: demo, me, clock }),
    );
    expect(Number(weekly!.hours_this_week)).toBeGreaterThan(Number(weekly!.weekly_hours_limit));
    expect(Number(retainer!.hours_this_month)).toBeGreaterThan(Number(retainer!.budgeted_hours));
    expect(milestone!.end_date! < today).toBe(true);
    // Today's rate is 120 and the dearer one is still to come. The history must hold these two
    // prices and no more.
    expect(dearer).toMatchObject({ rate: 120, rate_history: [{ rate: 120 }, { rate: 130 }] });
    expect(dearer!.rate_effective_date! > today).toBe(true);
  });

  it('tracks no time before its task was made, and none of another client', () => {
    const odd = demo.timers.filter((timer) => {
      const { task, project, client, contract } = timerTerms(timer, demo);
      // The project's contract goes first, as in companyContracts. The owner may also be the
      // client that pays for this one; a timer without a contract passes.
      const owner = contract?.project_id ?? contract?.client_id;
      return (
        (task && task.created_at > timer.created_at) ||
        timer.created_at > time ||
        (owner && ![project?.id, client?.id, client?.billable_client_id].includes(owner))
      );
    });
    expect(odd).toEqual([]);
  });

  it('lets nobody work on two things at once', () => {
    const seconds = (instant: string) => Date.parse(`${instant}Z`) / 1000;
    const former = demo.timers.filter((timer) => timer.created_at < today);
    // Takes each timer as one stretch from its start. An hour from 09:00 and a timer from 10:00
    // only touch, which is allowed, as the end has to be later than the other's start. Looking at
    // earlier starts is enough, since every pair is compared from both sides.
    const twice = former.filter((timer) =>
      former.some(
        (other) =>
          other.id !== timer.id &&
          other.company_user_id === timer.company_user_id &&
          seconds(other.created_at) <= seconds(timer.created_at) &&
          seconds(other.created_at) + other.duration > seconds(timer.created_at),
      ),
    );
    expect(twice).toEqual([]);
  });
});

/**
 * The blocks above have a demo of their own, which hides this one.
 */
const demo = createDemo(new Date('2026-08-05T12:00:00Z'));

it.each<[list: keyof Records, id: number, row: object]>([
  ['timers', 1, { status: 'running', restarted_at: '2026-08-05 11:38:00' }],
  ['timers', 2, { status: 'paused', report_at: '2026-08-05 10:12:00' }],
  ['timers', 3, { reviewed_by_company_user_id: who.priya, invoice_id: null }],
  ['timers', 4, { invoice_id: '1004' }],
  ['timers', 5, { is_paid: true, payment_id: 1 }],
  ['timers', 6, { is_ai_assisted: true }],
  ['timers', 7, { company_user_id: who.theo }],
  ['timers', 8, { is_billable: false }],
  ['timers', 9, { task_id: null }],
  ['timers', 10, { report_at: '2026-08-06 12:00:00' }],
  ['contracts', 1, { type: 'hourly', is_default: true }],
  ['contracts', 5, { type: 'fixed_price' }],
  ['contracts', 6, { type: 'at_cost' }],
  ['contracts', 9, { commission_percent: 10 }],
  ['contracts', 10, { status: 'closed' }],
  ['offerings', 3, { status: 'archived' }],
  ['invoices', 2, { status: 'sent', due_date: '2026-07-16' }],
  ['invoices', 5, { status: 'voided' }],
  ['invoices', 6, { is_locked: true }],
  ['invoices', 7, { total_locked: true }],
  ['invoices', 8, { display_mode: 'task' }],
  ['invoices', 10, { share_token: 'demo-invoice' }],
  ['invoices', 11, { date: '2025-12-01' }],
  ['clientPayments', 4, { client_id: null }],
  ['workerPayments', 2, { status: 'UNPAID' }],
  ['expenses', 7, { kind: null }],
  ['expenses', 11, { quickbooks_category: null, category_id: null, quickbooks_expense_id: expect.any(String) }],
  ['recurringItems', 1, { linked_expense_id: 12 }],
])('has in %s %i a case of its own', (list, id, row) => {
  // Compares just the fields in the table, so the rest of a row can change freely.
  expect(demo[list]).toContainEqual(expect.objectContaining({ id, ...row }));
});

it.each([
  ["a project's own contracts, then its client's", { project_id: projectId(1), client_id: clientId(1) }, [3, 4, 9, 1]],
  ["a client's, without the one that its project excludes", { project_id: projectId(2), client_id: clientId(2) }, [2]],
  ["a client's, then those of who pays for it", { client_id: clientId(3) }, [6, 1]],
  ['none that has ended', { project_id: projectId(3), client_id: clientId(4) }, []],
])('applies %s', (_, place, contracts) => {
  // The order counts too: what is closest to the work comes first.
  expect(activeContracts(place, demo).map((row) => row.id)).toEqual(contracts);
});

it('splits one expense whole, and bills one in part and one in full', () => {
  const expense = (id: number) => demo.expenses.find((row) => row.id === id)!.expense;
  const billed = (id: number) => sum(demo.invoiceItems.filter((row) => row.expense_id === id).map((row) => row.amount));
  // 240 + 120 has to give the 360 of expense 8.
  expect(sum(demo.expenses.filter((row) => row.parent_expense_id === 8).map((row) => row.expense))).toBe(expense(8));
  expect(billed(4)).toBe(expense(4));
  expect([billed(13) > 0, billed(13) < expense(13)]).toEqual([true, true]);
});

it('has a payout to somebody known, and one to nobody', () => {
  const known = demo.payoutAddresses.map((row) => row.address);
  // Exactly two sends, in this order.
  expect(demo.coinbase[0]!.sends.map((row) => known.includes(row.to_address))).toEqual([true, false]);
});
