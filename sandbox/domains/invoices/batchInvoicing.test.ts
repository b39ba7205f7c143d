/*
 * Tests the preview and creation of a batch of invoices through the routes of a running sandbox.
 * Most tests edit the records directly, look at a preview, bill what it listed and compare the
 * invoices, the next preview or the answer. Looking is more than reading: the server remembers
 * what each owner saw of a period and refuses to bill what differs from it, so the order of
 * looking, editing and creating matters. Each test has a sandbox of its own, and its edits don't
 * reach the next one.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { addAmounts } from '#core/lib/money.ts';
import type { BatchPreview, BatchPreviewClient, BatchResult } from '#core/records/batchInvoice.ts';
import type { Invoice } from '#core/records/invoice.ts';
import type { Timer } from '#core/records/timer.ts';
import { testClock } from '../../clock.ts';
import { AGENCY, clientId } from '../../demoIds.ts';
import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';
import { invoiceNumber } from './demoInvoices.ts';

let server: Sandbox;
/** Two owners of one company. */
let mara: Ask;
let priya: Ask;
beforeEach(async () => {
  // The clock stands at 5 August, so July is a finished month and August has only begun.
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z') });
  [mara, priya] = [await signIn(server, 1), await signIn(server, 2)];
});
afterEach(() => server.close());

const [KESTREL, BIRCH, FUND] = [clientId(1), clientId(2), clientId(3)];
const JULY = { from: '2026-07-01', to: '2026-07-31' };
const HOSTING = 9; // an expense for Birch

/**
 * Also sets what the server takes as shown to this owner for this period. An edit after this call
 * makes a later creation fail.
 */
const look = async (period: object = JULY, ask = mara) =>
  (await ask<BatchPreview>('GET invoices/batch/preview', { ...period })).clients;
const idsOf = (items: readonly { readonly id: number }[], leftOut?: number) =>
  items.flatMap(({ id }) => (id === leftOut ? [] : [id]));
/** Bills clients with all that they were listed with, but for one expense. */
const create = (clients: readonly BatchPreviewClient[], leftOut?: number, period: object = JULY, ask = mara) =>
  ask<BatchResult & { message?: string }>('POST invoices/batch/create', {
    ...period,
    client_ids: clients.map((row) => row.client_id),
    expense_ids_by_client: Object.fromEntries(clients.map((row) => [row.client_id, idsOf(row.expenses, leftOut)])),
    recurring_ids_by_client: Object.fromEntries(clients.map((row) => [row.client_id, idsOf(row.recurring_items)])),
  });
/**
 * The demo's own invoices end at 1012, so a higher number was made by the test.
 */
const newInvoices = async () => {
  const numbers = server.records.invoices.flatMap(({ invoice_id: id }) => (Number(id) > 1012 ? [id] : []));
  return Promise.all(numbers.map(async (id) => (await mara<{ invoice: Invoice }>(`GET invoice/${id}`)).invoice));
};
const edit = <List extends keyof Records>(list: List, id: unknown, fields: Partial<Records[List][number]>) => {
  // The lists have different types of id, hence the cast. The id must exist, or there is no row to
  // change.
  const rows = server.records[list] as (Records[List][number] & { id?: unknown })[];
  change(
    rows,
    rows.find((row) => row.id === id)!,
    fields as object,
  );
};

it('gives each invoice the sum of its preview, and lets wait what was left out', async () => {
  // Amounts that come to parts of a cent, also on an invoice that was voided.
  for (const row of server.records.timers.filter(({ invoice_id }) => !invoice_id)) {
    // 67 seconds more at 133.33 an hour add about 2.4814, which no whole cent can hold.
    edit('timers', row.id, { duration: row.duration + 67, client_rate: 133.33 });
  }
  // 33.33 times 1.15 is 38.3295.
  edit('invoiceItems', server.records.invoiceItems[2]!.id, { amount: 33.33, hours: 1.15 });
  edit('invoices', 1, { status: 'voided' });

  const clients = await look();
  const [kestrel, birch] = [clients[0]!, clients[1]!];
  expect(clients.map(({ client_id }) => client_id)).toEqual([KESTREL, BIRCH]);
  const { totals } = await create([birch], HOSTING);
  // 240 is the price of the hosting that was left out.
  const billed = addAmounts([birch.total_amount, -240]);
  expect(totals).toEqual({ invoices_created: 1, total_amount: billed });
  // Kestrel's bill is the same but for its number, as 1013 is now taken. Birch keeps only the
  // hosting.
  expect(await look()).toEqual([
    { ...kestrel, next_invoice_id: '1014' },
    expect.objectContaining({ client_id: BIRCH, timer_count: 0, total_amount: 240, recurring_items: [] }),
  ]);
  // The list of single timers must agree with the batch: no billable time of Birch waits any more.
  const { timers } = await mara<{ timers: Timer[] }>('POST invoiceable-timers', { start: JULY.from, end: JULY.to });
  expect(new Set(timers.filter((row) => row.is_billable).map((row) => row.client_id))).toEqual(new Set([KESTREL]));

  // Looks again first, because the bill of Birch has changed since the first preview.
  await create(await look());
  expect((await newInvoices()).map(({ invoice_id, status, total }) => [invoice_id, status, total])).toEqual([
    ['1013', 'open', billed],
    ['1014', 'open', kestrel.total_amount],
    ['1015', 'open', 240],
  ]);
  expect(await look()).toEqual([]);
  // The first preview is out of date by now, and trying to bill it must not add a fourth invoice.
  expect(await create(clients)).toMatchObject({ http: 409 });
  expect(await newInvoices()).toHaveLength(3);
});

