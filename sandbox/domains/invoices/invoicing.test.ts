import { afterEach, beforeEach, expect, it } from 'vitest';
import { subtotal } from '#core/lib/invoices/invoiceTotal.ts';
import type { Invoice, InvoiceLine, InvoiceNumber } from '#core/records/invoice.ts';
import type { Timer } from '#core/records/timer.ts';
import { testClock } from '../../clock.ts';
import { clientId } from '../../demoIds.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

interface Document {
  readonly invoice: Invoice;
  readonly timers: readonly InvoiceLine[];
}

let server: Sandbox;
let mara: Ask;
beforeEach(async () => {
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z') });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

const KESTREL = clientId(1);
/** Two hourly timers of Kestrel's: 0.75 and 1.25 hours at $140. */
const HOURS = [6, 7];
const AUGUST = { start: '2026-08-01', end: '2026-08-31' };

const nextNumber = async () => (await mara<{ invoice_id: InvoiceNumber }>('POST get_invoice_id')).invoice_id;
const create = async (more: object) =>
  mara('POST invoice/create', { client: KESTREL, invoice_id: await nextNumber(), ...AUGUST, ...more });
const read = (number: string) => mara<Document>(`GET invoice/${number}`);
const group = (contract_id: number, timer_ids: number[] = []) => ({ contract_groups: [{ contract_id, timer_ids }] });
const waiting = async () => {
  const { timers } = await mara<{ timers: Timer[] }>('POST invoiceable-timers', { client: [KESTREL] });
  return timers.filter((row) => !row.invoice_id).map(({ id }) => id);
};

it('bills hours once, whichever of two windows is first', async () => {
  const number = await nextNumber();
  const sent = { client: KESTREL, invoice_id: number, timers: HOURS, ...AUGUST };
  const answers = await Promise.all([mara('POST invoice/create', sent), mara('POST invoice/create', sent)]);
  expect(answers.map(({ http }) => http).sort()).toEqual([200, 409]);
  expect(await create({ timers: [...HOURS, 10] })).toMatchObject({
    http: 409,
    message: expect.stringContaining(`on invoice ${number}`),
  });
  const { invoice, timers } = await read(number);
  expect(timers.map(({ id, client_rate }) => [id, client_rate])).toEqual([
    [6, 140],
    [7, 140],
  ]);
  expect(invoice).toMatchObject({ status: 'open', total: 280, start_date: '2026-08-01', client: { id: KESTREL } });
  expect(subtotal(timers)).toBe(280);
});

it('bills the time of a voided invoice again, once', async () => {
  await create({ timers: HOURS });
  const { id } = (await read('1013')).invoice;
  await mara(`PUT invoices/${id}`, { id, status: 'voided' });
  expect(await waiting()).toEqual(expect.arrayContaining(HOURS));
  expect(await mara('POST invoiceable-timers', { client: [KESTREL] })).toMatchObject({ voided_amount: 280 });

  await create({ timers: [6] });
  expect(await waiting()).not.toContain(6);
  expect(await create({ timers: HOURS })).toMatchObject({ http: 409 });
  expect(await mara(`PUT invoices/${id}`, { id, status: 'open' })).toMatchObject({ http: 409 });
  expect((await read('1013')).timers.map((line) => line.id)).toEqual(HOURS);
  expect((await read('1014')).timers.map((line) => line.id)).toEqual([6]);
});

it("bills a contract's price once, with or without time, and covers what follows", async () => {
  await create(group(4));
  expect((await read('1013')).timers).toMatchObject([{ contract_id: 4, contract_amount: 4200, time: 0 }]);
  expect(await create(group(4))).toMatchObject({ http: 409, message: expect.stringContaining('on invoice 1013') });

  const later = server.records.timers.filter((row) => row.contract_id === 4).map(({ id }) => id);
  await create({ timers: [...later, 6] });
  const { invoice, timers } = await read('1014');
  expect(invoice.total).toBe(105);
  expect(timers.find((line) => line.id === later[0])).toMatchObject({ contract_amount: 0, client_rate: 0 });
});
