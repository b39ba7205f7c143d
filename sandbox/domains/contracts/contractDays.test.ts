/*
 * Drives a sandbox server through its requests to check which contract and price a piece of work
 * gets, before and after contracts are changed, ended or deleted. A typical test makes contracts
 * and time on 1 December 2026, moves on to 4 January 2027 with inJanuary, changes the contracts
 * there and reads timers, previews or invoices back. Contracts go through requests, while time is
 * put straight into server.records. The clock, the server and the signed-in mara are shared by the
 * helpers and set anew before each test, so inJanuary must come before whatever is to be dated in
 * January.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { subtotal } from '#core/lib/invoices/invoiceTotal.ts';
import type { BatchPreview } from '#core/records/batchInvoice.ts';
import type { Contract } from '#core/records/contract.ts';
import type { SavedContract } from '#core/records/contractForm.ts';
import type { InvoiceLine } from '#core/records/invoice.ts';
import type { Timer } from '#core/records/timer.ts';
import { testClock } from '../../clock.ts';
import { clientId, who } from '../../demoIds.ts';
import { listen } from '../../listen.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';
import { newTimer } from '../time/newTimer.ts';

const clock = testClock('2026-12-01 12:00:00Z');
let server: Sandbox;
let mara: Ask;
beforeEach(async () => {
  // inJanuary moves the shared clock, so it goes back before the server starts and before anybody
  // signs in.
  clock.set('2026-12-01 12:00:00Z');
  server = await startSandbox({ clock });
  mara = await signIn(server, 1);
  // Clients and projects stay as the sandbox has them, since tests look them up. Time, contracts
  // and invoices begin empty, so that a sum holds nothing but what its test adds.
  const empty = ['timers', 'contracts', 'billedContracts', 'invoices', 'invoiceItems', 'recurringItems', 'expenses'];
  Object.assign(server.records, Object.fromEntries(empty.map((list) => [list, []])));
});
afterEach(() => server.close());

/**
 * Is not reset between tests. The ids rise with each call, the first being 501, so tests may
 * compare lists of ids in the order of tracking.
 */
let lastId = 500;
/** Hours of a day for one of the clients. */
function track(client: number, day: string, hours = 1): number {
  lastId += 1;
  const timer = newTimer(lastId, who.mara, `${day} 15:00:00`);
  // Durations are in seconds, so 3 hours are stored as 10800. As no request is involved, a day may
  // lie before any contract and on either side of the clock.
  server.records.timers.push({ ...timer, client_id: clientId(client), duration: hours * 3600 });
  return lastId;
}

/**
 * Signs in again at the new time and replaces the shared mara. The helpers look that variable up
 * when they are called, so they use the new sign-in from then on.
 */
const inJanuary = async () => {
  clock.set('2027-01-04 12:00:00Z');
  mara = await signIn(server, 1);
};

type Terms = Readonly<Record<string, unknown>>;
/**
 * Begins two months before the first day of the clock, so December's time lies well inside it.
 * Being a default, it holds for time that names no contract. Prices are strings, as a form sends
 * them.
 */
const HOURLY = { type: 'hourly', rate: '100', start_date: '2026-10-01', is_default: true };
/**
 * Names no period and is billed by the month. The rate of 100 stays beside the fee of 1000, so a
 * test can tell which of the two was charged.
 */
const RETAINER = { ...HOURLY, type: 'retainer', budgeted_hours: '10', amount: '1000' };
const WHOLE = { ...HOURLY, type: 'fixed_price', amount: '4200' };
const make = async (client: number, terms: Terms) =>
  (await mara<SavedContract>(`POST clients/${clientId(client)}/contracts`, terms)).contract;
/** Saves a contract as its form does: whole. */
const save = ({ id, client_id }: Contract, terms: Terms) =>
  mara<SavedContract>(`PUT clients/${client_id}/contracts/${id}`, terms);