it('bills nothing that another owner has billed, or that has changed since it was listed', async () => {
  // Both owners look before either bills, so each has the same bill in mind.
  const [mine, hers] = [await look(), await look(JULY, priya)];
  // The two requests overlap in Birch. Mara leaves out the hosting, Priya bills both clients in
  // full.
  const answers = await Promise.all([create([mine[1]!], HOSTING), create(hers, undefined, JULY, priya)]);
  expect(answers.map(({ http }) => http).sort()).toEqual([200, 409]);
  expect(answers.find(({ http }) => http === 409)!.message).toContain('for Birch & Co has changed');
  // Priya's request made nothing, not even for Kestrel, whose bill had not changed.
  expect(await newInvoices()).toHaveLength(1);

  const clients = await look();
  // Shortens two hours to one minute after the preview was shown.
  edit('timers', timerOf(KESTREL).id, { duration: 60 });
  expect(await create(clients)).toMatchObject({ http: 409, message: expect.stringContaining('Kestrel Outdoors') });
  expect(await newInvoices()).toHaveLength(1);
});

it('lets a recurring item bill no more of its expense than is left, and tells when that is all', async () => {
  // The expense costs 1200 and 1000 of it is left, so a share of 1100 is cut down to 1000. Billing
  // that brings the amortized amount to 1200, which sets off the alert.
  edit('recurringItems', 2, { cost: 1100 });
  const august = { from: '2026-08-01', to: '2026-08-31' };
  const clients = await look(august);
  expect(clients[0]!.recurring_items).toContainEqual(expect.objectContaining({ id: 2, amount: 1000 }));
  expect((await create(clients, undefined, august)).fully_amortized_alerts).toEqual([
    {
      recurring_item_id: 2,
      recurring_description: 'Map tiles, monthly share',
      amortized_amount: 1200,
      expense_cost: 1200,
      expense_notes: 'Map tiles licence, one year',
    },
  ]);
});

/** A timer of July that is billed by the hour: 2 hours at $140. */
const timerOf = (client: string) => {
  const { timers, projects } = server.records;
  const isIts = ({ project_id }: (typeof timers)[number]) =>
    projects.find(({ id }) => id === project_id)?.client_id === client;
  // Time under a contract is passed over, as its price may cover it instead of an hourly rate.
  return timers.find(
    (row) => !row.invoice_id && !row.contract_id && row.report_at.startsWith('2026-07') && isIts(row),
  )!;
};

// New York is four hours behind UTC in summer. 03:59 on 1 August is therefore 23:59 on 31 July
// there and still counts, while 04:00 is midnight and belongs to August.
it.each<[what: string, fields: Partial<Records['timers'][number]>, count: number]>([
  ['as it is', {}, 3],
  ['time that runs', { status: 'running' }, 2],
  ['time that is not billed', { is_billable: false }, 2],
  ['the last evening of the month', { report_at: '2026-08-01 03:59:00' }, 3],
  ['the next morning', { report_at: '2026-08-01 04:00:00' }, 2],
  ['time on a voided invoice', { invoice_id: invoiceNumber('1005') }, 3],
])('counts the time of a period on the clock of the company: %s', async (_, fields, count) => {
  // The other settings are kept, only the zone is replaced.
  const { settings } = server.records.companies.find(({ id }) => id === AGENCY)!;
  edit('companies', AGENCY, { settings: { ...settings, timezone: 'America/New_York' } });
  edit('timers', timerOf(BIRCH).id, fields);
  expect((await look()).find(({ client_id }) => client_id === BIRCH)!.timer_count).toBe(count);
});

// A rate of 0 is a decision and isn't reported; a rate of null means that none was found.
it.each<[what: string, fields: Partial<Records['timers'][number]>, hours: number]>([
  ['nothing sets a rate', {}, 2],
  ['it is done for free', { client_rate: 0 }, 0],
  ["a contract's price covers it", { contract_id: 4 }, 0],
])('tells of the time that would be billed for nothing: %s', async (_, fields, hours) => {
  const work = timerOf(BIRCH);
  // This and the next lines take away the other places a rate could come from: client, project and
  // contracts.
  edit('clients', BIRCH, { default_client_rate: null });
  edit('projects', work.project_id, { default_client_rate: null });
  for (const row of server.records.contracts) edit('contracts', row.id, { is_default: false, status: 'closed' });
  // Every other timer gets a rate, so that the hours counted can only be those of the one timer
  // below.
  for (const { id } of server.records.timers) edit('timers', id, { client_rate: 100 });
  // 7200 seconds are the 2 hours expected in the first case. The fields of the case come last and
  // override the missing rate.
  edit('timers', work.id, { duration: 7200, client_rate: null, ...fields });
  expect(addAmounts((await look()).map((client) => client.unrated_hours ?? 0))).toBe(hours);
});

