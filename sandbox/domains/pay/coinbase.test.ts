/*
 * Runs the Coinbase payout requests as an owner, against a new sandbox for each test. Most tests
 * list the sends of the chosen account with `reconcile`, record one as a payment with `apply`, and
 * compare the answers and `server.records`. Two demo sends carry the cases: one went to an address
 * of Tomas, the other to an address that nobody has. Steps within a test build on each other, so
 * what a line expects depends on those above it.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { MatchedSend, PayoutWorker, UnmatchedSend } from '#core/records/coinbase.ts';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import { testClock } from '../../clock.ts';
import { who } from '../../demoIds.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';
import type { TimerRow } from '../time/timerRecords.ts';

let server: Sandbox;
let mara: Ask; // an owner
// The clock is fixed because demo rows are dated back from it: the send to Tomas, three days old,
// falls on 2026-08-02, which the first test expects as its day of payment.
beforeEach(async () => {
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z') });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

const TO_TOMAS = 'send-7f02';
const TO_STRANGER = 'send-7e9a';

const reconcile = () =>
  mara<{ matched: readonly MatchedSend[]; unmatched: readonly UnmatchedSend[] }>('GET coinbase/reconcile');
const apply = (coinbase_tx_id: string, company_user_id: number) =>
  mara('POST coinbase/reconcile/apply', { coinbase_tx_id, company_user_id });
const addressesOf = async (person: number) =>
  (await mara<{ workers: readonly PayoutWorker[] }>('GET coinbase/workers')).workers.find(({ id }) => id === person)!
    .payout_addresses;

it('records a send once, as long as its payment stands, and pays no time twice', async () => {
  const owed = (await reconcile()).matched[0]!.worker.unpaid_total!;
  const count = server.records.workerPayments.length;
  // Neither request waits for the other; the one handled second finds the transaction of the first
  // by its `coinbase_tx_id`.
  const [first, second] = await Promise.all([apply(TO_TOMAS, who.tomas), apply(TO_TOMAS, who.tomas)]);
  expect(first).toMatchObject({ http: 200, amount: 180, timers_marked: expect.any(Number) });
  expect(second).toMatchObject({ http: 409, already_applied: true, message: expect.stringContaining('Tomas Vidal') });
  expect(server.records.workerPayments).toHaveLength(count + 1);

  const payment = server.records.workerPayments.at(-1)!;
  const paid = server.records.timers.filter((row) => row.payment_id === payment.id).map(({ id }) => id);
  expect([payment.company_user_id, payment.payed_at, paid.length]).toEqual([
    who.tomas,
    '2026-08-02',
    first.timers_marked,
  ]);
  // With no timers paid, the comparison above would still hold as 0 and 0, and the payment by hand
  // below would name no timer to be refused for.
  expect(paid.length).toBeGreaterThan(0);
  const { matched } = await reconcile();
  expect(matched[0]).toMatchObject({ already_applied: true, worker: { id: who.tomas } });
  expect(matched[0]!.worker.unpaid_total).toBeLessThan(owed);
  const byHand = { timers: paid, paymentData: { amount: 180, skip_payment_info: true } };
  expect(await mara('POST timers/markpaid', byHand)).toMatchObject({ http: 409 });

  // Deleting the payment has to free both the send and its timers, or the sum owed would not come
  // back to `owed`.
  await mara(`DELETE payments/${payment.id}`);
  expect((await reconcile()).matched[0]).toMatchObject({ already_applied: false, worker: { unpaid_total: owed } });
  expect(await apply(TO_TOMAS, who.tomas)).toMatchObject({ http: 200 });
});

it('takes a send as recorded where its hash was written down by hand, as long as that money counts as sent', async () => {
  const { sends } = server.records.coinbase[0]!;
  const hashOf = (id: string) => sends.find((row) => row.coinbase_tx_id === id)!.tx_hash!;
  const isApplied = async () => {
    // A send without a known payee is in `unmatched`, so the stranger's is missing here until a
    // payment tells whom it paid.
    const { matched } = await reconcile();
    return matched.map((row) => [row.coinbase_tx_id, row.worker.id, row.already_applied]);
  };
  const [payment, begun] = server.records.workerPayments; // Tomas's, all paid; Theo's, with transactions of its own
  const number = (id: number, check_no: string | null) => mara(`PUT payments/${id}`, { check_no });

  // Theo's payment fails on two counts: the address of the send limits the search to payments of
  // Tomas, and nothing was sent under its own number, as 385 − 135 − 150 − 100 = 0.
  await number(begun!.id, hashOf(TO_TOMAS)); // another person's
  expect(await isApplied()).toEqual([[TO_TOMAS, who.tomas, false]]);
  // Capitals and stray spaces must not matter, since both numbers go through `plainNumber` before
  // they are compared. Payment 1 has no transactions, so its whole 382.50 counts as sent under
  // this number.
  await number(payment!.id, ` ${hashOf(TO_TOMAS).toUpperCase().replace('7D', '7D ')}`);
  expect(await isApplied()).toEqual([[TO_TOMAS, who.tomas, true]]);
  const refusal = { http: 409, already_applied: true, message: expect.stringContaining('a payment to Tomas Vidal') };
  expect(await apply(TO_TOMAS, who.tomas)).toMatchObject(refusal);
  // With everything left to send, 382.50 − 382.50 = 0 was sent, and the hash alone doesn't make
  // the send recorded.
  await mara(`PUT payments/${payment!.id}`, { left_amount: payment!.amount, status: 'UNPAID' });
  expect(await isApplied()).toEqual([[TO_TOMAS, who.tomas, false]]);

  // Nobody's address is known for this one: the payment says whose it was.
  const part = { amount: 95, type: 'usdc', check_no: hashOf(TO_STRANGER) };
  const { payment: paid } = await mara<{ payment: TimesheetPayment }>(
    `POST payments/${begun!.id}/timesheet-payments`,
    part,
  );
  expect(await isApplied()).toContainEqual([TO_STRANGER, who.theo, true]);
  // A payment is looked for before payees are compared, hence `already_applied` although Ola isn't
  // the one who was paid.
  expect(await apply(TO_STRANGER, who.ola)).toMatchObject({ http: 409, already_applied: true });
  await mara(`DELETE timesheet-payments/${paid.timesheet_payments.at(-1)!.id}`);
  expect(await isApplied()).toEqual([[TO_TOMAS, who.tomas, false]]);
});

it('leaves the surplus of a send with whom the rest has paid', async () => {
  // Without timers, the send can only settle what is left of payments: $35 of the $95 goes to
  // payment 2, and the other $60 becomes a payment of its own.
  server.records.timers = [];
  await mara('PUT payments/2', { left_amount: 35 });
  await apply(TO_STRANGER, who.theo); // $95
  const { id, amount } = server.records.workerPayments.at(-1)!;
  expect(amount).toBe(60);
  expect(await mara(`PUT payments/${id}`, { company_user_id: who.ola })).toMatchObject({ http: 422 });
  expect(await mara(`PUT payments/${id}`, { company_user_id: who.theo })).toMatchObject({ http: 200 });
});

it('leaves no payment of nothing behind once a send that nobody was owed is taken back', async () => {
  const ids = () => server.records.workerPayments.filter((row) => !row.deleted_at).map(({ id }) => id);
  const before = ids();
  // Ola is owed nothing, so the whole $95 is recorded as overpaid. It counts towards the payment
  // while its transaction stands; without that, the amount is 0 and the payment goes too.
  await apply(TO_STRANGER, who.ola);
  const { id } = server.records.workerTransactions.at(-1)!;
  expect(await mara(`DELETE timesheet-payments/${id}`)).toMatchObject({ http: 200, payment: { amount: 0 } });
  expect(ids()).toEqual(before);
});

it('lets nobody write down by hand what it has recorded of a send, but for others who were paid under its hash', async () => {
  const check_no = server.records.coinbase[0]!.sends.find((row) => row.coinbase_tx_id === TO_STRANGER)!.tx_hash;
  await apply(TO_STRANGER, who.theo);
  const pay = (person: number) => {
    // The timer must be reviewed and unpaid, or `refuseToPay` would answer 409 before the hash is
    // looked at.
    const isOwed = (row: TimerRow) => row.company_user_id === person && row.reviewed_at && !row.is_paid;
    const { id } = server.records.timers.find(isOwed)!;
    return mara('POST timers/markpaid', { timers: [id], paymentData: { amount: 50, check_no } });
  };
  expect(await pay(who.theo)).toMatchObject({ http: 409, message: expect.stringContaining('recorded already') });
  expect(await mara('POST payments/2/timesheet-payments', { amount: 50, check_no })).toMatchObject({ http: 409 });
  expect(await pay(who.mara)).toMatchObject({ http: 200 });
});

it("keeps the address of a stranger's send under a label that is free", async () => {
  const known = { Base: '0xa1', Ethereum: '0xe1' };
  await mara(`PUT coinbase/workers/${who.theo}/payout-addresses`, { payout_addresses: known });
  expect(await apply(TO_TOMAS, who.theo)).toMatchObject({ http: 409, message: expect.stringContaining('Tomas') });
  const { to_address } = (await reconcile()).unmatched[0]!;
  expect(await apply(TO_STRANGER, who.theo)).toMatchObject({ http: 200, amount: 95 });
  // The send went over `ethereum`, a label that Theo already uses for `0xe1`, so the new address
  // gets a numbered one and overwrites nothing.
  expect(await addressesOf(who.theo)).toEqual({ ...known, 'Ethereum 2': to_address });
  const { matched, unmatched } = await reconcile();
  expect([matched.length, unmatched.length]).toEqual([2, 0]);
});

it('replaces the addresses of one person, and refuses what would match nobody or two', async () => {
  const save = (payout_addresses: object) =>
    mara(`PUT coinbase/workers/${who.ola}/payout-addresses`, { payout_addresses });
  const { Base: taken } = await addressesOf(who.tomas);
  await save({ Base: ' 0xa1 ', Solana: '9c' });
  expect(await save({ Base: '' })).toMatchObject({ http: 422 });
  // The same address in other capitals still counts as taken. The prefix is put back to `0x`, so
  // that only the digits differ.
  expect(await save({ Base: taken!.toUpperCase().replace('0X', '0x') })).toMatchObject({
    http: 409,
    message: expect.stringContaining('Tomas Vidal'),
  });
  expect(await addressesOf(who.ola)).toEqual({ Base: '0xa1', Solana: '9c' });
  await save({});
  expect([await addressesOf(who.ola), await addressesOf(who.tomas)]).toEqual([{}, { Base: taken }]);
});

it('connects with a key that nobody ever sees again, and reads the chosen account alone', async () => {
  const status = { connected: true, label: 'Contractor payouts', account_id: 'usdc-payouts' };
  expect(await mara('GET coinbase/status')).toMatchObject(status);
  await mara('POST coinbase/disconnect');
  expect(await mara('GET coinbase/status')).toMatchObject({ connected: false, label: null, account_id: null });
  // Both go through `connectedWallet`, whose refusal is sent with status 200, so `success` and the
  // message tell it apart, not `http`.
  for (const request of ['GET coinbase/reconcile', 'GET coinbase/accounts']) {
    expect(await mara(request)).toMatchObject({
      success: false,
      message: expect.stringMatching(/^Coinbase is not connected/),
    });
  }

  const file = JSON.stringify({ name: 'organizations/1/apiKeys/2', privateKey: 'very secret' });
  expect(await mara('POST coinbase/connect', { api_key: 'short', api_secret: '' })).toMatchObject({ http: 422 });
  // The same text in both fields passes only as a key file with a name and a private key: `{}`
  // twice is refused, the whole file twice is accepted below.
  expect(await mara('POST coinbase/connect', { api_key: '{}', api_secret: '{}' })).toMatchObject({ http: 422 });
  const answer = await mara('POST coinbase/connect', { api_key: file, api_secret: file, label: 'Payouts' });
  expect(answer).toEqual({ http: 200, success: true });
  expect(JSON.stringify([server.records, server.steering.requests])).not.toContain('very secret');

  // Connecting without an `account_id` leaves no account chosen, which is refused in other words
  // than a missing connection.
  expect(await mara('GET coinbase/reconcile')).toMatchObject({ success: false, message: expect.stringMatching(/^No/) });
  // Nothing was sent from this account, so the empty lists show that sends of `usdc-payouts` are
  // left out.
  await mara('PUT coinbase/account', { account_id: 'btc-reserve' });
  expect(await reconcile()).toMatchObject({ matched: [], unmatched: [] });
  expect(await mara('PUT coinbase/account', { account_id: 'other' })).toMatchObject({ http: 404 });
});

it('shows payouts to owners alone', async () => {
  const theo = await signIn(server, 4);
  for (const request of ['GET coinbase/status', 'GET coinbase/workers', 'GET coinbase/reconcile']) {
    expect(await theo(request)).toMatchObject({ http: 403 });
  }
});
