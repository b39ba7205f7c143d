/*
 * Asks a sandbox server, as an owner, which time is payable and which payments go with a period,
 * and compares the ids and sums that come back. One server, with its clock at noon UTC on 5 August
 * 2026, serves all tests, so what one test changes in the records is still there for the next. The
 * table of filters needs the demo rows as they were, and the test of days puts its three rows
 * back.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Timer } from '#core/records/timer.ts';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import { testClock } from '../../clock.ts';
import { who } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
let mara: Ask; // an owner
beforeAll(async () => {
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z') });
  mara = await signIn(server, 1);
});
afterAll(() => server.close());

const july = { start: '2026-07-01', end: '2026-07-31' };
/**
 * Payments come newest first, so ids are put in ascending order to compare them. Without the
 * comparer they would sort as text, with 10 before 2.
 */
const ids = (rows: readonly { readonly id: number }[]) => rows.map(({ id }) => id).sort((a, b) => a - b);

/** The first ten timers are cases of their own: 1 runs, 4 is invoiced, 5 paid, 6 and 7 are Theo's, 8 isn't billable. */
it.each<[filter: object, timers: number[], payments: number[]]>([
  [{ start: '2026-08-01', end: '2026-08-31' }, [2, 3, 6, 7, 8, 9, 10], [2]], // of which something is left to send
  [{ start: '2026-08-01', end: '2026-08-31', show_paid: 'true' }, [2, 3, 6, 7, 8, 9, 10], [2]],
  [{ anytime: 'true' }, [2, 3, 4, 6, 7, 8, 9, 10], [2]],
  [{ anytime: 'true', show_paid: 'true' }, [2, 3, 4, 5, 6, 7, 8, 9, 10], [1, 2]],
  [{ ...july, show_paid: 'true' }, [5], [1, 2]],
  [{ ...july, show_paid: 'true', user: [who.theo] }, [], [2]],
  [{ anytime: 'true', user: [String(who.theo)], not_user: 'true' }, [2, 3, 4, 8, 9, 10], []],
  [{ anytime: 'true', user: ['0'] }, [2, 3, 4, 6, 7, 8, 9, 10], [2]],
  [{ payment_id: '1' }, [5], [1]],
])('lists for %o the timers %o and the payments %o', async (filter, timers, payments) => {
  // A filter by period goes out with "is_invoiced", as pages send it, and timer 8 must be listed
  // all the same.
  const sent = { ...filter, ...('payment_id' in filter ? {} : { is_invoiced: 'true' }) };
  const answer = await mara<{ timers: Timer[]; payments: TimesheetPayment[] }>('POST payable-timers', sent);
  expect([ids(answer.timers).filter((id) => id <= 10), ids(answer.payments)]).toEqual([timers, payments]);
});

it("counts the company's days, and says what is unpaid from before them", async () => {
  const { timers, companies, companyUsers } = server.records;
  const [timer, owner, company] = [timers.find(({ id }) => id === 3)!, companyUsers[0]!, companies[0]!];
  // 02:00 UTC is 22:00 on the 4th in New York but 11:00 on the 5th in Tokyo, so timer 3 changes
  // sides if the owner's zone is used instead of the company's.
  const early = change(timers, timer, { report_at: '2026-08-05 02:00:00' }); // still the 4th in New York
  const abroad = change(companyUsers, owner, { timezone: 'Asia/Tokyo' });
  const inNewYork = change(companies, company, { settings: { ...company.settings, timezone: 'America/New_York' } });
  const list = (filter: object) =>
    mara<{ timers: Timer[]; past_uninvoiced: object | null }>('POST payable-timers', { user: [who.mara], ...filter });
  const before = (await list({ start: '2000-01-01', end: '2026-08-04' })).timers;
  const hours = before.reduce((sum, { duration }) => sum + duration / 3600, 0);
  const today = await list({ start: '2026-08-05', show_paid: 'true' });
  expect([ids(before), ids(today.timers)].map((found) => found.includes(3))).toEqual([true, false]);
  // Paid timers are shown here, yet the earlier time still counts unpaid rows alone, just as the
  // first list did without "show_paid".
  expect(today.past_uninvoiced).toEqual({ count: before.length, total_hours: hours });
  expect((await list({ anytime: 'true' })).past_uninvoiced).toBe(null);
  change(timers, early, timer);
  change(companyUsers, abroad, owner);
  change(companies, inNewYork, company);
});

it('logs the payments of a period by their own day, for owners alone', async () => {
  const { workerPayments } = server.records;
  const created_at = '2026-08-02 16:10:00';
  // Recorded in August but paid on 24 July: the payment is found in July's log only if its own day
  // comes first.
  change(workerPayments, workerPayments[0]!, { created_at });
  const days = { startDay: '2026-07-01', endDay: '2026-07-27' };
  expect((await mara('GET get_pay_log', days)).logs).toEqual([
    { company_user_id: who.tomas, amount: 382.5, left_amount: 0, created_at, payed_at: '2026-07-24' },
  ]);
  const theo = await signIn(server, 4);
  expect(await theo('GET get_pay_log', days)).toMatchObject({ http: 403 });
  expect(await theo('POST payable-timers', {})).toMatchObject({ http: 403 });
});
