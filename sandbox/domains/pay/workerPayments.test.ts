/*
 * Follows workers' pay through requests to a sandbox server: timers are reviewed and paid, the
 * rest of a payment is sent later, and payments, transactions and single timers are taken back
 * again. Each test starts its own server and replaces the demo's timers, payments and
 * transactions, so the sums can be worked out from the rows below. A payment holds its amount and
 * what is left of it, transactions hold the parts sent, and timers point to their payment; the
 * tests check that these three agree after each step. Sends from Coinbase go through the same
 * records, and a table of refused requests checks that a refusal changes none of them.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { totalEarned } from '#core/lib/earnedAmount.ts';
import type { MatchedSend } from '#core/records/coinbase.ts';
import type { Timer } from '#core/records/timer.ts';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import { testClock } from '../../clock.ts';
import { projectId, who } from '../../demoIds.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';
import { newTimer } from '../time/newTimer.ts';
import type { TimerRow } from '../time/timerRecords.ts';

let server: Sandbox;
let mara: Ask; // an owner
beforeEach(async () => {
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z') });
  mara = await signIn(server, 1);
  // The arrays are new for each test, but the row objects are shared by all of them. Code that
  // altered a row in place, instead of putting a changed copy in the list, would carry its changes
  // into the next test.
  server.records.timers = [...SIX, ...OTHERS];
  // With no payments or transactions on record, the first of each gets id 1, which requests such
  // as "PUT payments/1" below count on.
  server.records.workerPayments = [];
  server.records.workerTransactions = [];
});
afterEach(() => server.close());

/**
 * The rate has a fraction of a cent and the durations are odd, so that rounding shows in the sums.
 * Days run from 1 to 5 August by the id: 105 falls on the 1st, 101 on the 2nd, 104 on the 5th.
 */
const timer = (id: number, person: number, duration: number, fields: Partial<TimerRow> = {}): TimerRow => ({
  ...newTimer(id, person, `2026-08-0${(id % 5) + 1} 08:00:00`),
  project_id: projectId(6),
  duration,
  user_rate: 33.333,
  ...fields,
});
/**
 * Time has to be reviewed before it can be marked paid; timer 205 goes without these fields and is
 * refused for it.
 */
const reviewed = { reviewed_at: '2026-08-05 09:00:00', reviewed_by_company_user_id: who.mara };

/** All that a project has. */
const SIX = [3601, 1799, 5417, 61, 7203, 2711].map((seconds, place) => timer(101 + place, who.theo, seconds));
/**
 * A rate of null means that none is set, which stops a payment of the exact sum earned, while 0 is
 * a rate like any other and earns nothing. Timers 203 and 208 stand for the first case, 207 for
 * the second.
 */
const OTHERS = [
  timer(201, who.tomas, 3600, { ...reviewed, user_rate: 45 }),
  timer(202, who.theo, 3600, { ...reviewed, user_rate: 55 }),
  timer(203, who.ola, 7200, { ...reviewed, user_rate: null }),
  timer(204, who.tomas, 600, { status: 'running', restarted_at: '2026-08-05 11:00:00' }),
  timer(205, who.tomas, 600),
  timer(206, 1101, 600, reviewed), // of another company
  timer(207, who.ola, 3600, { ...reviewed, user_rate: 0 }),
  timer(208, who.ola, 3601, { ...reviewed, user_rate: null }),
];
const six = SIX.map(({ id }) => id);

interface Payable {
  readonly timers: readonly Timer[];
  readonly payments: readonly TimesheetPayment[];
}
/**
 * Unless a test asks for less, paid time and settled payments are listed too.
 */
const payable = (filter: object = { anytime: 'true', show_paid: 'true' }) =>
  mara<Payable>('POST payable-timers', { ...filter });
const pay = (timers: readonly number[], paymentData: object) => mara('POST timers/markpaid', { timers, paymentData });
const paidNow = () => server.records.timers.filter((row) => row.is_paid).map(({ id }) => id);

