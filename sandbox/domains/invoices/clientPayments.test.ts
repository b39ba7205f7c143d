/*
 * Checks that money from clients adds up: what a payment received stays the sum of what its
 * invoices got and what is free, however its parts are applied, corrected, moved or deleted. Most
 * cases act through requests and then compare the sums of all payments with those of the demo
 * data, so a side effect on another payment shows as well. A part that is applied on an invoice
 * first gets a payment of its own, which goes once another payment takes the part over. The
 * remaining tests cover refusals, other companies and the CSV file.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { ClientPayment, InvoicePayment } from '#core/records/invoice.ts';
import { testClock } from '../../clock.ts';
import { clientId } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
let mara: Ask; // an owner
beforeEach(async () => {
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z') });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

/** What came in with each payment, what is applied of it, and which parts. */
const sums = async () => {
  // Keyed by payment id, each entry holds the received amount as text, the applied sum as a number
  // and the ids of the parts.
  const { client_payments } = await mara<{ client_payments: ClientPayment[] }>('GET client_payments');
  return Object.fromEntries(
    client_payments.map((row) => [
      row.id,
      [row.amount, row.invoice_payments_sum_amount, row.invoice_payments.map(({ id }) => id).join()],
    ]),
  );
};
/** Money for one invoice: the demo has 4 payments with 4 parts, so these become the fifth ones and so on. */
const apply = async (invoice_id: string, amount: number) =>
  (await mara<{ invoice_payments: InvoicePayment }>('POST invoice_payments', { invoice_id, amount })).invoice_payments;
/**
 * The amount is what stays free, not the whole: the server adds the named parts to it. Whatever is
 * in `more` replaces the defaults, the client included.
 */
const save = (id: number, amount: string, applied_invoice_ids: readonly number[], more: object = {}) =>
  mara<{ new_client_payment: ClientPayment }>('POST client_payments', {
    ...{ id, amount, applied_invoice_ids, client_id: clientId(2), type: 'ach' },
    ...more,
  });

// Each case names its steps and only those payments that differ from the demo afterwards.
it.each<[string, () => Promise<unknown>, object]>([
  ['nothing', async () => {}, {}],
  ['a new payment without parts', () => save(-1, '1000.00', []), { 5: ['1000.00', 0, ''] }],
  [
    'a new one whose parts were applied before',
    async () => {
      // 249.90 free with 300 and 450.10 make 1000.00. Payments 5 and 6, which came with these
      // parts, are gone, and the new one is 7 because both still existed when its id was chosen.
      await apply('1002', 300);
      await apply('1003', 450.1);
      await save(-1, '249.90', [6, 5]);
    },
    { 7: ['1000.00', 750.1, '5,6'] },
  ],
  ['a part that is not saved yet', () => apply('1002', 300), { 5: ['300.00', 300, '5'] }],
  [
    'a further part',
    async () => {
      // 50 free with the parts of 600 and 150 make 800.00.
      await apply('1008', 150);
      await save(2, '50', [3, 5]);
    },
    { 2: ['800.00', 750, '3,5'] },
  ],
  [
    'a save by a window that knows nothing of a part',
    async () => {
      // The last save knows only part 3 and so calls 200 free. 200 and 600 still make 800.00,
      // while part 5 stays applied and leaves 50 free.
      await apply('1008', 150);
      await save(2, '50', [3, 5]);
      await save(2, '200', [3], { check_no: 'A' });
    },
    { 2: ['800.00', 750, '3,5'] },
  ],
  [
    'a corrected part, and a deleted one',
    async () => {
      // The part shrinks from 600 to 500, so 300 are free of the same 800. Deleting part 4 leaves
      // all 900 of payment 3 free.
      await mara('PUT invoice_payments/update/3', { amount: 500 });
      await save(2, '300.00', [3]);
      await mara('DELETE invoice_payments/4');
      await save(3, '900', []);
    },
    { 2: ['800.00', 500, '3'], 3: ['900.00', 0, ''] },
  ],
  [
    'a payment of one invoice that turns out to be for two',
    async () => {
      // Saving payment 5 by itself makes it more than the shadow of its part: when that is
      // corrected to 200, the 500 received stay. The 300 that are free then go to a second
      // invoice.
      await apply('1007', 500);
      await save(5, '0.00', [5]);
      await mara('PUT invoice_payments/update/5', { amount: 200 });
      await apply('1003', 300);
      await save(5, '0.00', [5, 6]);
    },
    { 5: ['500.00', 500, '5,6'] },
  ],
  [
    'the same without its only part',
    async () => {
      // For the same reason the 500 outlast their only part and are free afterwards.
      await apply('1007', 500);
      await save(5, '0.00', [5]);
      await mara('DELETE invoice_payments/5');
    },
    { 5: ['500.00', 0, ''] },
  ],
  [
    'one with a refund among its parts, once that is deleted',
    async () => {
      // -50 and 20 make a payment of -30.00. It keeps that amount when the refund is deleted, with
      // 20 still applied.
      const parts = [await apply('1003', -50), await apply('1003', 20)];
      await save(-1, '0.00', [5, 6]);
      await mara(`DELETE invoice_payments/${parts[0]!.id}`);
    },
    { 7: ['-30.00', 20, '6'] },
  ],
  [
    'a refund that was saved by itself, and corrected on its invoice',
    async () => {
      // Unlike the 500 above, this amount follows its corrected part, from -70 to -50.
      await apply('1007', -70);
      await save(5, '0.00', [5]);
      await mara('PUT invoice_payments/update/5', { amount: -50 });
    },
    { 5: ['-50.00', -50, '5'] },
  ],
  ['a deleted payment', () => mara('DELETE delete/client_payments/1'), { 1: undefined }],
])('received is applied plus free after %s', async (_, change, changed) => {
  // Payment 3 has more applied than it received, 960 of 900, and payment 4 has no parts at all.
  const before = {
    1: ['1838.50', 1838.5, '1,2'],
    2: ['800.00', 600, '3'],
    3: ['900.00', 960, '4'],
    4: ['250.00', 0, ''],
  };
  await change();
  // toEqual takes a key with undefined for a missing one, which is how the last case says that
  // payment 1 is gone.
  expect(await sums()).toEqual({ ...before, ...changed });
  const ids = new Set(server.records.clientPayments.map(({ id }) => id));
  // No part may be left pointing at a payment that no longer exists.
  expect(server.records.invoicePayments.filter((part) => !ids.has(part.client_payment_id!))).toEqual([]);
});

