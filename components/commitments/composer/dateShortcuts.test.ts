/*
 * Pins the clock to one Friday evening and checks the ids, dates and labels of the shortcuts,
 * including their order.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { listDateShortcuts } from './dateShortcuts.ts';

// Runs after a failed test too, so the fake clock can't leak into the next one.
afterEach(() => void vi.useRealTimers());

test('days and times have names, and a weekday is always after today', () => {
  // Months count from 0, so 11 is December. A week after this day lies in the next year, which the
  // Friday cases rely on.
  vi.useFakeTimers({ now: new Date(2026, 11, 25, 18, 20) }); // a Friday
  const shortcuts = listDateShortcuts();
  const dates = Object.fromEntries(shortcuts.map(({ id, date }) => [id, date]));
  expect(Object.keys(dates).join(' ')).toBe(
    'today tomorrow nextweek in2days in3days in5days monday tuesday wednesday thursday friday saturday sunday ' +
      'today9am today2pm today3pm tomorrow9am tomorrow2pm tomorrow3pm friday9am friday2pm friday3pm',
  );
  expect(dates).toMatchObject({
    today: '2026-12-25',
    tomorrow: '2026-12-26',
    nextweek: '2027-01-01',
    monday: '2026-12-28',
    friday: '2027-01-01',
    sunday: '2026-12-27',
    today9am: '2026-12-25 09:00:00',
    friday2pm: '2027-01-01 14:00:00',
  });
  const labels = shortcuts.map(({ display }) => display);
  expect(labels).toContain('tomorrow (Dec 26)');
  expect(labels).toContain('friday2pm (Jan 1, 2:00 PM)');
});