/** What waits for the invoices of a month, by the number of its client. */
async function waiting(month: string): Promise<object> {
  // Both months that the tests ask for, December and January, have 31 days.
  const period = { from: `${month}-01`, to: `${month}-31` };
  const { clients } = await mara<BatchPreview>('GET invoices/batch/preview', period);
  // The seven characters after the first one of a client's id hold its number. A result reads like
  // { 1: 1000, 2: 300 }, and a client with nothing to bill is absent from it.
  return Object.fromEntries(clients.map((row) => [Number(row.client_id.slice(1, 8)), row.total_amount]));
}
/**
 * Invoices one client for a period and expects exactly one invoice from it, so the last record is
 * the new one.
 */
async function bill(client: number, period: { from: string; to: string }): Promise<string> {
  await mara('GET invoices/batch/preview', period);
  expect(await mara('POST invoices/batch/create', { ...period, client_ids: [clientId(client)] })).toMatchObject({
    totals: { invoices_created: 1 },
  });
  // This is the number that GET invoice/ takes and that a timer carries as its invoice_id.
  // Requests to invoices/ want the record's own id instead.
  return server.records.invoices.at(-1)!.invoice_id;
}
const read = (number: string) =>
  mara<{ invoice: { total: number }; timers: readonly InvoiceLine[] }>(`GET invoice/${number}`);

// Each client stands for one kind of change. December must come out the same before and after all
// of them, and January shows which terms hold from then on.
it("leaves December's bills as they are when all rates change for the new year", async () => {
  const renewed = await make(1, RETAINER);
  await make(2, HOURLY);
  const raised = await make(4, HOURLY);
  const changed = await make(5, HOURLY);
  await make(6, HOURLY);
  const byWeek = await make(7, RETAINER);
  for (const client of [1, 2, 4, 5, 6]) track(client, '2026-12-10', 3);
  // Three hours at 100 make 300. Clients 1 and 7 owe their monthly fee of 1000, client 7 without
  // any time at all.
  const december = { 1: 1000, 2: 300, 4: 300, 5: 300, 6: 300, 7: 1000 };
  expect(await waiting('2026-12')).toEqual(december);

  await inJanuary();
  await save(renewed, { ...RETAINER, end_date: '2026-12-31' });
  await make(1, { ...RETAINER, amount: '1200', rate: '120', start_date: '2027-01-01' });
  // Also a default, but it begins in March, so client 2 is still charged by the hour in January.
  await make(2, { ...RETAINER, start_date: '2027-03-01' });
  const rise = { ...HOURLY, rate: '130', rate_effective_date: '2027-02-01' };
  // The answer shows today's rate of 100 together with the day of the planned rise.
  expect((await save(raised, rise)).contract).toMatchObject({ rate: 100, rate_effective_date: '2027-02-01' });
  // Sending the old rate for the same day takes the rise back. toMatchObject compares the lengths
  // of arrays, so a leftover second entry would fail here.
  expect((await save(raised, { ...rise, rate: '100' })).contract).toMatchObject({ rate_history: [{ rate: 100 }] });
  const retainer = { ...RETAINER, rate_effective_date: '2027-01-01' };
  expect(await save(changed, retainer)).toMatchObject({
    contract: { type: 'retainer', rate_history: [{ type: 'hourly' }, { type: 'retainer', start_date: '2027-01-01' }] },
  });
  const weekly = { ...RETAINER, period: 'weekly', amount: '300', rate_effective_date: '2027-01-01' };
  expect((await save(byWeek, weekly)).contract).toMatchObject({ period: 'weekly', amount: 300 });
  // Overlaps the right contract of client 6 at nine times its rate. Once it is deleted, neither
  // month may show a trace of it.
  const mistake = await make(6, { ...HOURLY, rate: '900', start_date: '' });
  await mara(`DELETE clients/${clientId(6)}/contracts/${mistake.id}`);

  for (const client of [1, 2, 4, 5, 6]) track(client, '2027-01-04', 2);
  expect(await waiting('2026-12')).toEqual(december);
  // Two hours at 100 make 200 for clients 2, 4 and 6. Client 7 pays 300 for each Monday of January
  // 2027, the 4th, 11th, 18th and 25th, which makes 1200.
  expect(await waiting('2027-01')).toEqual({ 1: 1200, 2: 200, 4: 200, 5: 1000, 6: 200, 7: 1200 });
});

