/*
 * Runs the invoicing requests against a sandbox that is started anew for each test, with a fixed
 * clock and one signed-in user. Most requests go through small helpers that create, read and list
 * for one client, and some checks look straight into `server.records`. The tests follow time,
 * contracts and items onto invoices and off them again, and check that nothing is billed twice.
 * Numbers such as 1013 and 1014 rely on that fresh start, as 1013 is the first one free.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Invoice, InvoiceLine, InvoiceNumber } from '#core/records/invoice.ts';
import type { Timer } from '#core/records/timer.ts';
import { testClock } from '../../clock.ts';
import { clientId } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';
import type { InvoiceRow } from './invoiceRecords.ts';

interface Document {
  readonly invoice: Invoice;
  readonly timers: readonly InvoiceLine[];
}

let server: Sandbox;
let mara: Ask;
beforeEach(async () => {
  // The fixed day lies in August 2026, the month that `AUGUST` spans, so the periods don't depend
  // on when the tests run.
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z') });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

const KESTREL = clientId(1);
/** Two hourly timers of Kestrel's: 0.75 and 1.25 hours at $140. */
const HOURS = [6, 7];
const AUGUST = { start: '2026-08-01', end: '2026-08-31' };

const nextNumber = async () => (await mara<{ invoice_id: InvoiceNumber }>('POST get_invoice_id')).invoice_id;
/**
 * Asks for a fresh number each time, because a refused invoice uses none up. `more` comes last and
 * can replace the period.
 */
const create = async (more: object) =>
  mara('POST invoice/create', { client: KESTREL, invoice_id: await nextNumber(), ...AUGUST, ...more });
const read = (number: string) => mara<Document>(`GET invoice/${number}`);
const group = (contract_id: number, timer_ids: number[] = []) => ({ contract_groups: [{ contract_id, timer_ids }] });
const twice = (id: number) => ({ contract_groups: [...group(id).contract_groups, ...group(id).contract_groups] });
const listed = () => mara<{ timers: Timer[]; contracts: object[] }>('POST invoiceable-timers', { client: [KESTREL] });
/**
 * A number that is no longer the next one gives a 409 too. Only the message shows that the refusal
 * is about something already billed.
 */
const onInvoice = (number: string) => expect.stringContaining(`on invoice ${number}`);

it('bills hours once, whichever of two windows is first', async () => {
  const number = await nextNumber();
  const sent = { client: KESTREL, invoice_id: number, timers: HOURS, ...AUGUST };
  // Both requests carry the same number and the same timers. Either may win, so the statuses are
  // sorted before they are compared.
  const answers = await Promise.all([mara('POST invoice/create', sent), mara('POST invoice/create', sent)]);
  expect(answers.map(({ http }) => http).sort()).toEqual([200, 409]);
  // Timer 10 is sent along with two billed ones, and the whole request is refused.
  expect(await create({ timers: [...HOURS, 10] })).toMatchObject({ http: 409, message: onInvoice(number) });
  const { invoice, timers } = await read(number);
  expect(timers.map(({ id, client_rate }) => [id, client_rate])).toEqual([
    [6, 140],
    [7, 140],
  ]);
  // 0.75 × 140 is 105 and 1.25 × 140 is 175, together 280.
  expect(invoice).toMatchObject({ status: 'open', total: 280, start_date: '2026-08-01', client: { id: KESTREL } });
});

it('bills the time of a voided invoice again, once', async () => {
  await create({ timers: HOURS });
  const { id } = (await read('1013')).invoice;
  await mara(`PUT invoices/${id}`, { id, status: 'voided' });
  expect((await listed()).timers.map((row) => row.id)).toEqual(expect.arrayContaining(HOURS));
  expect(await listed()).toMatchObject({ voided_amount: 280 });

  await create({ timers: [6] });
  expect((await listed()).timers.map((row) => row.id)).not.toContain(6);
  // Timer 6 took its 105 out of the voided 280, which leaves the 175 of timer 7.
  expect(await listed()).toMatchObject({ voided_amount: 175 });
  // Timer 7 is still free, but timer 6 is on 1014 now, and one billed timer is enough to refuse
  // both.
  expect(await create({ timers: HOURS })).toMatchObject({ http: 409, message: onInvoice('1014') });
  // Opening 1013 again would bill timer 6 twice. It stays voided and still shows both lines.
  expect(await mara(`PUT invoices/${id}`, { id, status: 'open' })).toMatchObject({ http: 409 });
  expect((await read('1013')).timers.map((line) => line.id)).toEqual(HOURS);
});

it("bills a contract's price once, with or without time, and covers what follows", async () => {
  // No timers are sent with the contract, so its price stands alone on the line, with a time of 0.
  await create(group(4));
  expect((await read('1013')).timers).toMatchObject([{ contract_id: 4, contract_amount: 4200, time: 0 }]);
  expect(await create(group(4))).toMatchObject({ http: 409, message: onInvoice('1013') });
  expect((await listed()).contracts).toContainEqual(expect.objectContaining({ id: 4, invoiced_invoice_id: '1013' }));

  const later = server.records.timers.filter((row) => row.contract_id === 4).map(({ id }) => id);
  await create({ timers: [...later, 6] });
  const { invoice, timers } = await read('1014');
  // The contract's price has been billed on 1013, so its later time adds nothing. The 105 is timer
  // 6 alone.
  expect(invoice.total).toBe(105);
  expect(timers.find((line) => line.id === later[0])).toMatchObject({ contract_amount: 0, client_rate: 0 });

  // Deleting the invoice that billed the price frees the contract for another one.
  await mara(`DELETE invoices/${(await read('1013')).invoice.id}`);
  expect((await listed()).contracts).toContainEqual(expect.objectContaining({ id: 4, invoiced_invoice_id: null }));
});

