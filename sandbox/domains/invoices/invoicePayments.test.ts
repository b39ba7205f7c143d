/*
 * Makes, changes and deletes payments as an owner and checks that the invoice, the client's
 * payments and the home page agree afterwards. Each test gets a new sandbox, so payments made in
 * one don't show in the next, and tests may compare with the demo records directly.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Invoice, InvoicePayment } from '#core/records/invoice.ts';
import type { OwnerSummary } from '#core/records/ownerSummary.ts';
import { testClock } from '../../clock.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
let mara: Ask; // an owner
beforeEach(async () => {
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z') });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

const paymentsOf = async (number: string) =>
  (await mara<{ invoice: Invoice }>(`GET invoice/${number}`)).invoice.payments.map(({ amount }) => amount);
/**
 * Fields given by a test replace these defaults. A refusal comes back as an answer with its http
 * status instead of being thrown, which the last test relies on.
 */
const pay = (fields: object) =>
  mara<{ invoice_payments: InvoicePayment }>('POST invoice_payments', {
    invoice_id: '1002',
    type: 'ach',
    check_date: '2026-08-04',
    ...fields,
  });
const summary = async () => (await mara<OwnerSummary>('GET home/owner-summary')).sections;

it('counts a payment for its invoice, its client and the home page, until it is deleted', async () => {
  // Taken before the payment, so the check below works on the difference and not on a fixed debt.
  const owed = (await summary()).past_due[0]!.total_owed!;
  // Amounts are sent as text and come back as numbers, and the check number loses its spaces.
  const { invoice_payments: made } = await pay({ amount: '500.25', fee: '1.10', check_no: ' A-1 ' });
  expect(made).toMatchObject({ amount: 500.25, fee: 1.1, check_no: 'A-1', client: { name: expect.any(String) } });
  expect((await summary()).past_due[0]!.total_owed).toBe(owed - 500.25);

  // Sends the whole record back, with a different invoice in it. The update must ignore that: the
  // payment still stands on 1002 below.
  const change = { ...made, amount: 770, invoice_id: 2 };
  await mara(`PUT invoice_payments/update/${made.id}`, change);
  expect(await paymentsOf('1002')).toEqual([770]);
  // The client's own payment has to follow the change, and takes its date from the check date.
  const receipt = server.records.clientPayments.at(-1);
  expect(receipt).toMatchObject({ id: made.client_payment_id, amount: 770, payment_date: '2026-08-04' });
  expect(await summary()).toMatchObject({
    past_due: [],
    since_last_login: { totals: { payments: expect.any(Number) } },
  });

  await mara(`DELETE invoice_payments/${made.id}`);
  expect(await paymentsOf('1002')).toEqual([]);
  expect(server.records.clientPayments).not.toContain(receipt);
});

it('never gives the id of a deleted payment again: another window may still show it, and delete it there', async () => {
  // The last rows hold the ids that the next ones continue from. Both are deleted first, so ids
  // derived from the remaining rows alone would repeat them.
  const [receipts, parts] = [server.records.clientPayments.at(-1)!.id, server.records.invoicePayments.at(-1)!.id];
  await mara(`DELETE delete/client_payments/${receipts}`);
  await mara(`DELETE invoice_payments/${parts}`);
  for (const later of [1, 2]) {
    const { invoice_payments: made } = await pay({ amount: 770 });
    expect([made.client_payment_id, made.id]).toEqual([receipts + later, parts + later]);
    await mara(`DELETE invoice_payments/${made.id}`);
  }
});

it('takes money back with a minus, and leaves what a client has paid for several invoices', async () => {
  await pay({ amount: '-70' });
  expect(await paymentsOf('1002')).toEqual([-70]);
  // Deleting puts a new array in place of the old one, so this variable still holds the rows from
  // before.
  const receipts = server.records.clientPayments;
  await mara('DELETE invoice_payments/1');
  expect(server.records.clientPayments).toEqual(receipts);
});

it('lists a sent invoice as unpaid beside the others of its client until nothing is left to pay', async () => {
  const unpaid = async () => {
    const beside = await mara<{ unpaid_invoices: readonly Pick<Invoice, 'invoice_id'>[] }>('GET invoice/1007');
    return beside.unpaid_invoices.map(({ invoice_id }) => invoice_id);
  };
  expect(await unpaid()).toEqual(['1003', '1012']);
  // The two payments come to 450. After the first, one cent is open, and that is enough to keep
  // the invoice listed.
  await pay({ invoice_id: '1003', amount: 449.99 });
  expect(await unpaid()).toEqual(['1003', '1012']);
  await pay({ invoice_id: '1003', amount: 0.01 });
  expect(await unpaid()).toEqual(['1012']);
});

// The last case has a valid amount, so only the unknown invoice can be the reason for its refusal.
it.each([
  ['nothing', { amount: 0 }, 422],
  ['parts of a cent', { amount: '1.005' }, 422],
  ['an invoice that is not there', { amount: 5, invoice_id: '77' }, 404],
])('refuses a payment of %s', async (_, fields, status) => {
  expect(await pay(fields)).toMatchObject({ http: status });
});