it('parts an invoice over both months where hours become a retainer, and no later change of the contract reaches it', async () => {
  const contract = await make(1, HOURLY);
  track(1, '2026-12-10', 3);
  track(1, '2027-01-04', 2);
  await inJanuary();
  await save(contract, { ...RETAINER, rate_effective_date: '2027-01-01' });
  const number = await bill(1, { from: '2026-12-01', to: '2027-01-31' });
  // Takes the total from the invoice and the subtotal from its lines, so the two must agree as
  // well as stay the same.
  const parts = async () => {
    const { invoice, timers } = await read(number);
    return [invoice.total, subtotal(timers), timers.map((line) => line.contract_amount)];
  };
  // December brings 3 hours at 100, which is 300, and January the fee of 1000 in place of its 2
  // hours. Only the retainer's line has a contract amount.
  const billed = [1300, 1300, [null, 1000]];
  expect(await parts()).toEqual(billed);

  // The first two reach back to 1 December and so cover days that are already billed. The third
  // turns the whole contract into a fixed price.
  for (const terms of [
    { ...RETAINER, amount: '700', rate: '70', rate_effective_date: '2026-12-01' },
    { ...HOURLY, rate: '50', rate_effective_date: '2026-12-01' },
    WHOLE,
  ]) {
    await save(contract, terms);
    expect(await parts()).toEqual(billed);
  }
});

/** What an hour is billed to, and its rate. */
const termsOf = async (id: number) => {
  // The last field carries the contract's rate where one holds, and the client's own where none
  // does: 100 with the contract "New", 140 without it.
  const { contract_name, contract_type, default_client_rate } = await mara<Timer>(`GET timer/${id}`);
  return [contract_name, contract_type, default_client_rate];
};

// An hourly contract without a typed first day begins on the day it is made, which marks it as
// agreed late, and it takes the earlier work at 100. With a typed day, or as a retainer, it leaves
// that work to the client's rate of 140. Where the client has no rate either, the contract gets
// the work after all.
it.each<[what: string, terms: object, clientRate: number | null, expected: unknown[]]>([
  ['an hourly rate', { start_date: '' }, 140, ['New', 'hourly', 100]],
  ['an hourly rate from next month on', { start_date: '2027-02-01' }, 140, [null, null, 140]],
  ['an hourly rate since the new year', { start_date: '2027-01-01' }, 140, [null, null, 140]],
  [
    'an hourly rate since the new year, and no other is known',
    { start_date: '2027-01-01' },
    null,
    ['New', 'hourly', 100],
  ],
  ['a retainer', { ...RETAINER, start_date: '' }, 140, [null, null, 140]],
  ['a retainer, and no other rate is known', { ...RETAINER, start_date: '' }, null, ['New', 'retainer', 100]],
])('charges work from before the first contract, which is %s', async (_, terms, default_client_rate, expected) => {
  // Replaces the rate of all clients, so the table alone decides whether another rate is known.
  server.records.clients = server.records.clients.map((row) => ({ ...row, default_client_rate }));
  const id = track(1, '2026-12-30');
  await inJanuary();
  await make(1, { ...HOURLY, name: 'New', ...terms });
  expect(await termsOf(id)).toEqual(expected);
});

it.each(['', '2027-01-01'])(
  'asks about all earlier work when a first rate is put right, with the day "%s"',
  async (day) => {
    // Without a rate of the client, December's time falls to the contract although it was made in
    // January. That is why both ids are expected, also when the first day is typed as 1 January.
    server.records.clients = server.records.clients.map((row) => ({ ...row, default_client_rate: null }));
    const ids = ['2026-12-30', '2027-01-04'].map((date) => track(1, date));
    await inJanuary();
    const contract = await make(1, { ...HOURLY, start_date: '', rate: '1000' });
    // The rate was typed as 1000 in place of 100. Start and effective day are sent alike, so the
    // very first price is replaced and no second one follows it.
    const { affected_timers } = await save(contract, { ...HOURLY, start_date: day, rate_effective_date: day });
    expect(affected_timers?.auto.ids).toEqual(ids);
  },
);

