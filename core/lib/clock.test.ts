import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type * as Clock from './clock.ts';

const NOON = Date.UTC(2026, 10, 12, 12);
const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

let clock: typeof Clock;
/** What the steady clock of the page shows. */
let steady = 0;

beforeEach(async () => {
  vi.useFakeTimers({ now: NOON, toFake: ['Date'] });
  vi.spyOn(performance, 'now').mockImplementation(() => steady);
  vi.resetModules();
  clock = await import('./clock.ts');
});
afterEach(() => vi.useRealTimers());

/** Time passes; for a machine that sleeps not on the steady clock, for one that is being set not as much on its own. */
function pass(ms: number, { isAsleep = false, setBy = 0 } = {}) {
  vi.setSystemTime(Date.now() + ms + setBy);
  if (!isAsleep) steady += ms;
}

/** The server, whose clock differs so much from the machine's, is asked and answers after some time. */
function ask(difference: number, { takes = 100 } = {}) {
  const sinceRequest = clock.startStopwatch();
  pass(takes / 2);
  const told = Math.floor((Date.now() + difference) / 1000) * 1000;
  pass(takes / 2);
  clock.followServer(told, sinceRequest());
}

const lead = () => clock.present() - Date.now();

test.each([
  ['agrees', 0, 0],
  ['is 1 second off', 1000, 0],
  ['is 5 minutes slow', 5 * MINUTE, 5 * MINUTE],
  ['is an hour fast', -HOUR, -HOUR],
  ['is two days off, or the server is', 2 * DAY, 0],
])('the clock of a machine that %s is corrected by what the server tells', (_, difference, expected) => {
  ask(difference);
  expect(Math.abs(lead() - expected)).toBeLessThan(1000);
});

test('a slow answer corrects no more than it can tell, and the next quick one the rest', () => {
  ask(3000, { takes: 20_000 });
  expect(lead()).toBe(0);
  ask(5 * MINUTE, { takes: 20_000 });
  ask(5 * MINUTE);
  expect(Math.abs(lead() - 5 * MINUTE)).toBeLessThan(1000);
});

test('a clock that was put right is in doubt until the server is heard again', () => {
  ask(HOUR);
  const before = clock.present();
  pass(MINUTE);
  expect(clock.mayBeStale()).toBe(false);
  pass(0, { setBy: HOUR });
  expect(clock.mayBeStale()).toBe(true);
  ask(0);
  expect(clock.mayBeStale()).toBe(false);
  expect(Math.round((clock.present() - before) / MINUTE)).toBe(1);
});

test('the present goes on as it was while the machine sleeps and when its clock is set right', () => {
  ask(-HOUR);
  const before = clock.present();
  pass(8 * HOUR, { isAsleep: true });
  expect(clock.present() - before).toBe(8 * HOUR);
  pass(MINUTE);
  ask(-HOUR);
  pass(0, { setBy: -HOUR });
  expect(Math.abs(lead())).toBeLessThan(1000);
  ask(0);
  expect(Math.abs(lead())).toBeLessThan(1000);
  expect(clock.onMachineClock(NOON)).toBe(NOON);
});
