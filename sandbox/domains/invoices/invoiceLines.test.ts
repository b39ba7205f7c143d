/*
 * Changes invoice lines and invoices through the server and reads them back, to pin down how
 * lines, totals, fees and locks follow each other. Most tests save a line or an invoice and then
 * ask for the document again, by timer or by task. Each test gets a fresh server with its clock in
 * August 2026, so what one changes never reaches the next. Some set up or check cases directly in
 * the server's `records`.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { subtotal } from '#core/lib/invoices/invoiceTotal.ts';
import type { Invoice, InvoiceLine } from '#core/records/invoice.ts';
import type { InvoiceAccount } from '#core/records/invoiceReport.ts';
import { testClock } from '../../clock.ts';
import { taskId, who } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';
import { dayIn, startOfDay } from '../../zones.ts';

interface ByTimer {
  readonly account: InvoiceAccount;
  readonly invoice: Invoice;
  readonly timers: readonly InvoiceLine[];
  readonly contract_invoices: object;
}
interface ByTask extends ByTimer {
  readonly billable_task_timers: readonly InvoiceLine[];
  readonly not_billable_task_timers: readonly InvoiceLine[];
}

let server: Sandbox;
let mara: Ask;
beforeEach(async () => {
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z') });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

/**
 * Takes the id of a single timer or item, or that of a task's line, which stands for all the time
 * behind it.
 */
const save = (line: number, fields: Readonly<Record<string, unknown>>) =>
  mara(`POST invoice-timer/${line}/save`, fields);

/** Invoice 1008 is sent: 3.5 hours for one task in two timers, 4 hours for another, at $140. */
async function read() {
  const byTimer = await mara<ByTimer>('GET invoice/1008');
  const byTask = await mara<ByTask>('GET task_invoice/1008');
  const tasks = [...byTask.billable_task_timers, ...byTask.not_billable_task_timers];
  // Both views must come to the same subtotal. As this is checked on each read, every case below
  // proves it before and after its change.
  const totals = [byTimer.timers, [...byTask.timers, ...tasks]].map(subtotal);
  expect(totals[0]).toBe(totals[1]);
  return { lines: byTimer.timers, tasks, total: totals[0]! };
}

// The start is 3.5 × 140 + 4 × 140 = 1050. A rate of 99.99 makes the first part 349.97, and with
// 560 that is 909.97. One hour for the line makes 140 + 560 = 700, shared out by the timers' old
// lengths: 2 and 1.5 of 3.5 hours give 0.57 and 0.43.
it.each<[what: string, sent: Readonly<Record<string, unknown>>, total: number, behind: Partial<InvoiceLine>[]]>([
  ['the rate', { client_rate: 99.99 }, 909.97, [{ client_rate: 99.99 }, { client_rate: 99.99 }]],
  ['the hours', { invoice_duration: 3600 }, 700, [{ time: 0.57 }, { time: 0.43 }]],
  ['no hours', { invoice_duration: 0 }, 560, [{ time: 0 }, { time: 0 }]],
  ['the words', { invoice_notes: 'Moved' }, 1050, [{ invoice_notes: 'Moved' }, { invoice_notes: 'Moved' }]],
  ['the day', { report_at: '2026-07-01 04:00:00' }, 1050, [{ report_at: '2026-07-01 04:00:00' }, {}]],
  ['what is billed', { is_billable: false }, 560, [{ is_billable: false }, { is_billable: false }]],
  ['the task', { task_id: taskId(2) }, 1050, [{ task_id: taskId(2) }, { task_id: taskId(2) }]],
  ['that it is there', { invoice_id: '', real_invoice_id: '' }, 560, []],
])("a task's line changes for all time behind it: %s", async (_, sent, total, behind) => {
  const { lines, tasks } = await read();
  const line = tasks.find((row) => row.task_id === taskId(24))!;
  // Noted before the save, since a line moved to another task couldn't be found by this one
  // afterwards.
  const ids = lines.filter((row) => row.task_id === taskId(24)).map(({ id }) => id);
  expect(await save(line.id, sent)).toMatchObject({ http: 200 });
  const changed = await read();
  expect(changed.total).toBe(total);
  // An empty list means that none of the timers is left on the invoice, as the lengths of the
  // lists have to match too. An empty object accepts whatever its timer holds.
  expect(changed.lines.filter(({ id }) => ids.includes(id))).toMatchObject(behind);
});

it("names the time behind a task's line, and not what a contract's price covers there", async () => {
  const { records } = server;
  const [covered, hourly] = records.timers.filter((row) => row.invoice_id === '1008' && row.task_id === taskId(24));
  // Being covered takes two things: the timer names the contract, and the invoice bills that
  // contract's price. The row pushed next supplies the second, with the first billed contract as
  // its pattern.
  change(records.timers, covered!, { contract_id: 3, is_covered: true });
  records.billedContracts.push({
    ...records.billedContracts[0]!,
    id: 900,
    invoice_id: covered!.invoice_id!,
    contract_id: 3,
  });
  const { timers } = await mara<ByTimer>(`GET invoice/1008/task-timers/${taskId(24)}`);
  expect(timers.map(({ id }) => id)).toEqual([hourly!.id]);
});