// All three are defaults with the same first day. The tie goes to the lowest contract id, no
// matter whether the client or the project has the contract.
it('leaves earlier work with the first contract when others are made on the same day, for the client and its project', async () => {
  const project_id = server.records.projects.find(({ client_id }) => client_id === clientId(1))!.id;
  const id = track(1, '2026-12-30');
  // The time now names its project alone. Its client's contracts are still found through that
  // project, as the expected first one belongs to the client.
  server.records.timers = server.records.timers.map((row) => ({ ...row, client_id: null, project_id }));
  await inJanuary();
  for (const place of [`clients/${clientId(1)}`, `clients/${clientId(1)}`, `projects/${project_id}`]) {
    await mara(`POST ${place}/contracts`, { ...HOURLY, start_date: '' });
  }
  const [first] = server.records.contracts;
  expect(await mara(`GET timer/${id}`)).toMatchObject({ effective_contract_id: first!.id });
});

// The three ways run only inside the test, so they use the mara that is signed in by then and not
// the undefined one from when the table is built.
it.each<[way: string, take: (path: string, former: number, next: number) => Promise<unknown>]>([
  ['the former one is chosen again', (path, former) => mara(`PUT ${path}/${former}/set-default`)],
  ['it is turned off', (path, _, next) => mara(`PUT ${path}/${next}`, { is_default: false })],
  ['it is deleted', (path, _, next) => mara(`DELETE ${path}/${next}`)],
])('lets a new default hold from its day on, and all be as before once %s', async (_, takeBack) => {
  const path = `clients/${clientId(1)}/contracts`;
  const first = await make(1, { ...HOURLY, name: 'First' });
  const former = await make(1, { ...HOURLY, name: 'Former', rate: '110', start_date: '2026-12-01' });
  // Starts in October as "First" does, but is no default yet. It must hold from the day it is
  // chosen, 4 January, and not from its own first day.
  const next = await make(1, { ...HOURLY, name: 'Next', rate: '120', is_default: false });
  const hours = ['2026-11-30', '2026-12-10', '2027-01-04'].map((day) => track(1, day));
  const names = async () => (await Promise.all(hours.map(termsOf))).map(([name]) => name);
  await inJanuary();
  const choose = () => mara(`PUT ${path}/${next.id}/set-default`);
  // Choosing it again must not move the day since when it holds, nor lose what held before.
  await choose();
  await choose(); // after a lost answer
  expect(await names()).toEqual(['First', 'Former', 'Next']);

  // Listening starts before the change, or its message could be missed.
  const heard = await listen(server, 2);
  await takeBack(path, former.id, next.id);
  // The repeated request stands for a lost answer here too, and must not take back one more step.
  await takeBack(path, former.id, next.id);
  expect(await names()).toEqual(['First', 'Former', 'Former']);
  const isBack = {
    item_type: 'CONTRACT_UPDATED',
    contract: expect.objectContaining({ id: former.id, is_default: true }),
  };
  // Messages arrive apart from the answer to the request, hence the polling.
  await expect.poll(() => heard).toContainEqual(expect.objectContaining(isBack));

  // Without the first contract, the time of 30 November goes to the next one, although that begins
  // a day later.
  await mara(`DELETE ${path}/${first.id}`);
  expect(await names()).toEqual(['Former', 'Former', 'Former']);
});

it('gives a default its days back that was turned off or taken back by a slip, and moves them with its first day', async () => {
  const path = `clients/${clientId(1)}/contracts`;
  const first = await make(1, { ...HOURLY, name: 'First' });
  const contract = await make(1, { ...HOURLY, name: 'Second', start_date: '2026-12-01' });
  const id = track(1, '2026-12-10');
  await inJanuary();
  // Turned off and on again in January, the contract must still hold on 10 December and not just
  // from 4 January.
  for (const is_default of [false, true]) await mara(`PUT ${path}/${contract.id}`, { is_default });
  expect(await termsOf(id)).toEqual(['Second', 'hourly', 100]);
  // Here the other contract is chosen by a slip and the right one chosen again, with the same
  // outcome.
  for (const chosen of [first, contract]) await mara(`PUT ${path}/${chosen.id}/set-default`);
  expect(await termsOf(id)).toEqual(['Second', 'hourly', 100]);
  // The new first day lies after the time of 10 December, which therefore goes back to "First".
  await mara(`PUT ${path}/${contract.id}`, { start_date: '2026-12-15' });
  expect(await termsOf(id)).toEqual(['First', 'hourly', 100]);
});

