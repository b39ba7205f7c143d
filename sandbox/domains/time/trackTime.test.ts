/*
 * Drives starting, resuming and stopping through the routes and checks the seconds that end up
 * stored. Tests move the clock themselves, so durations can be worked out exactly. Each test
 * begins at noon UTC with Mara, an owner, signed in and the seeded timer 1 already running.
 * Results are read from answers, rows and history, and in the last test from the events that
 * listening pages receive.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Timer, TimerHistoryEntry } from '#core/records/timer.ts';
import { type TestClock, testClock } from '../../clock.ts';
import { SECOND_COMPANY, taskId } from '../../demoIds.ts';
import { listen } from '../../listen.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

interface Started {
  readonly timer: Timer;
}

let clock: TestClock;
let server: Sandbox;
let mara: Ask;
beforeEach(async () => {
  clock = testClock('2026-08-05 12:00:00Z');
  server = await startSandbox({ clock });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

const timer = (id: number) => server.records.timers.find((row) => row.id === id)!;
const runningOf = (person: number) =>
  server.records.timers.filter((row) => row.status === 'running' && row.company_user_id === person);

it('lets a person do one thing at a time, and counts every second once', async () => {
  const before = timer(1).duration + timer(2).duration; // 1 runs since 11:38
  const started = await mara<Started>('POST timer/start-project-timer', { task_id: taskId(4), is_billable: 1 });
  expect(started).toMatchObject({
    timer: { status: 'running', duration: 0, task_id: taskId(4), project_id: expect.any(String), user_rate: 80 },
    timers: [{ id: 1, status: 'paused', duration: timer(1).duration }],
  });
  clock.pass(90);
  const resumed = await mara('POST timer/restart/2', { ...timer(2) });
  const { id } = started.timer;
  expect(resumed).toMatchObject({ timer: { id: 2, status: 'running' }, timers: [{ id, duration: 90 }] });
  clock.pass(60);
  // A new restarted_at here would lose the 60 seconds already run.
  await mara('POST timer/restart/2', { notes: 'Resumed in another window' }); // goes on as it is
  clock.pass(60);
  // The row's own 1800 seconds are sent back, so the server counts: 1800 + 120 = 1920.
  await mara('POST timer/stop/2', { ...timer(2), notes: 'Done' });
  clock.pass(600);
  // A paused timer takes notes only; neither the 9999 seconds nor the ten minutes since count.
  expect(await mara('POST timer/stop/2', { duration: 9999 })).toMatchObject({ timer: { notes: 'Done' } });

  expect(runningOf(1001)).toEqual([]);
  // 1320 + 90 + 120 = 1530 seconds, just the span from 11:38 to 12:03:30, without gap or overlap.
  expect(timer(1).duration + timer(id).duration + timer(2).duration - before).toBe(22 * 60 + 90 + 120);
  const { history } = await mara<{ history: TimerHistoryEntry[] }>('GET timer/2/history');
  expect(history.slice(-3)).toMatchObject([
    { status: 'running', duration: 1800 },
    { status: 'running', notes: 'Resumed in another window' },
    { status: 'paused', duration: 1920, notes: 'Done', updated_at: '2026-08-05 12:03:30' },
  ]);
});

// Timer 1 had 2160 seconds when it went on, 1320 seconds ago.
it.each([
  ['the stored seconds, and leaves counting to the server', { duration: 2160 }, 3480],
  ['those shown when "stop" was clicked a minute ago', { duration: 3419.6 }, 3420],
  ['more than have passed, by a clock that is fast', { duration: 4000 }, 3480],
  ['those of an earlier run', { duration: 2400, restarted_at: '2026-08-05 10:52:00' }, 3480],
  ['a task that is gone', { task_id: taskId(23) }, 3480],
])('stops a timer for a page that sends %s', async (_, sent, duration) => {
  // The server counts 2160 + 1320 = 3480, which caps what a page shows: 4000 comes down to it,
  // while 3419.6 is rounded and kept. The 2400 would fit under the cap but belong to another run,
  // so they are dropped. A missing task doesn't keep the timer from stopping.
  expect(await mara('POST timer/stop/1', { ...sent, notes: 'Last words' })).toMatchObject({
    timer: { status: 'paused', duration, notes: 'Last words', task_id: taskId(2) },
  });
});

it('stops what somebody runs in their other company, and tells of it no more than its time', async () => {
  const user = server.records.users.find(({ id }) => id === 1)!;
  // Her memberships share the user's id, by which stopOthers finds what she runs.
  change(server.records.users, user, { current_company_id: SECOND_COMPANY });
  const started = await mara('POST timer/start-project-timer', { is_billable: 0 });
  expect(started).toMatchObject({ timer: { task_id: null, is_billable: false }, timers: [] });
  const { report_at } = timer(1);
  // An exact match: any further field of the other company, such as a task or rate, would fail
  // here.
  expect(started.ended_elsewhere).toEqual([{ company_name: 'Northlight Studio', report_at, duration: 3480 }]);
  expect(timer(1)).toMatchObject({ status: 'paused', duration: 3480 });
});

it('keeps a timer on the day of its start, with all its time, and in reach while it runs', async () => {
  clock.set('2026-08-06T03:30:00Z'); // half past eleven at night in New York, half past twelve at noon in Tokyo
  mara = await signIn(server, 1);
  const { id } = (await mara<Started>('POST timer/start-project-timer')).timer;
  const isOn = async (date: string, timezone: string) => {
    const { timers } = await mara<{ timers: Timer[] }>('GET timers', { date, timezone });
    return timers.some((row) => row.id === id);
  };
  const newYork = async () => [
    await isOn('2026-08-05', 'America/New_York'),
    await isOn('2026-08-06', 'America/New_York'),
  ];
  clock.pass(3000);
  // It is 00:20 on the 6th in New York; the timer is on the 5th by its start and on the 6th
  // because it runs.
  expect(await newYork()).toEqual([true, true]);
  await mara(`POST timer/stop/${id}`);
  expect(timer(id).duration).toBe(3000);
  // Once stopped it is on the day of its start alone, though 20 of its 50 minutes fell after
  // midnight.
  expect(await newYork()).toEqual([true, false]);
  expect([await isOn('2026-08-05', 'Asia/Tokyo'), await isOn('2026-08-06', 'Asia/Tokyo')]).toEqual([false, true]);
});

it('leaves the running timer alone when the next one cannot start', async () => {
  // Each refusal has to come before stopOthers, or a failed start would leave her with nothing
  // running.
  expect(await mara('POST timer/start-project-timer', { task_id: 'gone' })).toMatchObject({ http: 404 });
  expect(await mara('POST timer/restart/3')).toMatchObject({ http: 409 }); // reviewed
  change(server.records.timers, timer(2), { invoice_duration: 60 });
  expect(await mara('POST timer/restart/2')).toMatchObject({ http: 409 });
  expect(await mara('POST timer/restart/7')).toMatchObject({ http: 403 }); // somebody else's
  expect(runningOf(1001)).toHaveLength(1);
  // Zero blocks nothing but must turn into null: kept, it would still stand for the time to bill,
  // which falls back to the tracked seconds only on null.
  change(server.records.timers, timer(2), { invoice_duration: 0 }); // as a voided invoice leaves it
  expect(await mara('POST timer/restart/2')).toMatchObject({ timer: { status: 'running', invoice_duration: null } });
});

it('tells every page at once, each with the rates that its reader may see', async () => {
  const pages = await Promise.all([1, 2, 4, 6].map((user) => listen(server, user)));
  const usage = { item_type: 'CONTRACT_USAGE_UPDATED', contract_id: 1, hours_used: expect.any(Number) };
  const stopped = { id: 1, status: 'paused', duration: 3480 };
  await mara('POST timer/stop/1');
  // Events may arrive after the answer, hence the polling. The guest gets none.
  await expect.poll(() => pages.map((heard) => heard.length)).toEqual([2, 2, 2, 0]);
  // Content comes under timer, as JSON text in value, or as the event itself.
  const [toMara, toPriya, toTheo] = pages.map((heard) =>
    heard.map((event) => event.timer ?? (event.value ? JSON.parse(String(event.value)) : event)),
  );
  const withMoney = [
    { ...stopped, user_rate: 80, contract_rate: 140 },
    { ...usage, amount_used: expect.any(Number) },
  ];
  expect(toMara).toMatchObject(withMoney);
  expect(toPriya).toMatchObject(withMoney);
  expect(toTheo).toMatchObject([
    { ...stopped, user_rate: null, contract_rate: null },
    { ...usage, amount_used: null },
  ]);
});