it('pays odd seconds to the cent: a part now, the rest later, and all of it back', async () => {
  const transfer = { type: 'wise', check_no: 'W-1', fee: '1.20', detail: 'July' };
  await mara('POST timers/markreviewed', { timers: six });
  // Each timer is rounded up to a cent of its own before the sum is made: 33.35 + 16.66 + 50.16 +
  // 0.57 + 66.70 + 25.11 = 192.55.
  const sum = totalEarned((await payable()).timers.filter(({ id }) => six.includes(id)));
  expect(sum).toBe(192.55); // the hours of all six at once would earn 192.52

  await pay(six, { ...transfer, amount: sum, amount_to_send: 100, payed_at: '2026-08-05' });
  const { timers, payments } = await payable({ anytime: 'true' });
  const [payment] = payments;
  const sent = { type: 'wise', check_no: 'W-1', amount: 100, fee: 1.2, paid_at: '2026-08-05' };
  const owed = { company_user_id: who.theo, amount: sum, left_amount: 92.55, status: 'UNPAID', fee: 1.2 };
  expect(payment).toMatchObject({ ...owed, timesheet_payments: [sent] });
  // The six count as paid at once although $92.55 are still to be sent: the debt is now on the
  // payment and no longer on the time.
  expect(timers.some(({ id }) => six.includes(id))).toBe(false);

  const { id } = payment!;
  const rest = { ...transfer, amount: '92.55', paid_at: '2026-08-05' };
  const settled = await mara<{ payment: TimesheetPayment }>(`POST payments/${id}/timesheet-payments`, rest);
  // The fee of the second transfer is added to that of the first, 1.20 + 1.20 = 2.40, and taking
  // that transfer back below brings it down to 1.20 again.
  expect(settled.payment).toMatchObject({ amount: sum, left_amount: 0, status: 'PAID', fee: 2.4 });
  expect((await payable({ payment_id: id })).timers).toHaveLength(6);
  const august = { startDay: '2026-08-01', endDay: '2026-08-31' };
  expect(await mara('GET get_pay_log', august)).toMatchObject({ logs: [{ amount: sum, left_amount: 0 }] });

  const last = settled.payment.timesheet_payments.at(-1)!.id;
  expect(await mara(`DELETE timesheet-payments/${last}`)).toMatchObject({ payment: owed });
  await mara(`DELETE payments/${id}`);
  expect([paidNow(), (await payable()).payments]).toEqual([[], []]);
  await pay([201], { amount: 45, skip_payment_info: true });
  // A deleted payment keeps its row, marked as deleted, so its number isn't given out again and
  // the next payment gets the one after it.
  expect((await payable()).payments).toMatchObject([{ id: id + 1, type: null, check_no: null, payed_at: null }]);
});

it('makes one payment for each person, with one fee', async () => {
  // Timer 203 has no rate, and time without one can't be paid together with other people's. Set to
  // 0, it gets a payment of $0, which counts as paid because nothing is left of it.
  await mara('POST timers/adjust-user-rate', { timers: '203', user_rate: 0 });
  await pay([201, 202, 203], { type: 'ach', amount: 100, fee: 5 });
  const { payments } = await payable();
  expect(payments.map((row) => [row.company_user_id, row.amount, row.status]).sort()).toEqual([
    [who.theo, 55, 'PAID'],
    [who.ola, 0, 'PAID'],
    [who.tomas, 45, 'PAID'],
  ]);
  expect(payments.reduce((sum, { fee }) => sum + Number(fee), 0)).toBe(5);
  // A rate that somebody gets later changes nothing about what was paid.
  server.records.companyUsers = server.records.companyUsers.map((row) => ({ ...row, default_user_rate: 99 }));
  // Paying writes the rate that was used into each timer as its paid rate, so the sum stays 45 +
  // 55 + 0 even with a default of 99 for everybody.
  expect(totalEarned((await payable()).timers.filter((row) => row.is_paid))).toBe(100);
});