// The ended contract belongs to the project and the other one to its client. Hourly work and
// retainers give way after the last day, but only if another contract can take the work. A fixed
// price keeps it even then. A retainer with no successor still counts as one in December, its last
// month, and charges by the hour in January.
it.each<[what: string, terms: object, withOther: boolean, december: unknown[], january: unknown[]]>([
  ['hours, to another default', HOURLY, true, ['Other', 'hourly', 90], ['Other', 'hourly', 90]],
  ['hours, to none', HOURLY, false, ['Ended', 'hourly', 100], ['Ended', 'hourly', 100]],
  ['a retainer, to another default', RETAINER, true, ['Other', 'hourly', 90], ['Other', 'hourly', 90]],
  ['a retainer, to none', RETAINER, false, ['Ended', 'retainer', 100], ['Ended', 'hourly', 100]],
  ['a fixed price, to none', WHOLE, true, ['Ended', 'fixed_price', 100], ['Ended', 'fixed_price', 100]],
])('gives work way after the last day of a contract: %s', async (_, terms, withOther, december, january) => {
  const project = server.records.projects.find(({ client_id }) => client_id === clientId(1))!.id;
  const ended = { ...terms, name: 'Ended', end_date: '2026-12-14' };
  const { contract } = await mara<SavedContract>(`POST projects/${project}/contracts`, ended);
  if (withOther) await make(1, { ...HOURLY, name: 'Other', rate: '90' });
  const ids = ['2026-12-14', '2026-12-15', '2027-01-04'].map((day) => track(1, day));
  const own = track(1, '2026-12-15');
  server.records.timers = server.records.timers.map((row) => ({
    ...row,
    client_id: null,
    project_id: project,
    contract_id: row.id === own ? contract.id : null,
  }));
  // The end date is the last day that still counts, so 14 December belongs to the ended contract
  // and 15 December does not.
  expect((await termsOf(ids[0]!))[0]).toBe('Ended');
  expect(await termsOf(ids[1]!)).toEqual(december);
  expect(await termsOf(ids[2]!)).toEqual(january);
  expect((await termsOf(own))[0]).toBe('Ended');
});

// Each row lists the prices in the order they are saved, as month, day and rate, and then the
// history they leave. A step with the same price as the one before it disappears: after "02-01
// $130, now $130" the rise begins on 01-04 and February has no entry of its own.
it.each([
  ['taken back', '02-01 $130, 02-01 $100', '10-01 $100'],
  ['taken back before the next', '02-01 $130, 03-01 $140, 02-01 $100', '10-01 $100, 03-01 $140'],
  ['left by a new name', '02-01 $130, now $100', '10-01 $100, 02-01 $130'],
  ['left by a new price', '02-01 $130, now $120', '10-01 $100, 01-04 $120, 02-01 $130'],
  ['made at once after all', '02-01 $130, now $130', '10-01 $100, 01-04 $130'],
  ['made for days that are past', 'now $130, 01-01 $130, 01-01 $130', '10-01 $100, 01-01 $130'],
])('keeps the plan of a contract: a rise that is %s', async (_, typed, history) => {
  const contract = await make(1, HOURLY);
  await inJanuary();
  // "02-01 $130" becomes the rate 130 from 2027-02-01, and "now" an empty day, which means the day
  // of the clock, 4 January.
  for (const [day, rate] of typed.split(', ').map((price) => price.split(' $'))) {
    await save(contract, { ...HOURLY, rate, rate_effective_date: day === 'now' ? '' : `2027-${day}` });
  }
  const { contracts } = await mara<{ contracts: Contract[] }>(`GET clients/${clientId(1)}/contracts`);
  // The year is cut off, so 10-01 is October 2026 and rightly stands before the days of 2027.
  const prices = contracts[0]!.rate_history.map(({ start_date, rate }) => `${start_date!.slice(5)} $${rate}`);
  expect(prices.join(', ')).toBe(history);
});

