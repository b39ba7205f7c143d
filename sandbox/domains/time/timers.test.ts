/*
 * Checks what the reading routes for timers answer: whose timers a reader gets, on which days they
 * fall and which rates are shown. Before each test a fresh sandbox starts with its clock at noon
 * UTC on 5 August 2026. The tests rely on seeded timers by id, and where a limit matters they
 * rewrite records on the server directly, then ask through the routes.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Timer } from '#core/records/timer.ts';
import { testClock } from '../../clock.ts';
import { who } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z') })));
afterEach(() => server.close());

interface Answer {
  readonly timers: readonly Timer[];
  readonly other_timers: readonly Timer[];
  readonly next_day_timers?: readonly Timer[];
}
/**
 * Takes a user's id, whereas rows name the person by company user: user 1 is 1001 there.
 */
async function timersOf(user: number, query: Readonly<Record<string, string>> = {}): Promise<Answer> {
  return (await signIn(server, user))<Answer>('GET timers', query);
}
/**
 * A plain sort would compare the ids as text and put 10 before 2.
 */
const ids = (rows: readonly { readonly id: number }[] = []) => rows.map(({ id }) => id).sort((a, b) => a - b);

it("gives everybody their own timers and the others' of these days, and what still runs; a guest none", async () => {
  const { records } = server;
  // Timer 4 is too old for the days around today, so only their status can bring its copies 901
  // and 902 in.
  const old = records.timers.find((row) => row.id === 4)!;
  const forgotten = { ...old, company_user_id: who.lena, status: 'running' } as const;
  records.timers.push({ ...forgotten, id: 901 }, { ...forgotten, id: 902, company_user_id: who.mara });
  const [mara, theo, sam] = [await timersOf(1), await timersOf(4), await timersOf(6)];
  expect(ids(mara.timers)).toEqual([1, 2, 3, 8, 9, 10, 40, 46, 902]);
  expect(ids(mara.other_timers)).toEqual(expect.arrayContaining([6, 7, 901]));
  expect(ids(theo.timers)).toEqual(expect.arrayContaining([6, 7]));
  expect(ids(theo.other_timers)).toEqual(expect.arrayContaining([1, 901, 902]));
  expect(sam).toMatchObject({ timers: [], other_timers: [] });
});

// 12:00 UTC is 02:00 of August 6 there, while a page in Honolulu still has the 5th.
it('counts the days of the person, with the neighbours for pages in another zone', async () => {
  const { records } = server;
  change(records.companyUsers, records.companyUsers[0]!, { timezone: 'Pacific/Kiritimati' });
  const [timer] = records.timers;
  // The 5th to the 7th last there from 10:00 UTC on the 4th to 10:00 UTC on the 7th, the end
  // excluded. Ids are places in this list, so 1 and 2 remain.
  const times = ['08-04 09:59:59', '08-04 10:00:00', '08-07 09:59:59', '08-07 10:00:00'];
  // Paused, since a running timer would be listed whatever its day.
  records.timers = times.map((time, id) => ({ ...timer!, id, status: 'paused', report_at: `2026-${time}` }));
  expect(ids((await timersOf(1)).timers)).toEqual([1, 2]);
});

it('tells names, hours and the contract, but no rate that is not for the reader', async () => {
  const { timers } = await timersOf(1);
  // The 0.6 hours are the 2160 seconds stored before the current run: 2160 / 36 = 60 hundredths.
  expect(timers).toContainEqual(
    expect.objectContaining({
      id: 1,
      status: 'running',
      task_title: 'Rebuild the trail-finder map with clustered pins',
      project_name: 'Trail finder',
      client_name: 'Kestrel Outdoors',
      effective_contract_id: 1,
      contract_name: 'Ongoing development',
      contract_rate: 140,
      default_client_rate: 140,
      user_rate: 80,
      time_rounded: 0.6,
    }),
  );
  const theo = await timersOf(4);
  const rates = ['user_rate', 'default_user_rate', 'client_rate', 'default_client_rate', 'contract_rate'] as const;
  // Theo is no owner: what clients pay stays null even on his own timer, and the worker's rates
  // are put back there alone.
  const hidden = Object.fromEntries(rates.map((rate) => [rate, null]));
  expect(theo.timers).toContainEqual(
    expect.objectContaining({ id: 7, ...hidden, user_rate: 55, default_user_rate: 55 }),
  );
  expect(theo.other_timers).toContainEqual(expect.objectContaining({ id: 1, ...hidden }));
  expect(await (await signIn(server, 4))('GET timer/4')).toMatchObject({ id: 4, ...hidden });
});

