/*
 * Drives the contract routes over a running sandbox as signed-in members and checks the answers,
 * the stored records and the notices to owners. A server is started before each test and closed
 * after it, with the clock standing at noon UTC on 2026-08-05, so expected start days, current
 * periods and planned prices are counted from that day. `mara` asks as an owner; other members
 * sign in where a test is about what they may see.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Contract } from '#core/records/contract.ts';
import type { SavedContract } from '#core/records/contractForm.ts';
import { testClock } from '../../clock.ts';
import { clientId, projectId } from '../../demoIds.ts';
import { listen } from '../../listen.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';
import { invoiceLines } from '../invoices/invoiceLines.ts';

let server: Sandbox;
let mara: Ask;
beforeEach(async () => {
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z') });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

/**
 * The answer to a project's list. A client's list carries `contracts` alone, so `client_contracts`
 * can be read only after asking for a project.
 */
interface Lists {
  readonly contracts: readonly Contract[];
  readonly client_contracts: readonly Contract[];
}

const OF_PROJECT = `projects/${projectId(1)}/contracts`;
const OF_CLIENT = `clients/${clientId(2)}/contracts`;
const listed = (path: string, ask = mara) => ask<Lists>(`GET ${path}`);
const defaults = async (path: string) =>
  (await listed(path)).contracts.filter(({ is_default }) => is_default).map(({ id }) => id);

// The last column holds what owners hear after the deletion. When the client's default goes, Shop
// care takes over, which is a fifth event; for the project the list must end after four.
it.each([
  ['a project', OF_PROJECT, []],
  ['a client', OF_CLIENT, [{ action: 'updated', contract: { name: 'Shop care', is_default: true } }]],
])('makes, changes and deletes contracts of %s, which has one default; owners hear of it', async (_, path, former) => {
  // Listens as another member than the one who makes the changes, since notices go to all owners
  // of the company.
  const heard = await listen(server, 2);
  const form = { type: 'hourly', name: 'Care ', rate: '87.50', start_date: '', is_default: true };
  const { contract } = await mara<SavedContract>(`POST ${path}`, form);
  expect(contract).toMatchObject({ name: 'Care', rate: 87.5, start_date: '2026-08-05', is_default: true });
  expect(await defaults(path)).toEqual([contract.id]);

  // A new contract is pushed to the end of the records, so the first one listed is an older one.
  const other = (await listed(path)).contracts[0]!.id;
  await mara(`PUT ${path}/${other}/set-default`);
  expect(await defaults(path)).toEqual([other]);
  await mara(`PUT ${path}/${contract.id}`, { ...form, name: 'Upkeep' });
  expect(await defaults(path)).toEqual([contract.id]);
  await mara(`DELETE ${path}/${contract.id}`);
  // The row stays in the records with a `deleted_at`, but is no longer found among its owner's
  // contracts, hence the 404.
  expect(await mara(`DELETE ${path}/${contract.id}`)).toMatchObject({ http: 404 });
  expect((await listed(path)).contracts.map(({ id }) => id)).not.toContain(contract.id);
  // Notices may arrive after the answers, so this waits for them. A contract that merely loses the
  // default to another gets no event of its own.
  await expect
    .poll(() => heard)
    .toMatchObject([
      { action: 'created', contract: { name: 'Care' } },
      { action: 'updated', contract: { id: other } },
      { action: 'updated', contract: { name: 'Upkeep' } },
      { action: 'deleted', contract: { name: 'Upkeep' } },
      ...former,
    ]);
});

it('lets work keep the price of its day, whatever is changed since', async () => {
  const path = `clients/${clientId(1)}/contracts`;
  const [contract] = (await listed(path)).contracts;
  const invoices = () => server.records.invoices.map(({ invoice_id }) => invoiceLines(invoice_id, server.records));
  // Worked out before any change: `invoiceLines` reads the records anew at each call, so the same
  // invoices can be compared at the end.
  const billed = invoices();
  // Sends the whole contract back as a form does. The empty `rate_effective_date` means from today
  // on, and `fields` come last so that each call can override the rest.
  const save = (fields: object) =>
    mara<SavedContract>(`PUT ${path}/${contract!.id}`, {
      ...contract,
      rate: '140',
      rate_effective_date: '',
      ...fields,
    });

  // Without a day, the 150 starts on 2026-08-05, which ends the 140 on the day before. The
  // contract keeps its id, and `affected_timers` comes along because the rate of an hourly or
  // retainer price changed.
  expect(await save({ rate: '150' })).toMatchObject({
    contract: { rate: 150, rate_history: [{ rate: 130 }, { rate: 140, end_date: '2026-08-04' }, { rate: 150 }] },
    new_contract_id: contract!.id,
    affected_timers: { auto: { count: expect.any(Number) }, manual: { count: expect.any(Number) } },
  });
  // A price that lies ahead leaves today's 150 in place; its first day shows up as
  // `rate_effective_date`.
  expect(await save({ rate: '160', rate_effective_date: '2026-09-01' })).toMatchObject({
    contract: { rate: 150, rate_effective_date: '2026-09-01' },
  });
  // 150 is already today's price, so `pricesUnder` gives no `since` and the answer names no
  // affected time.
  expect(await save({ rate: '150', name: 'Upkeep' })).not.toHaveProperty('new_contract_id');
  await mara(`DELETE ${path}/${contract!.id}`);
  expect(invoices().map((lines) => lines.map(({ client_rate }) => client_rate))).toEqual(
    billed.map((lines) => lines.map(({ client_rate }) => client_rate)),
  );
});