it('charges the whole work at its new fixed price, also on days with another rate', async () => {
  const contract = await make(1, HOURLY);
  await save(contract, { ...HOURLY, rate: '110' });
  await save(contract, { ...HOURLY, rate: '120', rate_effective_date: '2027-01-01' });
  // Sends 110 because that is the rate of the day. Rates of 100, 110 and 120 lie behind it, and
  // the days below fall on one of each.
  await save(contract, { ...WHOLE, rate: '110' });
  const ids = ['2026-11-30', '2026-12-01', '2027-01-04'].map((day) => track(1, day));
  await inJanuary();
  for (const id of ids) expect(await mara(`GET timer/${id}`)).toMatchObject({ contract_amount: 4200 });
});

// Fees stand for October to January. A number is what the preview must show and what is then
// billed, 0 means an empty preview, and null a month that is passed over. The weekly retainer
// starts on a Tuesday, so October has three Mondays left and costs 900, November has five and
// costs 1500, and December two until the 14th, which makes 600.
it.each<[what: string, terms: object, first: string, fees: readonly (number | null)[]]>([
  ['costs nothing after its last month', { end_date: '2026-11-10' }, 'each', [1000, 1000, 0, 0]],
  ['waits with its last month, where nobody says since when', { end_date: '2026-11-10' }, '', [1000, 1000, 0, 0]],
  [
    'costs the fee of each Monday',
    { period: 'weekly', amount: '300', start_date: '2026-10-06', end_date: '2026-12-14' },
    'each',
    [900, 1500, 600, 0],
  ],
  ['waits with the last month that has a Monday', { period: 'weekly', end_date: '2026-11-01' }, '', [null, 4000, 0, 0]],
  ['is due once, however late, for a fixed period', { period: 'fixed' }, 'each', [null, null, 1000, 0]],
])('bills a retainer month by month: it %s', async (_, terms, first, fees) => {
  await make(1, { ...RETAINER, ...terms });
  await inJanuary();
  const months = ['2026-10', '2026-11', '2026-12', '2027-01'];
  for (const [place, month] of months.entries()) {
    if (fees[place] === null) continue; // nobody has looked
    // An empty first day leaves the start open, so a month that was passed over is still found
    // later. The period ends on the 28th, and yet the whole month is due: November includes its
    // fifth Monday, the 30th.
    const period = { from: first && `${month}-01`, to: `${month}-28` };
    const { clients } = await mara<BatchPreview>('GET invoices/batch/preview', period);
    expect(clients.map(({ total_amount }) => total_amount)).toEqual(fees[place] ? [fees[place]] : []);
    if (fees[place]) await bill(1, period);
  }
  // With the last fee billed, nothing of the contract may still be waiting.
  const { contracts } = await mara<{ contracts: unknown[] }>('POST invoiceable-timers', { client: [clientId(1)] });
  expect(contracts).toEqual([]);
});

// The period covers three months and the contract was made after them. One piece of work in
// November must bring the fee of 1000 once, and not once for each month.
it.each<[period: string, terms: Terms]>([
  ['a month', {}],
  ['a fixed period', { period: 'fixed' }],
])('bills work from before a retainer for %s at its fee, whether or not later months come along', async (_, terms) => {
  // With no rate of the client, work from before the contract falls to it.
  server.records.clients = server.records.clients.map((row) => ({ ...row, default_client_rate: null }));
  track(1, '2026-11-10');
  await inJanuary();
  await make(1, { ...RETAINER, ...terms, start_date: '' });
  await bill(1, { from: '2026-10-01', to: '2026-12-31' });
  expect(server.records.invoices.map(({ total }) => total)).toEqual([1000]);
});

it('lists time at cost without a price that its contract had before', async () => {
  const contract = await make(1, RETAINER);
  track(1, '2026-12-10');
  await inJanuary();
  await save(contract, { ...RETAINER, amount: '1500' });
  // Neither 1000 nor 1500 may show up as the amount of December's time, which is now at cost.
  await save(contract, { ...HOURLY, type: 'at_cost', rate: '', amount: '' });
  const { timers } = await mara<{ timers: Timer[] }>('POST invoiceable-timers');
  expect(timers).toMatchObject([{ contract_type: 'at_cost', contract_amount: null }]);
});

