/*
 * Sends invoice requests as four people who may not make them, and checks that they neither change
 * anything nor find out what exists. Each request goes out twice, once with an id the agency has
 * and once with one it lacks, and both answers must be the same. The cases share one server, and
 * each compares its records with a copy taken just before.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { AGENCY, clientId, projectId, taskId } from '../../demoIds.ts';
import { type Ask, askWith, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';
import { FIRST_ITEM } from './lineIds.ts';

let server: Sandbox;
/** Somebody signed out, a member, a client's guest and the owner of another company. */
let others: readonly Ask[];
// Registering gives a token that only the last of the four uses, so "nobody" stays signed out. The
// order here is that of the expected status codes below.
beforeAll(async () => {
  server = await startSandbox();
  const nobody = await signIn(server);
  const account = { name: 'Rhea', email: 'rhea@rival.test', company: 'Rival', password: 'Pass-word1' };
  const session = await nobody('POST register', { ...account, confirm_password: account.password });
  others = [nobody, await signIn(server, 4), await signIn(server, 6), askWith(server, session.access_token)];
});
afterAll(() => server.close());

/**
 * Number and row id mean the same invoice, 1000 + 7, as some routes take one and some the other.
 * No demo payment is applied to it, so payments are no reason to refuse its deletion.
 */
const NUMBER = '1007';
const ROW = 7;
const TIMER = 1;
const nothing = { timers: [], contract_groups: [] };

// With what each names in the agency, "@" in the path, and with the rest that it sends.
it.each<[request: string, known: string | number, sent?: (id: unknown) => object]>([
  ['GET invoice/@', NUMBER],
  ['GET task_invoice/@', NUMBER],
  [`GET invoice/@/task-timers/${taskId(16)}`, NUMBER],
  ['GET invoice-messages/@', NUMBER],
  ['POST invoice-messages', NUMBER, (invoice_id) => ({ invoice_message: { invoice_id, message: 'Hello' } })],
  [
    'POST invoices/@/send',
    NUMBER,
    () => ({ clientEmail: 'a@b.test', subject: 'S', fileName: 'demo/northlight-logo.png' }),
  ],
  ['POST quickbooks/sync-invoice/@', NUMBER],
  ['POST invoice/add-timers/@', NUMBER, () => ({ ...nothing, timers: [TIMER] })],
  ['POST invoice_payments', NUMBER, (invoice_id) => ({ invoice_id, amount: '5' })],
  ['PUT invoice_payments/update/@', 1, () => ({ amount: '5' })],
  ['DELETE invoice_payments/@', 1],
  ['GET applied_invoice_payments', 1, (id) => ({ id })],
  ['POST client_payments', 1, (id) => ({ id, client_id: clientId(1), amount: '5' })],
  ['DELETE delete/client_payments/@', 1],
  ['PUT invoices/@', ROW, () => ({ status: 'paid' })],
  ['PATCH invoices/@', ROW, () => ({ attribute: 'note', value: 'x' })],
  ['DELETE invoices/@', ROW],
  ['PUT invoice_lock/@/1', ROW],
  ['PUT invoice/@/sync-total', ROW, () => ({ total: 1 })],
  ['POST invoice/@/save', ROW, () => ({ display_mode: 'task' })],
  ['POST invoice-timer/@/save', 27, () => ({ invoice_notes: 'x' })],
  ['POST invoice/create', clientId(1), (client) => ({ ...nothing, client, invoice_id: NUMBER, timers: [TIMER] })],
  ['POST invoiceable_items', projectId(1), (project_id) => ({ item: { project_id, invoice_amount: '5' } })],
  ['DELETE invoiceable_items/@', FIRST_ITEM + 6],
  ['POST store_recurring_items', projectId(1), (project_id) => ({ project_id, cost: '5' })],
  ['PUT delete_recurring_items/@', 1],
  ['POST recurring_items/add_timers', 1, (id) => ({ recurring_item_ids: [id] })],
  ['PUT companies/@/invoice-settings', AGENCY],
])('%s changes nothing for others, who learn nothing of it', async (request, known, sent = () => ({})) => {
  const { invoices, invoicePayments, clientPayments, invoiceItems, recurringItems, timers, companies, messages } =
    server.records;
  // A deep copy, since a row changed in place would otherwise be compared with itself.
  const before = structuredClone({
    invoices,
    invoicePayments,
    clientPayments,
    invoiceItems,
    recurringItems,
    timers,
    companies,
    messages,
  });
  // Only the leading letters and digits of a string are replaced: "1007" becomes "99999999", while
  // an id with a hyphen keeps what follows it and so still looks like one.
  const unknown = typeof known === 'number' ? 9_999_999 : known.replace(/^\w+/, '99999999');
  const answers = others.map((ask) =>
    Promise.all([known, unknown].map((id) => ask(request.replace('@', String(id)), { ...sent(id) }))),
  );
  const refusals = await Promise.all(answers);
  // A different message or status for the known id would tell that it exists.
  for (const [one, other] of refusals) expect(one).toEqual(other);
  // One answer of each pair is enough, as both are equal by now. The other company's owner has the
  // right role, so the refusal is 404, as for an invoice that does not exist.
  expect(refusals.map(([one]) => one!.http)).toEqual([401, 403, 403, 404]);
  expect(server.records).toMatchObject(before);
});
