/*
 * Checks the owner's summary, the sums of money in it and the list of commitments against a
 * sandbox started anew for each test. The clock stands at 10:00 UTC on March 2, 2026, and the
 * expected days and amounts depend on that. The tests sign in as people of the demo data and
 * partly change the server's records directly, to reach states that are quicker to set than to ask
 * for.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { FinanceAnswers } from '#core/records/finances.ts';
import type { OwnerSummary } from '#core/records/ownerSummary.ts';
import { testClock } from '../../clock.ts';
import { taskId, who } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox({ clock: testClock('2026-03-02T10:00:00Z') })));
afterEach(() => server.close());

it('sums up for owners what waits, what is stuck and what is owed', async () => {
  const mara = await signIn(server, 1);
  const summary = await mara('GET home/owner-summary');
  expect(summary).toMatchObject({
    sections: {
      start_here: expect.arrayContaining([
        { task: expect.objectContaining({ id: taskId(1) }), signals: ['2d overdue', 'urgent'] },
      ]),
      blocked: expect.arrayContaining([
        { task: expect.objectContaining({ id: taskId(5) }), signals: ['Waiting for Priya Nair'] },
      ]),
      waiting_on_me: [{ task: { id: taskId(48) }, days_waiting: 1, note: 'Which of the two harbour pictures?' }],
      in_review: expect.arrayContaining([expect.objectContaining({ id: taskId(17) })]),
    },
  });
  // Person 4 may sign in but is no admin, so the route itself has to refuse.
  expect(await (await signIn(server, 4))('GET home/owner-summary')).toMatchObject({
    http: 403,
    message: expect.stringMatching(/admin only/i),
  });
});

it('counts as owed what is left of the invoices whose date has passed', async () => {
  const mara = await signIn(server, 1);
  // Asks the server again at each call, so that every step below compares a newly computed sum.
  const owed = async () => (await mara<OwnerSummary>('GET home/owner-summary')).totals.past_due_amount!;
  const before = await owed();
  const late = server.records.invoices.find((row) => row.invoice_id === '1002')!;
  expect(before).toBeGreaterThanOrEqual(late.total);
  const [payment] = server.records.invoicePayments;
  // A part payment, put straight into the records. The uneven 100.1 shows that what is left of the
  // invoice is owed, not its total, and floating point is why the sums are compared to two digits.
  server.records.invoicePayments.push({ ...payment!, id: 99, invoice_id: late.invoice_id, amount: 100.1 });
  expect(await owed()).toBeCloseTo(before - 100.1, 2);

  // It is due on March 1, which is over for the company while its owner travels where it isn't.
  const { companies, invoices } = server.records;
  change(companies, companies[0]!, { settings: { ...companies[0]!.settings, timezone: 'UTC' } });
  // At 10:00 UTC on March 2 it is 23:00 on March 1 in Midway. Counted by her own day, the invoice
  // would not be past due yet; the company's day has to decide.
  await mara(`PUT company_users/${who.mara}`, { timezone: 'Pacific/Midway' });
  const agreed = await owed();
  // Without a due date the invoice's own date decides. Thirty days after January 30 is March 1,
  // which has passed, so the sum stays as it was.
  change(invoices, late, { due_date: null, date: '2026-01-30' });
  expect(await owed()).toBe(agreed);
  // One day later, thirty days end on March 2, which is still today, so the invoice drops out of
  // the sum. It is looked up again because the change before went through `late`.
  change(
    invoices,
    invoices.find((row) => row.invoice_id === '1002')!,
    { date: '2026-01-31' },
  );
  // Only the rest of the invoice was owed, its total less the 100.1 paid, so only that much
  // disappears.
  expect(await owed()).toBeCloseTo(agreed - late.total + 100.1, 2);
});

it('says beside a debt what its client has paid that pays for nothing yet', async () => {
  const mara = await signIn(server, 1);
  const { records } = server;
  const late = records.invoices.find((row) => row.invoice_id === '1002')!;
  const voided = records.invoices.find((row) => row.invoice_id === '1005')!;
  const receive = async (amount: string) =>
    void (await mara('POST client_payments', { id: -1, client_id: late.to_client_id, amount }));
  const pay = async (invoice_id: string, amount: number) =>
    void (await mara('POST invoice_payments', { invoice_id, amount }));
  // Reads the same amount from two places, the summary's field and the second part of the signal
  // in the finances, so that the two can't drift apart.
  const unapplied = async () => {
    const { sections } = await mara<OwnerSummary>('GET home/owner-summary');
    const { rows } = await mara<FinanceAnswers['past_due']>('GET finances/past-due');
    const { signal } = rows.find(({ client }) => client.id === late.to_client_id)!;
    return [sections.past_due.find(({ client }) => client.id === late.to_client_id)!.unapplied, signal.split(' · ')[1]];
  };
  // With nothing unapplied both places leave the amount out instead of showing a zero.
  expect(await unapplied()).toEqual([undefined, undefined]);
  await receive('1200.00');
  await pay('1002', 70); // is applied
  expect(await unapplied()).toEqual([1200, '$1,200.00 not applied yet']);
  // Money booked on this invoice settles no debt, so it joins what is unapplied: 1200 + 480 =
  // 1680. The negative payment afterwards takes it back to 1200.
  change(records.invoices, voided, { to_client_id: late.to_client_id });
  await pay('1005', 480);
  expect(await unapplied()).toEqual([1680, '$1,680.00 not applied yet']);
  await pay('1005', -480); // went back
  expect(await unapplied()).toEqual([1200, '$1,200.00 not applied yet']);
  const fund = records.clients.find((row) => row.billable_client_id)!;
  // A client that is billed through another one adds its money to that one: 1200 + 30 = 1230.
  change(records.clients, fund, { billable_client_id: late.to_client_id });
  await mara('POST client_payments', { id: -1, client_id: fund.id, amount: '30.00' });
  expect(await unapplied()).toEqual([1230, '$1,230.00 not applied yet']);
});

it('lists promises to those who made them and to those who got them, once they are agreed', async () => {
  const [mara, priya] = [await signIn(server, 1), await signIn(server, 2)];
  // `toMatchObject` wants arrays of equal length, so these are all the commitments listed and
  // their order counts.
  expect(await mara('GET commitments')).toMatchObject({
    commitments: [{ id: 3 }, { id: 2 }, { id: 1, made_to: { id: who.priya }, project: { acronym: 'KES' } }],
    stats: { done: 1, missed: 1 },
    due_today_count: 2,
  });
  await mara(`PUT company_users/${who.mara}`, { timezone: 'Pacific/Midway' }); // where it is still yesterday
  // Her day is now March 1, so one of the two that were due by March 2 no longer counts. Unlike
  // the debts above, this count follows the person's own time zone.
  expect(await mara('GET commitments')).toMatchObject({ due_today_count: 1 });
  expect(await mara('GET commitments', { status: 'resolved' })).toMatchObject({ commitments: [{ id: 4 }, { id: 5 }] });
  expect(await priya('GET commitments')).toMatchObject({ commitments: [{ id: 1 }], due_today_count: 0 });
});