it('bills a retainer once for each month', async () => {
  const july = { start: '2026-07-01', end: '2026-07-31' };
  const answers = [july, AUGUST, AUGUST, { ...july, end: '2026-08-31' }].map((period) => ({ ...group(3), ...period }));
  const statuses = [];
  // One after the other, since each request needs the number left by the one before, and the order
  // decides which is refused. The last period spans July and August, both billed by then.
  for (const sent of answers) statuses.push((await create(sent)).http);
  expect(statuses).toEqual([200, 200, 409, 409]);
});

it('bills what is no tracked time like hours, and gives it back', async () => {
  const [item] = (await listed()).timers.filter((row) => row.is_item);
  expect(item).toMatchObject({ client_rate: 175, invoice_time_rounded: 1, duration: 0, effective_contract_id: null });
  await mara('POST invoice/add-timers/1001', { timers: [item!.id, 6], ...AUGUST });
  // The invoice stood at 3020. The item adds one hour at 175 and timer 6 adds 105.
  expect((await read('1001')).invoice.total).toBe(3020 + 175 + 105);
  // An empty invoice id takes the line off, and only the item's 175 goes with it.
  await mara(`POST invoice-timer/${item!.id}/save`, { invoice_id: '', real_invoice_id: '' });
  expect((await read('1001')).invoice.total).toBe(3020 + 105);
  expect((await listed()).timers.map((row) => row.id)).toContain(item!.id);
});

// Each case starts from a total of 700 and adds the 280 of `HOURS`, which makes 980 where the
// total is raised. The fee of 20 is 2 percent of the 1000 that both make together. The open
// invoice ignores the 700 and is summed from its lines.
it.each<[what: string, invoice: Partial<InvoiceRow>, sent: object, after: Partial<InvoiceRow>]>([
  [
    'a paid one is "sent" again',
    { status: 'paid', paid_at: '2026-08-01 09:00:00' },
    {},
    { total: 980, status: 'sent', paid_at: null },
  ],
  [
    'an agreed total stays, and with it what was paid',
    { status: 'paid', total_locked: true },
    {},
    { total: 700, status: 'paid' },
  ],
  [
    'or is raised, with its fee',
    { total_locked: true, service_fee_percent: 2 },
    { raise_total: true },
    { total: 980, service_fee_amount: 20 },
  ],
  ['an open one comes to its lines, whatever is sent', {}, { raise_total: true }, { total: 1015 }],
])('adds to invoices, once: %s', async (_, invoice, sent, after) => {
  const row = () => server.records.invoices.find(({ invoice_id }) => invoice_id === '1007')!;
  // The case's own fields come last, so they replace the open, unlocked state set here.
  change(server.records.invoices, row(), { status: 'open', total: 700, total_locked: false, ...invoice });
  await mara('POST invoice/add-timers/1007', { timers: HOURS, ...AUGUST, ...sent });
  expect(row()).toMatchObject(after);
  expect(await mara('POST invoice/add-timers/1007', { timers: HOURS, ...AUGUST, ...sent })).toMatchObject({
    http: 409,
  });
  // The refused repeat must leave the total and status as the first request made them.
  expect(row()).toMatchObject(after);
});

// Every request gets the August period as well, so none is refused for want of one. 1013 is the
// next free number, which leaves what is sent with it as the reason.
it.each<[what: string, request: string, sent: object, http: number]>([
  ['a number that somebody has', 'POST invoice/create', { client: KESTREL, invoice_id: '1001', timers: HOURS }, 409],
  ['a number ahead', 'POST invoice/create', { client: KESTREL, invoice_id: '1020', timers: HOURS }, 409],
  ['nothing', 'POST invoice/create', { client: KESTREL, invoice_id: '1013' }, 422],
  ['a contract twice', 'POST invoice/create', { client: KESTREL, invoice_id: '1013', ...twice(4) }, 422],
  ['time that runs', 'POST invoice/create', { client: KESTREL, invoice_id: '1013', timers: [1] }, 409],
  ["another client's time", 'POST invoice/create', { client: KESTREL, invoice_id: '1013', timers: [3] }, 409],
  ["another client's contract", 'POST invoice/create', { client: KESTREL, invoice_id: '1013', ...group(5) }, 409],
  ['time that nobody tracked', 'POST invoice/create', { client: KESTREL, invoice_id: '1013', timers: [9999] }, 404],
  ['more on a locked invoice', 'POST invoice/add-timers/1006', { timers: HOURS }, 409],
  ['more on a voided one', 'POST invoice/add-timers/1005', { timers: HOURS }, 409],
  ['more on none', 'POST invoice/add-timers/1013', { timers: HOURS }, 404],
])('refuses %s', async (_, request, sent, http) => {
  expect(await mara(request, { ...sent, ...AUGUST })).toMatchObject({ http, message: expect.stringMatching(/\.$/) });
  // Timer 6 is among the `HOURS` sent in many of these cases, and a refusal must not leave it
  // billed.
  expect(server.records.timers.find(({ id }) => id === 6)!.invoice_id).toBeNull();
});
