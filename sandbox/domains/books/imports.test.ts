/*
 * Runs the QuickBooks import against a sandbox server, through the same requests that a signed-in
 * owner sends, and checks both the answers and the stored records. Tests preview a kind, commit
 * rows of that preview or run a sync, then look at what was created, linked, skipped or refused.
 * Several change the demo books in server.records first to set up a case. The recurring theme is
 * that nothing comes in twice, and that what was deleted here returns by a chosen import but not
 * by a sync.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { TransactionSearch } from '#core/records/accounting.ts';
import type { Expense } from '#core/records/expense.ts';
import type { ClientPayment, Invoice } from '#core/records/invoice.ts';
import { testClock } from '../../clock.ts';
import { clientId, projectId } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

/**
 * Both are replaced before each test, so changes to the records don't reach the next one.
 */
let server: Sandbox;
let mara: Ask; // an owner
beforeEach(async () => {
  // The clock is fixed, so that answers that depend on the date stay the same.
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z') });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

/**
 * Loose on purpose: the columns differ by kind, and tests send rows back altered.
 */
type Row = Readonly<Record<string, unknown>>;
interface Preview {
  readonly rows: readonly Row[];
  readonly stats: Readonly<Record<string, number>>;
  readonly pagination?: { readonly has_more: boolean; readonly next_cursor: number | null };
}

const preview = (kind: string, sent = {}) => mara<Preview>(`GET quickbooks/import/${kind}/preview`, sent);
const commit = (kind: string, rows: readonly Row[]) => mara(`POST quickbooks/import/${kind}/commit`, { rows });
/**
 * Commits the preview's rows as they came. A refusal is returned as an answer with its http
 * status, so callers can expect that too.
 */
const importAll = async (kind: string) => commit(kind, (await preview(kind)).rows);

// The order matters: an invoice waits for its customer and a payment for its invoice, so each
// commit clears what blocked the next kind.
it('imports customers, invoices and payments in turn, each once, and to the cent', async () => {
  expect((await preview('customers')).stats).toEqual({ fetched: 4, already_linked: 2, name_collision: 1 });
  expect((await preview('invoices')).stats).toEqual({ fetched: 3, already_imported: 1, customer_not_linked: 1 });
  // Of three payments, one is applied to no invoice, and one belongs to an invoice that isn't here
  // yet.
  const blocked = { fetched: 3, already_imported: 0, standalone_skipped: 1, invoice_not_imported: 1 };
  expect((await preview('payments')).stats).toEqual(blocked);

  const edited = { name: 'Saltmarsh', email: 'new@saltmarsh.demo.test' };
  // The first becomes a new client under an edited name; the second is linked to a client that
  // exists.
  const customers = [
    { qb_id: 'C-31', ...edited },
    { qb_id: 'C-33', link_to: clientId(8) },
  ];
  expect(await commit('customers', customers)).toMatchObject({ totals: { created: 1, linked: 1 } });
  // The same choice again creates and links nothing.
  expect(await commit('customers', customers)).toMatchObject({ totals: { created: 0, linked: 0 } });
  // The edited name and email are kept, while the address, which wasn't sent, comes from
  // QuickBooks.
  expect(server.records.clients.at(-1)).toMatchObject({ ...edited, address1: '4 Kiln Lane', city: 'Portland' });

  const { rows: invoices } = await preview('invoices');
  // The rows go back with a false total and date. The invoice below still has 1680 and 2026-04-07,
  // so those values are taken from the books and not from the request.
  const changed = invoices.map((row) => ({ ...row, total: 1, date: '2020-01-01' }));
  expect(await commit('invoices', changed)).toMatchObject({ totals: { created: 2 } });
  const { rows: payments } = await preview('payments');
  expect(await commit('payments', payments)).toMatchObject({ totals: { created: 2 } });
  // Rows of an old preview are harmless once they are in: they are filtered out, not refused.
  expect(await commit('invoices', invoices)).toMatchObject({ totals: { created: 0 } });
  expect(await commit('payments', payments)).toMatchObject({ totals: { created: 0 } });

  const { invoice, timers } = await mara<{ invoice: Invoice; timers: Row[] }>('GET invoice/0987');
  expect(invoice).toMatchObject({ status: 'paid', total: 1680, date: '2026-04-07', payments: [{ amount: 1680 }] });
  // The two lines, 1400 and 280, add up to the total of 1680.
  expect(timers.map((line) => line.client_rate)).toEqual([1400, 280]);
  const { client_payments } = await mara<{ client_payments: ClientPayment[] }>('GET client_payments');
  // One receipt for the one payment. Its own amount comes as text, the sum applied to invoices as
  // a number.
  expect(client_payments.filter(({ invoice_payments }) => invoice_payments[0]?.invoice_id === '0987')).toMatchObject([
    { amount: '1680.00', invoice_payments_sum_amount: 1680, client: { id: clientId(1) } },
  ]);
  // No payment came for this one, so it stays sent. It belongs to the client created above, under
  // the edited name.
  expect(await mara('GET invoice/0991')).toMatchObject({ invoice: { status: 'sent', client: { name: 'Saltmarsh' } } });
});

it('keeps a payment of two invoices one, whichever part comes first, or again', async () => {
  const { quickbooks } = server.records;
  const { payments } = quickbooks[0]!;
  // Makes a second part of the same payment, for an invoice that is here already. The first part
  // still waits for its own.
  const second = { ...payments[1]!, qb_invoice_id: 'I-655', amount: 12.5 };
  change(quickbooks, quickbooks[0]!, { payments: [payments[1]!, second] });
  // Gives the number of receipts, then the amount of the last one and how much of it is applied to
  // invoices. A count that stays at 5 shows that no second receipt was made.
  const latest = async () => {
    const { client_payments } = await mara<{ client_payments: ClientPayment[] }>('GET client_payments');
    const { amount, invoice_payments_sum_amount } = client_payments.at(-1)!;
    return [client_payments.length, amount, invoice_payments_sum_amount];
  };
  expect(await importAll('payments')).toMatchObject({ http: 409 }); // one waits for its invoice
  // Brings in just the part of 12.50, so the receipt starts with that amount.
  await commit('payments', (await preview('payments')).rows.slice(1));
  expect(await latest()).toEqual([5, '12.50', 12.5]);
  // The sync brings the missing invoice before the payments, so the part of 1680 can follow. The
  // receipt grows from 12.50 to 1692.50.
  await mara('POST quickbooks/sync');
  expect(await latest()).toEqual([5, '1692.50', 1692.5]);

  // The part added last is the one of 1680. Deleting it leaves the receipt at 1692.50 with 12.50
  // applied, and the next sync doesn't bring it back.
  await mara(`DELETE invoice_payments/${server.records.invoicePayments.at(-1)!.id}`);
  await mara('POST quickbooks/sync');
  expect(await latest()).toEqual([5, '1692.50', 12.5]);
  // A chosen import does. The receipt keeps its 1692.50, because the two parts add up to just
  // that.
  await importAll('payments');
  expect(await latest()).toEqual([5, '1692.50', 1692.5]);
});

it('makes no second invoice of one that both sides have, nor a second payment, and asks about another of its number', async () => {
  const { records } = server;
  const books = records.quickbooks[0]!;
  const [invoice, payment] = [books.invoices[0]!, books.payments[0]!];
  // Varies the first invoice of the books, so that the cases differ just in id, number, customer
  // and total.
  const booked = (qb_id: string, invoice_number: string, qb_customer_id: string, total: number) => {
    return { ...invoice, qb_id, invoice_number, qb_customer_id, total };
  };
  // The first two invoices match ones that are here. The other two share a number with an invoice
  // here but aren't the same: one is voided, and one has a total of 1000 against 1050.
  change(records.quickbooks, books, {
    customerLinks: [...books.customerLinks, { qb_id: 'C-40', client_id: clientId(9) }],
    invoices: [
      booked('I-901', '1004', 'C-12', 1548.5),
      booked('I-902', '1009', 'C-40', 495.15), // with the fee
      booked('I-903', '1005', 'C-15', 480), // voided here
      booked('I-904', '1008', 'C-12', 1000),
    ],
    payments: [{ ...payment, qb_payment_id: 'P-1', qb_invoice_id: 'I-901', amount: 1548.5, check_no: null }],
  });
  // A deep copy, since the sync changes the records that it's compared with.
  const before = structuredClone(records.invoices);
  const { rows, stats } = await preview('invoices');
  // Matches count as already imported before anything has been linked.
  expect(stats).toMatchObject({ fetched: 4, already_imported: 2 });
  expect(rows.map((row) => row.same_number)).toEqual([
    { client_name: 'Alder Bakery', total: 480, status: 'voided' },
    { client_name: 'Kestrel Outdoors', total: 1050, status: 'sent' },
  ]);
  // The payment matches one recorded here by hand, so there is nothing to offer.
  expect((await preview('payments')).rows).toEqual([]);

  // The sync links the matches and leaves the shared numbers for an owner to decide.
  expect(await mara('POST quickbooks/sync')).toMatchObject({
    phases: { invoices: { created: 0, linked: 2, skipped_same_number: 2 }, payments: { created: 0, linked: 1 } },
  });
  const ids = new Map([
    ['1004', 'I-901'],
    ['1009', 'I-902'],
  ]);
  // Linking may fill in the QuickBooks id and nothing else, so the other fields have to equal the
  // copy.
  const linked = before.map((row) => {
    return { ...row, quickbooks_invoice_id: ids.get(row.invoice_id) ?? row.quickbooks_invoice_id };
  });
  expect(records.invoices).toEqual(linked);
  // Still one payment: the one from QuickBooks was linked to it, not added.
  expect(await mara('GET invoice/1004')).toMatchObject({ invoice: { payments: [{ amount: 1548.5 }] } });
  // Chosen by an owner, the invoice does come in. Its number 1008 is taken, so it gets the next
  // one, 1013.
  expect(await commit('invoices', rows.slice(1))).toMatchObject({ totals: { created: 1 } });
  expect(records.invoices.at(-1)).toMatchObject({ invoice_id: '1013', total: 1000, quickbooks_invoice_id: 'I-904' });
});

it.each([
  ['its client', 1],
  ['a client who bills through that one', 3],
])('applies a check of %s that was written down and not applied yet, and counts it once', async (_, payer) => {
  const { quickbooks, clients } = server.records;
  // Client 3 bills through client 1, so a check from either can pay the invoices of client 1.
  change(
    clients,
    clients.find(({ id }) => id === clientId(3))!,
    { billable_client_id: clientId(1) },
  );
  const [imported, other] = quickbooks[0]!.payments;
  const part = { ...other!, type: 'check', check_no: '777' } as const;
  // One check for two invoices, with parts of 1680 and 20 that add up to the 1700 written down
  // below.
  const payments = [part, { ...part, qb_invoice_id: imported!.qb_invoice_id, amount: 20 }];
  change(quickbooks, quickbooks[0]!, { payments });
  // Recorded before the sync, with a # in front of the number that QuickBooks doesn't have. The
  // two still have to be taken for the same check.
  await mara('POST client_payments', { id: -1, client_id: clientId(payer), amount: 1700, check_no: '#777' });
  const count = server.records.clientPayments.length;
  expect(await mara('POST quickbooks/sync')).toMatchObject({ phases: { payments: { created: 2 } } });
  // Two parts were created, but no receipt: both were applied to the check that was there.
  expect(server.records.clientPayments).toHaveLength(count);
  const { client_payments } = await mara<{ client_payments: ClientPayment[] }>('GET client_payments');
  expect(client_payments.at(-1)).toMatchObject({ amount: '1700.00', invoice_payments_sum_amount: 1700 });
});

it.each([
  ['expenses', 'QB-5131'],
  ['expenses', 'QB-5052'],
  ['bill-payments', 'B-211'],
])('brings a deleted one of the %s back by a review alone', async (kind, id) => {
  const count = () => server.records.expenses.filter((row) => row.quickbooks_expense_id === id).length;
  // Brings in whatever is new first, so that the deleted row is the one thing left for importAll
  // to create.
  await mara('POST quickbooks/sync');
  expect(count()).toBe(1);
  await mara(`DELETE expenses/${server.records.expenses.find((row) => row.quickbooks_expense_id === id)!.id}`);
  // The id was noted as imported, so the sync passes over it though no row carries it now.
  expect(await mara('POST quickbooks/sync')).toMatchObject({ phases: { expenses: { created: 0 } } });
  expect(count()).toBe(0);
  expect(await importAll(kind)).toMatchObject({ totals: { created: 1 } });
  expect(count()).toBe(1);
});

it('knows what was billed of a charge that was deleted and comes back, also by parts of its parts, and twice', async () => {
  const { records } = server;
  const here = () => records.expenses.find((row) => row.quickbooks_expense_id === 'QB-5120');
  // Splits an expense into parts by cost and returns the ids of the parts.
  const split = async (id: number, project: number, ...costs: number[]) => {
    const splits = costs.map((expense) => ({ expense, project_id: projectId(project), client_id: clientId(project) }));
    return (await mara<{ children: Expense[] }>(`POST expenses/${id}/split`, { splits })).children.map((row) => row.id);
  };
  // Checks that the preview marks the charge as deleted here, commits it, and returns the row as
  // the expense list shows it.
  const returned = async () => {
    const rows = (await preview('expenses')).rows.filter(({ qb_id }) => qb_id === 'QB-5120');
    expect(rows).toMatchObject([{ deleted_here: true }]);
    expect(await commit('expenses', rows)).toMatchObject({ totals: { created: 1 } });
    return (await mara<{ rows: Expense[] }>('GET expenses')).rows.find(
      (row) => row.quickbooks_expense_id === 'QB-5120',
    );
  };
  // The charge of 64.20 becomes 24.20 and 40, and the 40 becomes 15 and 25.
  const [ours, theirs] = await split(7, 1, 24.2, 40);
  const parts = await split(theirs!, 1, 15, 25);
  // A recurring item points to the part of 25, to see at the end where that link goes.
  change(records.recurringItems, records.recurringItems[0]!, { linked_expense_id: parts[1]! });
  await mara(`POST expenses/${parts[0]}/add-to-invoice/1`);
  // Once its parts are gone, nothing here carries the charge's id.
  for (const id of [ours, ...parts]) await mara(`DELETE expenses/${id}`);
  expect(here()).toBeUndefined();
  // The 15 that was billed through a part of a part is remembered: 64.20 less 15 leaves 49.20.
  expect(await returned()).toMatchObject({ is_invoiced: true, amortized_amount: 15, remaining_amount: 49.2 });

  await mara(`PATCH expenses/${here()!.id}`, { client_id: clientId(1) });
  // Bills 9.20 more and deletes the charge a second time. Both amounts have to survive: 15 and
  // 9.20 make 24.20, which leaves 40.
  await mara(`POST expenses/${here()!.id}/add-to-invoice/1`, { amount: 9.2 });
  await mara(`DELETE expenses/${here()!.id}`);
  expect(await returned()).toMatchObject({ is_invoiced: true, amortized_amount: 24.2, remaining_amount: 40 });
  // The link that pointed to a part now points to the charge that came back.
  expect(records.recurringItems[0]!.linked_expense_id).toBe(here()!.id);
});

it('asks the client whose charge it is when that comes back, and no longer the former one', async () => {
  const { records } = server;
  const { id, vendor, company_id, kind } = records.expenses.find((row) => row.quickbooks_expense_id === 'QB-5052')!;
  // The invoice line of the charge outlives it, so its id is kept to find it again.
  const line = records.invoiceItems.find(({ expense_id }) => expense_id === id)!.id;
  await mara(`DELETE expenses/${id}`);
  await mara(`POST invoice-timer/${line}/save`, { invoice_id: '' });
  // The rule is added after the deletion, so the charge comes back for project 2 and its client
  // instead of the former ones.
  records.expenseRules.push({ vendor: vendor!, company_id, kind, project_id: projectId(2), client_id: clientId(2) });
  await importAll('expenses');
  const { invoiceable_items } = await mara<{ invoiceable_items: unknown[] }>('GET invoiceable_items');
  // The same line is offered for billing again, now under the new project.
  expect(invoiceable_items).toContainEqual(expect.objectContaining({ id: line, project_id: projectId(2) }));
});

it('brings back neither a deleted client nor its invoices by itself', async () => {
  await mara('POST quickbooks/sync');
  const { records } = server;
  const client = records.clients.find(({ name }) => name === 'Saltmarsh Ceramics')!;
  const invoice = records.invoices.find((row) => row.invoice_id === '0991')!;
  await mara(`DELETE invoices/${invoice.id}`);
  // The client is taken out of the records directly, after its invoice was deleted by request.
  records.clients = records.clients.filter((row) => row !== client);
  // The invoice isn't even counted as skipped for want of a customer: ids imported before are left
  // out ahead of that check.
  expect(await mara('POST quickbooks/sync')).toMatchObject({
    phases: { customers: { created: 0 }, invoices: { created: 0, skipped_no_customer: 0 } },
  });
  // A link to a client that is gone is refused.
  expect(await commit('customers', [{ qb_id: 'C-31', link_to: client.id }])).toMatchObject({ http: 409 });
  expect(await importAll('customers')).toMatchObject({ totals: { created: 1 } });
  expect(await importAll('invoices')).toMatchObject({ totals: { created: 1 } });
  // The invoice gets its old number back, because it was here before.
  expect(await mara('GET invoice/0991')).toMatchObject({ invoice: { total: 760 } });
});

it('imports 3,000 charges page by page, once, though two windows share them', async () => {
  // afterEach closes the server held in the variable by then, so the first one has to be closed
  // here.
  await server.close();
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z'), charges: 3000 });
  mara = await signIn(server, 1);
  const rows: Row[] = [];
  // The cursor starts at 1, and null after the last page ends the loop.
  for (let cursor: number | null = 1; cursor;) {
    const page: Preview = await preview('expenses', { limit: 1000, cursor });
    // The counts cover all 3000 charges, whichever page is asked for.
    expect(page.stats).toEqual({ fetched: 3000, already_imported: 7 });
    rows.push(...page.rows);
    cursor = page.pagination!.next_cursor;
  }
  expect(rows).toHaveLength(2993);
  // Cuts the 2993 rows into 29 batches of 100 and a last one of 93.
  const batches = Array.from({ length: 30 }, (_, n) => rows.slice(n * 100, n * 100 + 100));
  // Sends each batch twice at once, the second time from the end backwards, so that the two runs
  // overlap.
  const answers = await Promise.all([...batches, ...batches.toReversed()].map((batch) => commit('expenses', batch)));
  const created = answers.map(({ totals }) => (totals as { created: number }).created);
  // Which request creates a row may vary, but the sum may not.
  expect(created.reduce((sum, count) => sum + count, 0)).toBe(2993);
  // With the 7 that were here before, 2993 new ones make 3000. Equal counts for the list and the
  // set show that no id occurs twice.
  const ids = server.records.expenses.flatMap((row) => row.quickbooks_expense_id ?? []);
  expect([ids.length, new Set(ids).size]).toEqual([3000, 3000]);
});

it('goes on with the next kind when one fails, and names the reason', async () => {
  const { quickbooks } = server.records;
  const { invoices } = quickbooks[0]!;
  // Without totals, the invoices are refused as a batch.
  change(quickbooks, quickbooks[0]!, { invoices: invoices.map((row) => ({ ...row, total: null })) });
  // Customers were done before the failure. Of the payments, one belongs to an invoice that was
  // here already, and the other is skipped because its invoice didn't come in. Expenses don't
  // depend on either.
  expect(await mara('POST quickbooks/sync')).toMatchObject({
    phases: {
      customers: { created: 1, linked: 1 },
      invoices: { error: 'Invoice 0987 has no total in QuickBooks.' },
      payments: { created: 1, skipped_no_invoice: 1 },
      expenses: { created: 4 },
    },
  });
});

it('takes a name for the same however it is spaced', async () => {
  const { clients } = server.records;
  // The name gets extra spaces and other capitals, and still has to collide with the customer in
  // QuickBooks.
  change(
    clients,
    clients.find(({ id }) => id === clientId(8))!,
    { name: ' juniper  PRESS' },
  );
  const { rows } = await preview('customers');
  expect(rows.map((row) => row.collision_existing_id)).toEqual([null, clientId(8)]);
});

it.each<[string, string, (row: Row) => Row, number]>([
  ['a copy that lost what the preview gave', 'expenses', (row) => ({ ...row, version: undefined }), 409],
  ['an invoice that waits for its customer', 'invoices', (row) => row, 409],
  ['a client without a name', 'customers', (row) => ({ ...row, name: ' ' }), 422],
  ['what QuickBooks lacks', 'expenses', (row) => ({ ...row, qb_id: 'QB-1' }), 409],
])('refuses %s, and takes nothing in', async (_, kind, change_, http) => {
  // Compares the contents of the three lists, not just their lengths, so a changed row would show
  // up as well.
  const count = () => JSON.stringify([server.records.clients, server.records.invoices, server.records.expenses]);
  const before = count();
  // In the case of the invoices, one of the two rows could come in by itself. It doesn't, because
  // a refusal holds for the whole commit.
  expect(await commit(kind, (await preview(kind)).rows.map(change_))).toMatchObject({ http });
  expect(count()).toBe(before);
});

it.each<[string, since: () => unknown, rule: Partial<Expense>]>([
  ['', () => undefined, { kind: 'labor', project_id: projectId(1), client_id: clientId(1) }],
  [
    ', for the client that its project has by now',
    () => mara(`PUT projects/${projectId(1)}`, { client_id: clientId(2) }),
    { kind: 'labor', project_id: projectId(1), client_id: clientId(2) },
  ],
  [
    ', but for no project or client that was deleted since',
    async () => {
      await mara(`DELETE projects/${projectId(1)}`);
      server.records.clients = server.records.clients.filter(({ id }) => id !== clientId(1));
    },
    { kind: 'labor', project_id: null, client_id: null },
  ],
])('classifies what it brings by the rule of its vendor%s', async (_, since, rule) => {
  // Makes a rule from expense 2. What happens in since comes after that and before the import, so
  // the rule can be out of date when it's applied.
  expect(await mara('POST expenses/2/save-as-rule')).toMatchObject({ http: 200 });
  await since();
  await importAll('bill-payments');
  const brought = server.records.expenses.filter((row) => row.quickbooks_expense_id?.startsWith('B-'));
  // The first vendor has no rule and stays unclassified. The second gets the rule's values; when
  // project and client are gone, the kind still applies.
  expect(brought).toMatchObject([
    { vendor: 'Bayberry Print Room', expense: 95.4, kind: null, project_id: null },
    { vendor: 'Reedmace Illustration', expense: 320, ...rule },
  ]);
});

it('fills in what an expense came without, and nothing that it has', async () => {
  const fill = 'POST quickbooks/import/expenses/backfill';
  // The one expense that lacks something is later than this date, so nothing is filled in yet.
  expect(await mara(fill, { until: '2026-08-01' })).toMatchObject({ updated: 0 });
  expect(await mara(fill)).toMatchObject({ updated: 1 });
  expect(server.records.expenses.find(({ id }) => id === 11)).toMatchObject({ quickbooks_category: 'Office supplies' });
  // A second run finds nothing left to fill in.
  expect(await mara(fill)).toMatchObject({ updated: 0 });
});

// Each case gives what is sought, the number of matches by kind of transaction, and a piece of the
// advice that follows. Part of a vendor's name is enough, in capitals or not.
it.each<[Row, Readonly<Record<string, number>>, string]>([
  [{ amount: 95.4, date: '2026-07-26', vendor: 'BAYB' }, { BillPayment: 1 }, 'Switch the import to BillPayment'],
  [{ amount: 612 }, { Purchase: 1 }, 'among the expenses already'],
  [{ vendor: 'harbour street' }, { Check: 1 }, 'add the expense yourself'],
  [
    { vendor: 'saltline', days: 0, date: '2026-08-03' },
    { Purchase: 1 },
    'Let the import include 2026-08-03 to bring it in.',
  ],
  [{ amount: 0 }, {}, 'nothing like it'],
])('finds %o', async (sought, expected, verdict) => {
  const answer = await mara<{ verdict: string; results: Readonly<Record<string, TransactionSearch>> }>(
    'GET quickbooks/diagnose-transaction',
    sought,
  );
  // Kinds without a match are dropped before comparing, so an empty expectation means that nothing
  // was found anywhere.
  const found = Object.entries(answer.results).map(([entity, { matches }]) => [entity, matches.length] as const);
  expect(Object.fromEntries(found.filter(([, count]) => count > 0))).toEqual(expected);
  expect(answer.verdict).toContain(verdict);
});

it('answers nobody but owners, and them while QuickBooks is connected', async () => {
  // User 4 is no owner and gets 403. The owner gets 409 after switching to a company whose books
  // aren't connected.
  expect(await (await signIn(server, 4))('GET quickbooks/import/customers/preview')).toMatchObject({ http: 403 });
  await mara('POST set-current-company/102');
  expect(await preview('customers')).toMatchObject({ http: 409 });
  expect(await mara('POST quickbooks/sync')).toMatchObject({ http: 409 });
});