it('keeps two lines of a task apart when they come to cost the same', async () => {
  const [first, second] = (await read()).lines.filter((row) => row.task_id === taskId(24));
  // Another rate gives the second timer a line of its own.
  await save(second!.id, { client_rate: 100 });
  const line = (await read()).tasks.find((row) => row.client_rate === 100)!;
  await save(line.id, { client_rate: 140 });
  // The rate is the old one again, but the hour must go to the second timer alone. Had the two
  // merged, it would have been split between them and the first timer's time would have changed.
  await save(line.id, { invoice_duration: 3600 });
  const { lines } = await read();
  expect(lines.find(({ id }) => id === first!.id)!.time).toBe(first!.time);
  expect(lines.find(({ id }) => id === second!.id)!.time).toBe(1);
});

it('lets the total and the fee of an open invoice follow its lines, until one of them is locked', async () => {
  const invoice = async () => (await mara<ByTimer>('GET invoice/1001')).invoice;
  const { id } = await invoice();
  // Contract 9 is billed at a fixed price, so a change to its time wouldn't move the total.
  const [line] = (await mara<ByTimer>('GET invoice/1001')).timers.filter((row) => row.contract_id !== 9);
  const sums = async () => {
    const { total, service_fee_amount } = await invoice();
    return [total, service_fee_amount];
  };
  await mara(`PUT invoices/${id}`, { id, service_fee_percent: 3, service_fee_flat: 0.3 });
  // The fee is reckoned so that 3 percent of everything paid, plus 0.30, leaves the total: (3020 +
  // 0.30) / 0.97 = 3113.71, of which 93.71 is the fee.
  expect(await sums()).toEqual([3020, 93.71]);
  await save(line!.id, { invoice_duration: 0 });
  // The line's 560 are gone from the total, and the fee is worked out anew from 2460.
  expect(await sums()).toEqual([2460, 76.39]);
  await mara(`PUT invoices/${id}`, { id, total: 1000, total_locked: true });
  await save(line!.id, { invoice_duration: 3600 });
  // A locked total ignores the line's new hour, but its fee still follows from it: 1000.30 / 0.97
  // = 1031.24.
  expect(await sums()).toEqual([1000, 31.24]);
  // $10.17 typed for all of it.
  await mara(`PUT invoices/${id}`, { id, total: 9.56, service_fee_amount: 0.61, total_locked: true });
  // Worked out from 9.56 the fee would be 0.60. The typed 0.61 has to stand, or the two wouldn't
  // add up to 10.17.
  expect(await sums()).toEqual([9.56, 0.61]);
  await mara(`PUT invoices/${id}`, { id, total_locked: false });
  // Unlocked, the total comes from the lines again: 2460 and one hour at 140.
  expect((await invoice()).total).toBe(2600);
  await mara(`PUT invoices/${id}`, { id, status: 'sent' });
  await save(line!.id, { invoice_duration: 0 });
  // A sent invoice keeps its total while its lines change. Opening it again brings the total up to
  // date, here to 2460.
  expect((await invoice()).total).toBe(2600);
  expect(await mara(`PUT invoices/${id}`, { id, status: 'open' })).toMatchObject({ invoices: { total: 2460 } });
  await mara(`PUT invoices/${id}`, { id, status: 'sent' });
  await save(line!.id, { invoice_duration: 3600 });
  await mara(`PUT invoice_lock/${id}/1`);
  // With the whole invoice locked, its lines, its total and its removal are refused, while its
  // status may still change.
  expect(await save(line!.id, { invoice_duration: 0 })).toMatchObject({ http: 409 });
  expect(await mara(`PUT invoices/${id}`, { id, total: 5 })).toMatchObject({ http: 409 });
  expect(await mara(`DELETE invoices/${id}`)).toMatchObject({ http: 409 });
  expect(await mara(`PUT invoices/${id}`, { id, status: 'paid' })).toMatchObject({ invoices: { status: 'paid' } });
  // The lines come to 2600 since the last hour was saved, but the lock holds the total at 2460
  // even when the invoice is open. Only lifting the lock lets it follow.
  expect(await mara(`PUT invoices/${id}`, { id, status: 'open' })).toMatchObject({ invoices: { total: 2460 } });
  await mara(`PUT invoice_lock/${id}/0`);
  expect((await invoice()).total).toBe(2600);
});

