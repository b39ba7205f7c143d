/*
 * Checks the lead's local time and what follows from it: whether to call, and whether a step must
 * wait. A fake clock is set to a moment in UTC before the functions are called, so the results do
 * not hang on when the tests run.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { callWindow, leadLocalTime, notYetTheirTimeOfDay } from './leadTime.ts';

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date', 'performance'] }));
afterEach(() => void vi.useRealTimers());

test.each([
  ['06:59', 'bad', 'too early to call'],
  ['11:29', 'good', 'good time to call'],
  ['11:30', 'early', 'around lunch'],
  ['17:59', 'early', 'late in their day'],
  ['18:00', 'bad', 'their evening'],
])('at %s a call is %s: %s', (time, tone, label) => {
  // The lead's zone is UTC as well, so the time in the table is what their clock shows.
  vi.setSystemTime(`2026-11-12T${time}:00Z`);
  expect(callWindow({ timezone: 'UTC', phone: null })).toEqual({ zone: 'UTC', isGuessed: false, tone, label });
});

test('the time of a lead is that of their own zone, else of their area code', () => {
  // In November New York is five hours behind: 21:59 is 4:59 PM there, the last minute of the
  // afternoon.
  vi.setSystemTime('2026-11-12T21:59:00Z');
  const guessed = { timezone: null, phone: '(212) 555-0100' };
  expect(leadLocalTime(guessed)).toEqual({ zone: 'America/New_York', isGuessed: true, time: '4:59 PM' });
  for (const lead of [
    { timezone: 'Nowhere/Here', phone: '2125550100' },
    { timezone: null, phone: '+47 21255501' },
  ]) {
    expect([leadLocalTime(lead), callWindow(lead)]).toEqual([undefined, undefined]);
    expect(notYetTheirTimeOfDay({ time_of_day: 'evening' }, lead)).toBe(false);
  }
  expect(notYetTheirTimeOfDay({ time_of_day: 'evening' }, guessed)).toBe(true);
  vi.setSystemTime('2026-11-12T22:00:00Z');
  expect(notYetTheirTimeOfDay({ time_of_day: 'evening' }, guessed)).toBe(false);
  // The morning is over by then, so its step need not wait.
  expect(notYetTheirTimeOfDay({ time_of_day: 'morning' }, guessed)).toBe(false);
});