it('names the timers that a period leaves behind, and bills them with the days that it tells', async () => {
  // Chosen before the edits, so that the three timers moved below are ones that can be billed.
  const waiting = server.records.timers.filter((row) => !row.invoice_id && row.is_billable && row.status !== 'running');
  // Puts all time in April, outside the ranges that are expected below.
  for (const { id } of server.records.timers) edit('timers', id, { report_at: '2026-04-20 12:00:00' });
  const [early, late, tomorrow] = waiting.filter((row) => !row.contract_id).map(({ id }) => id);
  edit('timers', early, { report_at: '2026-05-31 12:00:00' });
  edit('timers', late, { report_at: '2026-08-05 09:00:00' });
  edit('timers', tomorrow, { report_at: '2026-08-06 09:00:00' });
  const lookAt = async (period: object) => mara<BatchPreview>('GET invoices/batch/preview', { ...period });
  const june = { from: '2026-06-01', to: '2026-06-30' };
  const { earlier_timers: earlier, later_timers: later } = await lookAt(june);
  // June itself has no time. The timer of 31 May is named as earlier and that of today as later,
  // but the one of tomorrow isn't counted.
  expect([earlier, later]).toEqual([
    { count: 1, from: '2026-05-01', to: '2026-05-31' },
    { count: 1, from: '2026-07-01', to: '2026-08-05' },
  ]);
  // Asking for the days that were told, 1 May to 5 August, finds both timers and leaves none
  // behind.
  const all = await lookAt({ from: earlier!.from, to: later!.to });
  expect(all.clients.reduce((count, client) => count + client.timer_count, 0)).toBe(2);
  expect(all.later_timers).toBeNull();
});

it('bills a client through another one, but all time that a price covers with that price', async () => {
  const work = { client_id: FUND, project_id: null, task_id: null };
  // The price of this closed contract now belongs to Kestrel, while both timers move to the third
  // client.
  edit('contracts', 4, { project_id: null, client_id: KESTREL, status: 'closed' });
  const [byTheHour, covered] = [timerOf(KESTREL), timerOf(BIRCH)];
  edit('timers', byTheHour.id, { ...work, client_rate: 50 });
  edit('timers', covered.id, { ...work, contract_id: 4 });
  const [kestrel, , fund] = await look();
  // Two hours at 50 make 100. The covered timer adds nothing here.
  expect(fund).toMatchObject({ client_id: FUND, billable_client_name: 'Kestrel Outdoors', timer_amount: 100 });
  await create([kestrel!, fund!]);
  // The covered timer goes on Kestrel's invoice with its price, though its client is another one.
  expect(server.records.timers.find(({ id }) => id === covered.id)!.invoice_id).toBe('1013');
  expect(server.records.invoices.slice(-2)).toMatchObject([
    { client_id: KESTREL, to_client_id: KESTREL, total: kestrel!.total_amount },
    { client_id: FUND, to_client_id: KESTREL, total: 100 },
  ]);
});

it('bills the price of a milestone when that is closed, with all its time', async () => {
  const work = timerOf(KESTREL);
  // June lies before the period, yet the timer must be billed along with the price.
  edit('timers', work.id, { contract_id: 4, report_at: '2026-06-20 12:00:00' });
  const kestrelIn = async () => (await look())[0]!;
  // Taken after the timer has joined the contract, so the difference below is the price alone.
  const before = await kestrelIn();
  edit('contracts', 4, { status: 'closed' });
  const after = await kestrelIn();
  expect(after.timer_amount! - before.timer_amount!).toBe(4200);
  await create([after]);
  expect(server.records.timers.find(({ id }) => id === work.id)!.invoice_id).toBe('1013');
});

it('bills each month of a retainer once, also one without time', async () => {
  const careOf = async (from: string) => {
    // Looks and bills with the same days, and only for the first client, Kestrel. The months are
    // returned in the order they were billed.
    await create((await look({ ...JULY, from })).slice(0, 1), undefined, { ...JULY, from });
    return server.records.billedContracts.flatMap((row) => (row.contract_id === 3 ? [row.month] : []));
  };
  expect(await careOf('2026-07-01')).toEqual(['2026-07']);
  // July was billed by the first call, so the longer period adds only May and June.
  expect(await careOf('2026-05-01')).toEqual(['2026-07', '2026-05', '2026-06']);
});