it('names the parts of a payment with their invoices and clients, and of a new one none', async () => {
  const { new_client_payment: saved } = await save(2, '200.00', [3], { payment_note: 'Thanks' });
  const part = { id: 3, amount: 600, client: { id: clientId(2) } };
  // The check number wasn't sent, and the saved payment keeps its former one.
  expect(saved).toMatchObject({
    ...{ type: 'ach', check_no: 'ACH-55120', payment_note: 'Thanks', client: { id: clientId(2) } },
    invoice_payments: [{ ...part, invoice: { invoice_id: '1003' } }],
  });
  expect(await mara('GET applied_invoice_payments', { id: 2 })).toMatchObject({ invoice_payments: [part] });
  expect(await mara('GET applied_invoice_payments', { id: -1 })).toMatchObject({ invoice_payments: [] });
});

// The number after each name is the user who asks: 1 is the owner, 4 a member. The last one is the
// expected status.
it.each<[string, number, string, Readonly<Record<string, unknown>>, number]>([
  [
    "another payment's part",
    1,
    'POST client_payments',
    { id: 2, client_id: clientId(2), applied_invoice_ids: [1] },
    409,
  ],
  ['a part that is gone', 1, 'POST client_payments', { id: 2, client_id: clientId(2), applied_invoice_ids: [99] }, 409],
  [
    'another client while an invoice of the former one has a part',
    1,
    'POST client_payments',
    { id: 1, client_id: clientId(2), applied_invoice_ids: [1, 2] },
    422,
  ],
  ['a payment of nobody', 1, 'POST client_payments', { id: -1, amount: '5' }, 422],
  ['a payment that is gone', 1, 'POST client_payments', { id: 99, client_id: clientId(2) }, 404],
  ["an unknown payment's parts", 1, 'GET applied_invoice_payments', { id: 99 }, 404],
  ['parts of a cent', 1, 'POST client_payments', { id: -1, client_id: clientId(2), amount: '1.005' }, 422],
  ['a member', 4, 'GET client_payments', {}, 403],
  ['a member', 4, 'DELETE delete/client_payments/1', {}, 403],
])('refuses %s', async (_, user, request, sent, http) => {
  // The owner reads the sums before and after, also when a member asks, to show that a refusal
  // changes nothing.
  const before = await sums();
  expect(await (await signIn(server, user))(request, sent)).toMatchObject({ http });
  expect(await sums()).toEqual(before);
});

it('a payment of the wrong client goes to the one whose invoices it pays, and names what keeps it from others', async () => {
  const { clientPayments } = server.records;
  // Written straight into the records, as a request would refuse to give this payment to client 2.
  change(clientPayments, clientPayments[0]!, { client_id: clientId(2) });
  const give = (client: number) => save(1, '0', [1], { client_id: clientId(client) });
  // Only part 1 is named, yet the message lists both invoices: the parts that the payment already
  // has are checked too when its client changes.
  expect(await give(3)).toMatchObject({
    message:
      'Parts of this payment are on invoices 1004 and 1006, which Kestrel Trail Fund neither gets nor pays for. Delete these parts first.',
  });
  expect(await give(1)).toMatchObject({ new_client_payment: { client: { id: clientId(1) } } });
});

it("shows and changes nothing of another company's payments", async () => {
  await mara('POST set-current-company/102');
  expect(await sums()).toEqual({});
  // The id exists, but in another company, so it is answered like one that doesn't.
  expect(await mara('DELETE delete/client_payments/1')).toMatchObject({ http: 404 });
});

it('writes a file whose amounts add up to what came in', async () => {
  const { access_token } = await (
    await signIn(server)
  )('POST login', {
    email: 'user1@demo.test',
    password: 'demo-Pass1',
  });
  // Fetched directly with a token, as the test needs the raw text of the answer. Lines end in
  // CRLF.
  const file = async (client: string) => {
    const headers = { authorization: `Bearer ${String(access_token)}` };
    const response = await fetch(`${server.url}/api/invoice_payments/csv?client=${client}`, { headers });
    return (await response.text()).trim().split('\r\n');
  };
  // The payment of 800 takes two lines, 600 for invoice 1003 and 200 without an invoice.
  expect(await file(clientId(2))).toEqual([
    'Payment date,Client,Type,Check# / Txn ID,Invoice,Amount,Fee,Note',
    expect.stringContaining('ACH,ACH-55120,1003,600,,'),
    expect.stringContaining('ACH,ACH-55120,,200,,'),
  ]);
  // One heading and seven lines: payments 1, 2 and 3 take two each, the last of these for its -60,
  // and payment 4 takes one.
  expect(await file('')).toHaveLength(1 + 7);
});