it('moves the due date with the date, and takes a total back with the status and the fee that it had', async () => {
  const invoice = async () => (await mara<ByTimer>('GET invoice/1008')).invoice;
  const { id, date, due_date } = await invoice();
  expect([date, due_date]).toEqual(['2026-08-02', '2026-09-02']);
  // Sending the same date twice must not push the due date twice, and going back must restore it.
  for (const day of ['2026-08-31', '2026-08-31', date]) await mara(`PUT invoices/${id}`, { id, date: day });
  expect((await invoice()).due_date).toBe(due_date);
  // The distance of 31 days is kept: from 2 August to 2 September, and from 31 August to 1
  // October.
  expect(await mara(`PUT invoices/${id}`, { id, date: '2026-08-31' })).toMatchObject({
    invoices: { due_date: '2026-10-01' },
  });

  await mara(`PUT invoices/${id}`, { id, service_fee_percent: 3 });
  const agreed = { total: 679.01, service_fee_amount: 20.99 }; // $700.00 typed for all of it
  await mara(`PUT invoices/${id}`, { id, ...agreed, total_locked: true });
  await mara(`PUT invoices/${id}`, { id, total_locked: false });
  // Neither locked nor sent any longer, the invoice takes its total from the lines, which come to
  // 1050.
  expect(await mara(`PUT invoices/${id}`, { id, status: 'open' })).toMatchObject({ invoices: { total: 1050 } });
  // Status, total and fee arrive in one request, and the typed amounts must outlast the change of
  // status. Three percent of 700 would be 21.00, so a fee of 20.99 shows that it wasn't worked out
  // anew.
  await mara(`PUT invoices/${id}`, { id, ...agreed, status: 'sent' });
  expect(await invoice()).toMatchObject({ ...agreed, status: 'sent' });
});

it("counts an item's day as the company does, also where days begin first", async () => {
  const { companies, companyUsers, invoiceItems } = server.records;
  const [company, owner] = [companies[0]!, companyUsers.find(({ id }) => id === who.mara)!];
  change(companies, company, { settings: { ...company.settings, timezone: '' } }); // then its owner's counts
  change(companyUsers, owner, { timezone: 'Pacific/Auckland' });
  const item = () => invoiceItems.find((row) => row.invoice_id === '1004')!;
  // An item stores a plain day but is shown as a moment, which the reader turns back into a day in
  // the account's time zone. Both must name the same day.
  const shown = async () => {
    const { account, timers } = await mara<ByTimer>('GET invoice/1004');
    return dayIn(account.timezone!, timers.find(({ id }) => id === item().id)!.report_at!);
  };
  expect(await shown()).toBe(item().date);
  // Midnight in Auckland on 15 January is still 14 January in UTC, so counting the day in UTC
  // would store the wrong one.
  await save(item().id, { report_at: startOfDay('Pacific/Auckland', '2026-01-15') });
  expect([item().date, await shown()]).toEqual(['2026-01-15', '2026-01-15']);
});

it("takes a contract's price off with the time that it covers, and nothing else", async () => {
  const { records } = server;
  const before = (await mara<ByTimer>('GET invoice/1001')).timers;
  const [covered, others] = [true, false].map((isIts) => before.filter((row) => (row.contract_id === 9) === isIts));
  // Only one of the covered timers is taken off, yet the price covers them together, so both must
  // leave with it.
  await save(covered![0]!.id, { invoice_id: '', real_invoice_id: '', contract_id: 9 });
  const { invoice, timers } = await mara<ByTimer>('GET invoice/1001');
  // The total falls from 3020 by the contract's 1800 to 1220.
  expect([timers, invoice.total]).toEqual([others, 1220]);
  const waiting = records.timers.filter(({ id }) => covered!.some((row) => row.id === id));
  // Both timers wait to be billed again and still name their contract.
  expect(waiting).toMatchObject([
    { invoice_id: null, contract_id: 9 },
    { invoice_id: null, contract_id: 9 },
  ]);
  expect(records.billedContracts.filter(({ contract_id }) => contract_id === 9)).toEqual([]);
});

it('shows a client what stands on paper, and nothing else', async () => {
  const nobody = await signIn(server);
  expect(await nobody('GET invoice_token/demo-invoice')).toMatchObject({ invoice_id: '1010' });
  const { invoice, timers } = await nobody<ByTimer>('GET temporary_invoice/demo-invoice');
  expect(subtotal(timers)).toBe(1800);
  expect(invoice).toMatchObject({ total: 1800, is_locked: true });
  // Searching the answer as text finds a field at any depth. The quotes and the colon keep "note"
  // from matching "notes".
  const answer = JSON.stringify(await nobody('GET temporary_invoice/demo-invoice'));
  const inside = ['notes', 'notes_display', 'note', 'duration', 'task', 'user', 'user_rate', 'user_payable', 'users'];
  const others = ['unpaid_invoices', 'contract_invoices', 'contract_name', 'email', 'company_user_id', 'created_at'];
  expect([...inside, ...others].filter((field) => answer.includes(`"${field}":`))).toEqual([]);
  expect(timers.map((line) => line.client_rate)).toEqual([null, null]);

  // Voiding closes the link. It then answers just like a token that never existed, so the reply
  // doesn't tell the two apart.
  await mara('PUT invoices/10', { id: 10, status: 'voided' });
  for (const request of [
    'GET invoice_token/demo-invoice',
    'GET temporary_invoice/demo-invoice',
    'GET invoice_token/x',
  ]) {
    expect(await nobody(request)).toMatchObject({ http: 404, message: 'This invoice link is no longer available.' });
  }
  // The owner does see the commission that the client's answer leaves out: 10 percent of 1800.
  expect(await mara('GET invoice/1001')).toMatchObject({
    contract_invoices: { 9: { commission_percent: 10, commission_amount: 180 } },
  });
});