it('settles time without a rate by a lump sum, which that has earned then, and of which a part may be sent later', async () => {
  await pay([203, 207, 208], { amount: 300, amount_to_send: 100, skip_payment_info: true });
  const { timers, payments } = await payable();
  expect(payments).toMatchObject([{ company_user_id: who.ola, amount: 300, left_amount: 200, status: 'UNPAID' }]);
  // The $300 are shared by seconds among the two timers without a rate: 7200 of 10801 seconds make
  // $199.98 and 3601 make $100.02. Timer 207 has a rate of 0 and takes no share.
  expect(totalEarned(timers.filter((row) => row.is_paid))).toBe(300);
  await mara('POST timers/markunpaid', { timers: [208] });
  // Without timer 208 both figures fall by its $100.02, while the $100 already sent stay as they
  // are.
  expect((await payable()).payments).toMatchObject([{ amount: 199.98, left_amount: 99.98 }]);
});

it('takes time off its payment, which then counts it no more', async () => {
  await mara('POST timers/markreviewed', { timers: six });
  const [first, ...others] = (await payable()).timers.filter(({ id }) => six.includes(id));
  await pay(six, { amount: 192.55, amount_to_send: 150 });
  // Timer 201 isn't paid at this point; naming it along with a paid one does no harm.
  await mara('POST timers/markunpaid', { timers: [first!.id, 201] });
  const { payments } = await payable();
  expect(payments).toMatchObject([{ amount: totalEarned(others), status: 'UNPAID' }]);
  // Only what is left shrinks with the amount. The $150 are on record as a transaction and must
  // still add up.
  expect(payments[0]!.amount! - payments[0]!.left_amount!).toBe(150);
  // Taking off the other five would leave $150 sent for no time at all, so the whole request is
  // refused and all five stay paid.
  const all = await mara('POST timers/markunpaid', { timers: six });
  expect(all).toMatchObject({
    http: 409,
    message: expect.stringContaining('The payment to Theo Okafor has been sent'),
  });
  expect(paidNow()).toHaveLength(5);

  // One person may get more than the $45 earned. Sent whole, this payment has no transaction of
  // its own, and it goes away with its only timer.
  await pay([201], { amount: 60 });
  await mara('POST timers/markunpaid', { timers: [201] });
  expect((await payable()).payments).toHaveLength(1);

  // The newest timer comes first in the list, so this is 104 at $0.57. That is also just what is
  // left to send, and taking it off settles the payment.
  await pay([202, first!.id], { amount: 55.57, amount_to_send: 55 });
  await mara('POST timers/markunpaid', { timers: [first!.id] });
  expect((await payable()).payments[0]).toMatchObject({ amount: 55, left_amount: 0, status: 'PAID' });
});