it('shows a retainer with its last month until that is billed, and one to come not yet', async () => {
  const { id } = await make(1, { ...RETAINER, end_date: '2026-11-10' });
  // Starts in March and is no default, so it must not be listed in January.
  await make(1, { ...RETAINER, start_date: '2027-03-01', is_default: false });
  await inJanuary();
  const listed = async (period = {}) => {
    const { contracts } = await mara<{ contracts: object[] }>('POST invoiceable-timers', { ...period });
    return contracts;
  };
  expect(await listed()).toEqual([expect.objectContaining({ id, type: 'retainer', amount: 1000 })]);
  // The contract ended in November, so a list of December alone leaves it out.
  expect(await listed({ start: '2026-12-01', end: '2026-12-31' })).toEqual([]);
  // The open start reaches back to November, the last month, and bills it.
  await bill(1, { from: '', to: '2027-01-04' });
  expect(await listed()).toEqual([]);
});

it.each([
  ['its month alone', '2026-12-01'],
  ['months before it, too', '2026-11-01'],
])("lists a weekly retainer's first week as its invoice has it: for nothing, in %s", async (_, start) => {
  // 30 December 2026 is a Wednesday. December has no Monday left after it, so the contract has no
  // fee for that month and its time costs 0.
  const { id } = await make(1, { ...RETAINER, period: 'weekly', start_date: '2026-12-30' });
  const timer = track(1, '2026-12-31');
  await inJanuary();
  const period = { start, end: '2026-12-31' };
  const { timers } = await mara<{ timers: Timer[] }>('POST invoiceable-timers', period);
  expect(timers).toMatchObject([{ id: timer, contract_amount: 0, client_rate: 0 }]);
  const { invoice_id } = await mara('POST get_invoice_id');
  const contract_groups = [{ contract_id: id, timer_ids: [timer] }];
  await mara('POST invoice/create', { client: clientId(1), invoice_id, contract_groups, ...period });
  expect((await read(String(invoice_id))).invoice.total).toBe(0);
});

it('leaves the price of work alone that is on an invoice when another contract is saved', async () => {
  const whole = await make(1, WHOLE);
  const covered = track(1, '2026-11-10', 2);
  // Bills the fixed price by itself, without any time. The time that is invoiced next is thereby
  // paid for and costs 0.
  await mara('POST invoice/create', {
    client: clientId(1),
    invoice_id: '1',
    contract_groups: [{ contract_id: whole.id, timer_ids: [] }],
  });
  const { invoice_id } = await mara('POST get_invoice_id');
  await mara('POST invoice/create', { client: clientId(1), invoice_id, timers: [covered] });
  // As it was stored before invoices said so themselves.
  server.records.timers = server.records.timers.map((row) => ({ ...row, is_covered: undefined }));
  // Belongs to another client, so saving it must not touch the line that is already billed.
  await make(2, HOURLY);
  expect((await read(String(invoice_id))).timers).toMatchObject([{ client_rate: 0, contract_amount: 0 }]);
});

it('bills time of a deleted contract under the other one, once its invoice is voided', async () => {
  await make(1, HOURLY);
  // Both contracts are defaults from the same day, and the bill is made while the mistaken one is
  // still there.
  const mistake = await make(1, RETAINER);
  track(1, '2026-12-10', 3);
  const number = await bill(1, { from: '2026-12-01', to: '2026-12-31' });
  const { id } = server.records.invoices.at(-1)!;
  const { timers } = await read(number);
  const setStatus = (status: string) => mara(`PUT invoices/${id}`, { id, status });
  await setStatus('voided');
  await mara(`DELETE clients/${clientId(1)}/contracts/${mistake.id}`);
  // Voiding sets the time free, and with the retainer gone it costs 3 hours at 100.
  expect(await waiting('2026-12')).toEqual({ 1: 300 });
  // The voided invoice keeps its lines as they were, although their contract is deleted.
  expect((await read(number)).timers).toEqual(timers);
  // An invoice that is in force again holds its time once more, so nothing is left waiting.
  await setStatus('sent');
  expect(await waiting('2026-12')).toEqual({});
});

