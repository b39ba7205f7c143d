/*
 * Checks which rate and which contract tracked time falls under, and how usage adds up by month,
 * week and period. The clock stands at noon UTC on Wednesday, August 5, 2026, and the demo timers
 * are removed, so every hour counted comes from track(). raise() changes the price of contract 1,
 * apply() moves kept time to it, and rateOf() reads what a timer then costs. Expected figures rest
 * on the demo prices: 130 until June, 140 from July 1.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Contract } from '#core/records/contract.ts';
import type { SavedContract } from '#core/records/contractForm.ts';
import type { Timer } from '#core/records/timer.ts';
import { testClock } from '../../clock.ts';
import { clientId, projectId, who } from '../../demoIds.ts';
import { listen } from '../../listen.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';
import { newTimer } from '../time/newTimer.ts';

let server: Sandbox;
let mara: Ask;
const clock = testClock('2026-08-05 12:00:00Z');
beforeEach(async () => {
  // The clock is shared by all tests, so each puts it back before the server starts and dates the
  // demo data from it.
  clock.set('2026-08-05 12:00:00Z');
  server = await startSandbox({ clock });
  mara = await signIn(server, 1);
  server.records.timers = [];
});
afterEach(() => server.close());

const PATH = `clients/${clientId(1)}/contracts`;
const CONTRACT = 1; // 140 dollars an hour
const CARE_PLAN = 3; // of a project that inherits the other
/**
 * Counts on through all tests without a reset, which keeps ids unique within each.
 */
let lastId = 100;
/**
 * Adds one hour of work for client 1 straight to the records, past the routes and their checks.
 * Fields in more win, so a test can set an invoice, a rate or another length.
 */
function track(report_at: string, more: object = {}): number {
  lastId += 1;
  const timer = newTimer(lastId, who.mara, report_at);
  server.records.timers.push({ ...timer, client_id: clientId(1), duration: 3600, ...more });
  return lastId;
}
/**
 * Sends the whole contract back as a form would, with only the rate and its first day replaced.
 */
async function raise(rate: string, rate_effective_date = '2026-08-01'): Promise<SavedContract> {
  const { contracts } = await mara<{ contracts: Contract[] }>(`GET ${PATH}`);
  const contract = contracts.find(({ id }) => id === CONTRACT);
  return mara(`PUT ${PATH}/${CONTRACT}`, { ...contract, rate, rate_effective_date });
}
/**
 * A rate set on the timer itself wins over the one that its contract gives it.
 */
const rateOf = async (id: number) => {
  const { client_rate, default_client_rate } = await mara<Timer>(`GET timer/${id}`);
  return client_rate ?? default_client_rate;
};
const apply = (ids: readonly number[], ask = mara) =>
  ask('POST contracts/apply-rate-retro', { new_contract_id: CONTRACT, timer_ids: ids });

it('leaves tracked time at the rate that it had, until the new one is applied to it', async () => {
  const july = track('2026-07-31 10:00:00');
  const august = track('2026-08-03 10:00:00');
  const agreed = track('2026-08-03 12:00:00', { client_rate: 90 });
  const invoiced = track('2026-08-04 10:00:00', { invoice_id: '1001' });
  const first = await raise('150');
  // The work of July lies before the new rate begins, and invoiced work is in neither group. Time
  // with a rate of its own is listed apart, as manual.
  expect(first).toMatchObject({
    new_contract_id: CONTRACT,
    affected_timers: { auto: { count: 1, hours: 1, ids: [august] }, manual: { count: 1, ids: [agreed] } },
  });
  // The same change sent again must report the same timers, not an empty list because the price is
  // already 150.
  expect(await raise('150'), 'when the answer was lost').toEqual(first);
  const since = track('2026-08-05 13:00:00');
  const rates = async () => Promise.all([july, august, agreed, invoiced, since].map(rateOf));
  // Only the timer added after the change costs 150. The one of August 3 falls on a day priced at
  // 150 too, but keeps its 140.
  expect(await rates()).toEqual([140, 140, 90, 140, 150]);

  // Left as it is, it waits for the next change, together with what came since.
  const { affected_timers } = await raise('160');
  expect(affected_timers?.auto.ids).toEqual([august, since]);
  expect(await rates()).toEqual([140, 140, 90, 140, 150]);

  // Listening starts before the change, so that the message cannot be missed.
  const heard = await listen(server, 2);
  const everything = [july, august, agreed, invoiced, since];
  // Four ids are sent and two are moved: the agreed rate and the invoiced hour stay.
  expect(await apply(everything.slice(1))).toMatchObject({ updated: 2, hours: 2 });
  expect(await rates()).toEqual([140, 160, 90, 140, 160]);
  await expect.poll(() => heard).toContainEqual(expect.objectContaining({ item_type: 'CONTRACT_UPDATED' }));
  expect(await apply([august], await signIn(server, 4))).toMatchObject({ http: 403 });
});

it('prices work by the day that its invoice names, wherever somebody did it', async () => {
  const { companies, companyUsers } = server.records;
  // Without a time zone of the company, the owner's decides which day it is. At 20:00 UTC it is
  // already five in the morning of August 1 in Tokyo, where the new rate would apply.
  change(companies, companies[0]!, { settings: { ...companies[0]!.settings, timezone: '' } });
  const theo = companyUsers.find(({ id }) => id === who.theo)!;
  change(companyUsers, theo, { timezone: 'Asia/Tokyo' });
  await raise('150');
  const work = track('2026-07-31 20:00:00', { company_user_id: who.theo }); // August for him, July for the owner
  expect(await rateOf(work)).toBe(140);
});