// Mara's timer 9 began at 09:53 UTC today, her timer 1 at 10:52; timer 10 counts for noon tomorrow.
it.each([
  ['UTC', '2026-08-05', [1, 9], [10]],
  ['Pacific/Kiritimati', '2026-08-05', [9], [1]], // 14 hours ahead
  ['Pacific/Honolulu', '2026-08-04', [9], [1]], // 10 hours behind
  ['Nowhere/Atlantis', '2026-08-05', [1, 9], [10]],
])('takes the days of %s', async (timezone, date, onDay, nextDay) => {
  const answer = await timersOf(1, { timezone, date });
  // In Kiritimati the 5th ends at 10:00 UTC: timer 9 is on it, timer 1 on the next day. Though it
  // runs, timer 1 isn't listed under both. An unknown zone gives the days of UTC.
  const known = (id: number) => [1, 9, 10].includes(id);
  expect([ids(answer.timers).filter(known), ids(answer.next_day_timers).filter(known)]).toEqual([onDay, nextDay]);
});

it('sums up seven days, with the neighbours of the outer ones for pages in another zone', async () => {
  const mara = await signIn(server, 1);
  const { last_seven_days_timers: days } = await mara<{
    last_seven_days_timers: { date: string; isToday: boolean; timers: Timer[] }[];
  }>('GET timers/seven-day-summary', { date: '2026-08-04' });
  expect(days.map(({ date, isToday }) => [date.slice(-2), isToday])).toEqual(
    ['29', '30', '31', '01', '02', '03', '04'].map((day) => [day, false]),
  );
  const known = days.map(({ timers }) => ids(timers).filter((id) => id <= 10));
  // The last day also brings the 5th, with timers 1 and 9, but not the 6th, with timer 10.
  expect(known.at(-1)).toEqual([1, 2, 3, 6, 7, 8, 9]);
  // Outer days widen only outwards, so no timer may turn up twice.
  const all = days.flatMap(({ timers }) => ids(timers));
  expect(new Set(all).size).toBe(all.length);
});

it("adds up everybody's days for owners, in the company's zone", async () => {
  const mara = await signIn(server, 1);
  // Report times are text that sorts by time, so a date, even with just an hour, serves as a
  // limit. Without a person everybody counts.
  const seconds = (from: string, until: string, person?: number) =>
    server.records.timers
      .filter(
        (row) =>
          row.report_at >= from && row.report_at < until && row.company_user_id === (person ?? row.company_user_id),
      )
      .reduce((sum, row) => sum + row.duration, 0);
  const today = ['2026-08-05', '2026-08-06'] as const;
  expect(await mara('GET days')).toMatchObject({
    days: expect.arrayContaining([{ date: '2026-08-05' }]),
    userDays: { 1004: { '2026-08-05': { duration: seconds(...today, 1004) } } },
    adminDays: { '2026-08-05': { duration: seconds(...today) } },
  });
  const company = server.records.companies[0]!;
  const settings = { ...company.settings, timezone: 'Pacific/Kiritimati' }; // 14 hours ahead
  change(server.records.companies, company, { settings });
  expect(await mara('GET days')).toMatchObject({
    days: expect.arrayContaining([{ date: '2026-08-06' }]),
    adminDays: { '2026-08-06': { duration: seconds('2026-08-05 10', '2026-08-06 10') } },
  });

  change(server.records.companies, server.records.companies[0]!, { settings: { ...settings, timezone: '' } });
  change(server.records.companyUsers, server.records.companyUsers[1]!, { timezone: 'Asia/Tokyo' }); // an owner as well
  // Tokyo must not shift the sums: both owners get the same days, whoever asks.
  expect(await (await signIn(server, 2))('GET days')).toEqual(await mara('GET days'));
});

it('refuses a date that is no day', async () => {
  expect(await timersOf(1, { date: 'yesterday' })).toMatchObject({ http: 422 });
});