// Each case is laid over a form with type hourly and rate 90, so that "no price" has to empty the
// rate, while the retainer still has one and lacks just its hours.
it.each([
  ['a rate that is no number', { rate: '1,500' }, 'rate'],
  ['a negative rate', { rate: '-5' }, 'rate'],
  ['a day that is none', { end_date: '2026-02-30' }, 'end_date'],
  ['an end before the start', { start_date: '2026-08-05', end_date: '2026-08-04' }, 'end_date'],
  ['more than the whole as a commission', { commission_percent: '101' }, 'commission_percent'],
  ['no price', { rate: '' }, 'rate'],
  ['a retainer without hours', { type: 'retainer' }, 'budgeted_hours'],
  ['a commission for nobody', { commission_percent: '5' }, 'commission_recipient_type'],
  ['a signed contract that is no web page', { attachment_url: 'ftp://a.test/b' }, 'attachment_url'],
])('refuses %s', async (_, fields, field) => {
  // Checks that the named field has a message; errors on further fields would not fail the test.
  expect(await mara(`POST ${OF_PROJECT}`, { type: 'hourly', rate: '90', ...fields })).toMatchObject({
    http: 422,
    errors: { [field]: [expect.any(String)] },
  });
});

it("takes a client's contracts out of a project, and no others", async () => {
  const path = `projects/${projectId(2)}`;
  const excluded = async () =>
    (await listed(`${path}/contracts`)).client_contracts.filter((one) => one.excluded).map(({ id }) => id);
  expect(await excluded()).toEqual([7]);
  // The list sent replaces the former one: 7 has to be sent again to stay excluded.
  await mara(`PUT ${path}/excluded-contracts`, { excluded_contracts: [2, 7] });
  expect(await excluded()).toEqual([2, 7]);
  // Contract 1 isn't inherited by this project, so the whole request is refused.
  expect(await mara(`PUT ${path}/excluded-contracts`, { excluded_contracts: [1] })).toMatchObject({ http: 422 });
  await mara(`PUT ${path}/excluded-contracts`, { excluded_contracts: [] });
  expect(await excluded()).toEqual([]);
});

it('shows members the contracts without money, guests none, and lets neither change them', async () => {
  const [theo, sam] = [await signIn(server, 4), await signIn(server, 6)];
  const [contract] = (await listed(OF_PROJECT, theo)).contracts;
  // Members get the same record with its money fields set to null and the price history emptied;
  // names and hours stay.
  expect(contract).toMatchObject({ name: 'Care plan', rate: null, amount: null, rate_history: [] });
  expect(await listed(OF_PROJECT, sam)).toMatchObject({ http: 403 });
  for (const request of [`POST ${OF_PROJECT}`, `DELETE ${OF_PROJECT}/3`, 'GET contracts/3/history']) {
    // The POST route needs a type, so one is sent to have the refusal come from the role and not
    // from a missing field.
    expect(await theo(request, request.startsWith('GET') ? {} : { type: 'hourly' })).toMatchObject({ http: 403 });
  }
});

it('tells what a contract has used in its last periods, and how much of it was the own time', async () => {
  const monthly = await mara('GET contracts/3/history');
  expect(monthly).toMatchObject({ bucket_period: 'monthly', target: { type: 'hours', value: 8, period: 'monthly' } });
  const { contracts } = await listed(OF_PROJECT);
  // The bar of the running month must agree with the hours that the contract list gives for this
  // month.
  expect((monthly.bars as readonly unknown[]).slice(-1)).toEqual([
    expect.objectContaining({ label: 'Aug', is_current: true, hours: contracts[0]!.hours_this_month }),
  ]);
  // Seven past weeks and the current one, which began on Monday, August 3.
  expect(await mara('GET contracts/2/history')).toMatchObject({
    bucket_period: 'weekly',
    bars: [...Array(7).fill({ is_current: false }), { label: 'Aug 3', is_current: true }],
  });
});

it.each([
  ['a project', OF_PROJECT],
  ['a client', OF_CLIENT],
])('makes one contract for each milestone of %s, or none', async (_, path) => {
  const make = (...milestones: readonly object[]) =>
    mara<{ contracts: Contract[] }>(`POST ${path}/multi-milestone`, { name: 'Redesign', milestones });
  const count = server.records.contracts.length;
  const design = { name: 'Design', type: 'fixed_price', amount: 1200.5, rate: null, end_date: '2026-09-30' };
  // One milestone of an unknown type refuses the good one beside it too; the count below shows
  // that nothing was stored.
  expect(await make(design, { ...design, name: 'Care', type: 'barter' })).toMatchObject({ http: 422 });
  expect(await make()).toMatchObject({ http: 422 });
  expect(server.records.contracts).toHaveLength(count);

  // The second milestone ended before today, so its start moves back to its end, 2026-08-01,
  // instead of lying after it. The first starts today.
  const { contracts } = await make(design, { name: 'Care', type: 'hourly', amount: null, end_date: '2026-08-01' });
  expect(contracts).toMatchObject([
    { name: 'Redesign: Design', amount: 1200.5, start_date: '2026-08-05', end_date: '2026-09-30', is_default: false },
    { name: 'Redesign: Care', rate: null, start_date: '2026-08-01', end_date: '2026-08-01' },
  ]);
  expect((await listed(path)).contracts.map(({ id }) => id)).toEqual(
    expect.arrayContaining(contracts.map(({ id }) => id)),
  );
});