it.each([
  ['a draft that is deleted before the contract', ['invoice', 'contract']],
  ['a draft that is deleted after the contract', ['contract', 'invoice']],
  ['an invoice that its form takes it off', ['timer', 'contract']],
] as const)('charges time without a mistaken rate that it had on %s', async (_, order) => {
  await make(1, HOURLY);
  const mistake = await make(1, { ...HOURLY, rate: '900' });
  const id = track(1, '2026-12-10', 3);
  await bill(1, { from: '2026-12-01', to: '2026-12-31' });
  // The paths are put together before the first step, as the invoice can't be looked up any more
  // once it is deleted.
  const requests = {
    invoice: `DELETE invoices/${server.records.invoices.at(-1)!.id}`,
    timer: `POST timer/save/${id}`,
    contract: `DELETE clients/${clientId(1)}/contracts/${mistake.id}`,
  };
  // The empty invoice_id goes along with each step, but it is meant for the timer's form, where it
  // takes the time off the invoice. In the end 3 hours cost 300 and not 2700.
  for (const step of order) await mara(requests[step], { invoice_id: null });
  expect(await waiting('2026-12')).toEqual({ 1: 300 });
});

it("fixes the rate of time on an invoice that leaves its contract's price", async () => {
  await make(1, RETAINER);
  const id = track(1, '2026-12-01', 2);
  const number = await bill(1, { from: '2026-12-01', to: '2026-12-31' });
  // Moves the time to another client while it stays on the invoice. The fee of 1000 remains and 2
  // hours at client 2's rate of 140 are added, which makes 1280.
  await mara(`POST timer/save/${id}`, { client_id: clientId(2) });
  // Would make the 2 hours cost 600 if the line still looked its rate up.
  await make(2, { ...HOURLY, rate: '300' });
  const { invoice, timers } = await read(number);
  expect([invoice.total, subtotal(timers)]).toEqual([1280, 1280]);
});

it('bills time by its new client that is moved and put on an invoice at once', async () => {
  const { id: contract_id } = await make(1, HOURLY);
  const id = track(1, '2026-12-01');
  // Ties the time to the contract of client 1 by name, so the move below must drop that contract
  // as well.
  await mara(`POST timer/save/${id}`, { contract_id });
  track(2, '2026-12-01');
  const invoice_id = await bill(2, { from: '2026-12-01', to: '2026-12-31' });
  // Client and invoice change in one request. The line has to be priced after the move, at 140 and
  // not at the former 100.
  await mara(`POST timer/save/${id}`, { client_id: clientId(2), invoice_id });
  expect((await read(invoice_id)).timers).toMatchObject([{ client_rate: 140 }, { client_rate: 140 }]);
});

// The invoice already holds an hour of client 2 at 140. An hourly contract adds 100, while time
// under a fixed price adds nothing.
it.each([
  ['an hourly rate', HOURLY, 240],
  ['a price for the whole', WHOLE, 140],
])('bills time by %s whose form puts it on an invoice, also when that is sent twice', async (_, terms, total) => {
  const contract = await make(1, terms);
  track(2, '2026-12-01');
  const invoice_id = await bill(2, { from: '2026-12-01', to: '2026-12-31' });
  // Read once, before the loop, so that the second try sends the very same form again.
  const form = await mara(`GET timer/${track(1, '2026-12-01')}`);
  for (let tries = 0; tries < 2; tries += 1) await mara(`POST timer/save/${String(form.id)}`, { ...form, invoice_id });
  await save(contract, { ...terms, rate: '300', rate_effective_date: '2026-12-01' });
  const { invoice, timers } = await read(invoice_id);
  expect([invoice.total, subtotal(timers)]).toEqual([total, total]);
});

// The budget counts by the month of the list's last day: 14 hours in December, and none in
// January.
it('measures what a contract has used up to the last day that a list shows', async () => {
  const { id } = await make(1, { ...HOURLY, budgeted_hours: '10' });
  track(1, '2026-12-10', 14);
  await inJanuary();
  const progress = async (end: string) => {
    const { contract_progress } = await mara<{ contract_progress: object }>('POST invoiceable-timers', { end });
    return contract_progress;
  };
  expect(await progress('2026-12-31')).toMatchObject({ [id]: { label: '14 of 10 hrs' } });
  expect(await progress('2027-01-31')).toMatchObject({ [id]: { label: '0 of 10 hrs' } });
});