it('counts work for a new default from its day on, and as before once that is taken back', async () => {
  track('2026-08-03 10:00:00', { project_id: projectId(1) });
  track('2026-08-05 10:00:00', { project_id: projectId(1) });
  track('2026-08-05 12:00:00', { project_id: projectId(1), invoice_id: '1001' });
  const path = `projects/${projectId(1)}/contracts`;
  const hours = async () => {
    const { contracts } = await mara<{ contracts: Contract[] }>('GET contracts');
    return [CONTRACT, CARE_PLAN].map((id) => contracts.find((one) => one.id === id)!.hours_total);
  };
  // Contract 1 is the client's default, and the project inherits it, so all three hours count
  // there at first.
  expect(await hours()).toEqual([3, 0]);
  await mara(`PUT ${path}/${CARE_PLAN}/set-default`);
  // The new default holds from today, August 5. The hour of August 3 stays, and so does the
  // invoiced one of today, which leaves one to move.
  expect(await hours()).toEqual([2, 1]);
  await mara(`PUT ${path}/${CARE_PLAN}`, { is_default: false });
  expect(await hours()).toEqual([3, 0]);
});

it.each([
  // The evening before in New York, and the next morning in Tokyo.
  ['America/New_York', '2026-08-01 03:59:59', '2026-08-01 04:00:00'],
  ['Asia/Tokyo', '2026-07-31 14:59:59', '2026-07-31 15:00:00'],
])("begins a new rate on the company's day in %s, wherever its owners are", async (timezone, before, first) => {
  server.records.companies = server.records.companies.map((row) => ({
    ...row,
    settings: { ...row.settings, timezone },
  }));
  // Berlin is a decoy. By its day both New York times would fall in August and both Tokyo times in
  // July, so using an owner's zone would fail either way.
  server.records.companyUsers = server.records.companyUsers.map((row) => ({ ...row, timezone: 'Europe/Berlin' }));
  const [earlier, later] = [track(before), track(first)];
  expect((await raise('150')).affected_timers?.auto.ids).toEqual([later]);
  // Applying the rate to both shows that the earlier one still gets the price of its own day, 140.
  await apply([earlier, later]);
  expect([await rateOf(earlier), await rateOf(later)]).toEqual([140, 150]);
});

it('lists the contracts of a month with what they had used by its end, on terms of today', async () => {
  track('2026-06-30 10:00:00');
  track('2026-07-31 10:00:00', { duration: 7200 });
  track('2026-08-04 10:00:00');
  await raise('150');
  const of = async (month?: string) => {
    const { contracts } = await mara<{ contracts: Contract[] }>('GET contracts', month ? { month } : {});
    return contracts;
  };
  const usage = async (month?: string) => (await of(month)).find(({ id }) => id === CONTRACT);
  // One hour in June, two in July and one on August 4 make four. July 31 was a Friday, so this
  // week has only the last.
  expect(await usage()).toMatchObject({ hours_used: 4, hours_this_month: 1, hours_last_month: 2, hours_this_week: 1 });
  // Seen from July 31: the hour of August is gone, and June's 130 plus twice 140 gives 410. The
  // rate is still today's 150.
  expect(await usage('2026-07')).toMatchObject({
    rate: 150,
    hours_used: 3,
    hours_total: 3,
    amount_used: 3 * 140 - 10, // June cost 130
    hours_this_month: 2,
    hours_last_month: 1,
    hours_this_week: 2, // that of July 31
  });

  // Created today, August 5, so it belongs to the list of August and not to that of July.
  const { contract } = await mara<SavedContract>(`POST ${PATH}`, { type: 'hourly', name: 'New', rate: '90' });
  expect((await of('2026-08')).map(({ id }) => id)).toContain(contract.id);
  expect((await of('2026-07')).map(({ id }) => id)).not.toContain(contract.id);
  // The month needs two digits, so this is refused rather than read as January.
  expect(await mara('GET contracts', { month: '0020-1' })).toMatchObject({ http: 422 });
  expect(await (await signIn(server, 4))('GET contracts')).toMatchObject({ http: 403 });
});

it.each([
  ['fixed', 3],
  ['monthly', 2],
  [null, 2], // a month, as long as nobody says otherwise
  ['weekly', 1],
] as const)('measures a %s budget at cost by what was used in its period', async (period, hours) => {
  const { contracts } = server.records;
  const atCost = contracts.find(({ type }) => type === 'at_cost')!;
  change(contracts, atCost, { period });
  // One hour on a Friday in July, one on Saturday, August 1, and one on Tuesday of this week:
  // three in all, two this month, one this week.
  for (const day of ['2026-07-31', '2026-08-01', '2026-08-04']) {
    track(`${day} 10:00:00`, { client_id: atCost.client_id, user_rate: 80 });
  }
  const listed = await mara<{ contracts: Contract[] }>('GET contracts');
  // The hours used stay at three whatever the period is; only the amount follows it, for example 2
  // * 80 = 160 for a month.
  expect(listed.contracts.find(({ id }) => id === atCost.id)).toMatchObject({ hours_used: 3, amount_used: hours * 80 });
});