it('owes just as much less after each send from Coinbase, and more again once it is taken back', async () => {
  const [wallet] = server.records.coinbase;
  const send = { ...wallet!.sends[0]!, to_address: '0xc0' };
  const sends = Object.entries({ first: 90, second: 150 }).map(([coinbase_tx_id, usd_value]) => {
    return { ...send, coinbase_tx_id, usd_value };
  });
  // An address belongs to one person, so the send meant for somebody else needs an address of its
  // own.
  const strange = { ...send, coinbase_tx_id: 'third', to_address: '0xd0', usd_value: 48 };
  server.records.coinbase = [{ ...wallet!, sends: [...sends, strange] }];
  const apply = (coinbase_tx_id: string, company_user_id: number = who.theo) =>
    mara('POST coinbase/reconcile/apply', { coinbase_tx_id, company_user_id });
  // Gives what is left of each payment, newest first, and then all that Theo is owed, which
  // includes time that no payment covers yet.
  const left = async () => {
    const { payments } = await payable();
    const { matched } = await mara<{ matched: readonly MatchedSend[] }>('GET coinbase/reconcile');
    const owed = matched[0]!.worker.unpaid_total;
    return [...payments.map((row) => `${row.left_amount} of ${row.amount}`), `${owed} in all`].join(', ');
  };

  await mara('POST timers/markreviewed', { timers: six });
  await pay([202], { type: 'wise', amount: 55, amount_to_send: 20 }); // of $247.55 that Theo has earned

  // The second timer costs more than what has come for it.
  expect(await apply('first')).toMatchObject({ http: 200, amount: 90, timers_marked: 2 });
  // The $90 go to timers 105 and 101, which cost 66.70 + 33.35 = 100.05, so 10.05 stays open. With
  // 35 left of the payment made by hand and 92.50 for the four other timers, that makes 137.55.
  const afterFirst = '10.05 of 100.05, 35 of 55, 137.55 in all';
  expect(await left()).toBe(afterFirst);
  // Timer 101 is settled by the send already, even though a part of its money is still owed.
  expect(await pay([101], { amount: 33.35 })).toMatchObject({ http: 409 });

  // Pays the rest of both payments and all other time, with $12.45 to spare.
  expect(await apply('second')).toMatchObject({ http: 200, amount: 150, timers_marked: 4 });
  // The $150 cover 10.05 and 35 first. The other 104.95 become a new payment: 92.50 for the last
  // four timers and 12.45 that nobody owed.
  expect(await left()).toBe('0 of 104.95, 0 of 100.05, 0 of 55, 0 in all');

  const [latest, begun] = (await payable()).payments;
  // One transaction is named, but all three parts of that send are taken back, so the two older
  // payments are open again as well. The new one loses its spare 12.45 and owes 92.50 for its
  // time.
  await mara(`DELETE timesheet-payments/${latest!.timesheet_payments[0]!.id}`);
  expect(await left()).toBe(`92.5 of 92.5, ${afterFirst}`);
  await mara(`DELETE payments/${latest!.id}`);
  // Deleting the payment frees its four timers. They are owed as unpaid time instead, so the total
  // stays at 137.55.
  expect(await left()).toBe(afterFirst);
  await mara(`DELETE timesheet-payments/${begun!.timesheet_payments[0]!.id}`);
  expect(await left()).toBe('100.05 of 100.05, 35 of 55, 227.55 in all');
  // The payment of 100.05 kept its two timers when the send was taken back, so the money goes to
  // what is left of it and no timer is marked anew.
  expect(await apply('first')).toMatchObject({ http: 200, timers_marked: 0 });
  expect(await left()).toBe(afterFirst);

  // What has been paid for can't be paid again once it is reviewed: $45.00 and $5.56.
  expect(await apply('third', who.tomas)).toMatchObject({ http: 200, timers_marked: 2 });
  expect((await payable()).payments).toContainEqual(expect.objectContaining({ amount: 50.56, left_amount: 2.56 }));
});

it('sets rates of many timers, and gives them back to those of their people', async () => {
  await mara('POST timers/adjust-user-rate', { timers: '201,205', user_rate: '50' });
  await mara('POST timers/adjust-client-rate', { timers: '205', client_rate: '120' });
  const rates = () => server.records.timers.filter(({ id }) => [201, 205].includes(id)).map((row) => row.user_rate);
  expect([rates(), server.records.timers.find(({ id }) => id === 205)!.client_rate]).toEqual([[50, 50], 120]);
  // An empty rate is stored as null, not as 0, which would mean working for nothing. Timer 201
  // isn't named and keeps its 50.
  await mara('POST timers/adjust-user-rate', { timers: '205', user_rate: '' });
  expect(rates()).toEqual([50, null]);
});

/** Payment 1 pays timer 202: $55, of which $20 were sent in transaction 1. */
it.each<[request: string, sent: object, http: number, message: string]>([
  ['POST timers/markpaid', { timers: [201, 202], paymentData: { amount: 100 } }, 409, 'Timer 202 has been paid'],
  ['POST timers/markpaid', { timers: [205], paymentData: { amount: 6 } }, 409, 'Timer 205 has not been reviewed'],
  ['POST timers/markpaid', { timers: [204], paymentData: { amount: 6 } }, 409, 'Timer 204 is still running'],
  ['POST timers/markpaid', { timers: [201, 206], paymentData: { amount: 50 } }, 404, 'no longer exist'],
  ['POST timers/markpaid', { timers: [], paymentData: { amount: 50 } }, 404, 'no longer exist'],
  ['POST timers/markpaid', { timers: [203], paymentData: { amount: 0 } }, 422, 'Ola Brennan has no rate yet'],
  ['POST timers/markpaid', { timers: [201, 203], paymentData: { amount: 45 } }, 422, 'no rate yet. Set it first.'],
  ['POST timers/markpaid', { timers: [201, 207], paymentData: { amount: 46 } }, 409, 'what they earned, $45.00'],
  [
    'POST timers/markpaid',
    { timers: [201, 207], paymentData: { amount: 45, amount_to_send: 5 } },
    409,
    'Pay them one by one',
  ],
  ['POST timers/markpaid', { timers: [201], paymentData: { amount: '' } }, 422, 'what is paid'],
  ['POST timers/markpaid', { timers: [201], paymentData: { amount: -45 } }, 422, 'not valid'],
  ['POST timers/markpaid', { timers: [201], paymentData: { amount: 45.005 } }, 422, 'two decimals'],
  ['POST timers/markpaid', { timers: [201], paymentData: { amount: 45, amount_to_send: 46 } }, 422, 'More than'],
  ['POST timers/markreviewed', { timers: [205, 204] }, 409, 'Timer 204 is still running'],
  ['POST timers/adjust-user-rate', { timers: '201,202', user_rate: 60 }, 409, 'has been paid'],
  ['POST timers/adjust-user-rate', { timers: '201', user_rate: -1 }, 422, 'not valid'],
  ['POST timer/save/202', { duration: 7200 }, 409, 'has been paid'],
  ['DELETE timers/202', {}, 409, 'has been paid'],
  ['PUT payments/1', { amount: 10 }, 422, '$20.00 of this payment have been sent'],
  ['PUT payments/1', { amount: '' }, 422, 'not valid'],
  ['PUT payments/1', { left_amount: 36 }, 422, 'At most $35.00'],
  ['PUT payments/1', { status: 'PAID' }, 422, '$35.00 are still left'],
  ['PUT payments/1', { left_amount: 0 }, 422, 'set it to paid'],
  ['PUT payments/1', { company_user_id: who.tomas }, 422, 'for the time of Theo Okafor'],
  ['POST payments/1/timesheet-payments', { amount: 35.01 }, 409, 'Only $35.00'],
  ['POST payments/1/timesheet-payments', { amount: 0 }, 422, 'Enter what was paid'],
])('refuses "%s" with %o, by %i: %s', async (request, sent, http, message) => {
  await pay([202], { amount: 55, amount_to_send: 20 });
  const { timers, workerPayments, workerTransactions } = server.records;
  // A deep copy, since a list or row that the request changed would otherwise be compared with
  // itself. It shows that a request is checked in full before anything is written, also where just
  // one of several timers is at fault.
  const before = structuredClone({ timers, workerPayments, workerTransactions });
  expect(await mara(request, { ...sent })).toMatchObject({ http, message: expect.stringContaining(message) });
  expect(server.records).toMatchObject(before);
});

it('knows no payment of another company, and is for owners alone', async () => {
  await pay([202], { amount: 55, amount_to_send: 20 });
  // Person 1101 works for another company, so the payment is no longer among those that this owner
  // can find.
  server.records.workerPayments = server.records.workerPayments.map((row) => ({ ...row, company_user_id: 1101 }));
  for (const request of ['PUT payments/1', 'DELETE payments/1', 'DELETE timesheet-payments/1']) {
    expect(await mara(request)).toMatchObject({ http: 404 });
    // Somebody who isn't an owner gets 403 rather than 404: the role is checked before the payment
    // is looked up.
    expect(await (await signIn(server, 4))(request)).toMatchObject({ http: 403 });
  }
});
