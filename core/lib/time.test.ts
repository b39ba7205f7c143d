/*
 * Checks that days stay as written in every zone, while instants of the server move between UTC
 * and the viewer's clock. Each test first sets a zone and a frozen present, then calls the
 * functions, which read both. Most dates are chosen around the changes of the clocks, where adding
 * or dividing by 24 hours would go wrong.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import {
  atThisTime,
  clockIn,
  datetimeToJS,
  daysUntil,
  formatDisplayDate,
  getEstimatedHoursForMonth,
  readDay,
  readInstant,
  readTypedTime,
  toTypedTime,
} from './time.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

/** Sets the clock of the viewer: a zone and the local time there. */
function itIs(local: string, zone = 'UTC') {
  // The zone must be set first: a text without an offset is read in the zone that holds at that
  // moment.
  vi.stubEnv('TZ', zone);
  vi.setSystemTime(new Date(local));
}

describe.each(['UTC', 'America/New_York', 'Asia/Kolkata', 'Asia/Tokyo'])('in %s', (zone) => {
  test('a due date is the day as written, from the first to the last minute of today', () => {
    for (const time of ['00:01', '23:59']) {
      itIs(`2026-12-25T${time}:00`, zone);
      expect(readDay('2026-12-25 17:00:00')?.format('YYYY-MM-DD HH:mm')).toBe('2026-12-25 00:00');
      // Only the first ten characters count. Read as an instant, the last text would still be
      // December 31 in New York, 6 days away instead of 7.
      expect(
        ['2026-12-24 17:00:00', '2026-12-25', '2026-12-26 00:00:00', '2027-01-01T00:00:00.000000Z'].map(daysUntil),
      ).toEqual([-1, 0, 1, 7]);
    }
  });

  test('an instant of the server is the same moment everywhere', () => {
    itIs('2026-12-25T12:00:00', zone);
    for (const text of ['2026-12-25 20:30:00', '2026-12-25T20:30:00.000000Z']) {
      expect(readInstant(text)?.toISOString()).toBe('2026-12-25T20:30:00.000Z');
      expect(datetimeToJS(text)).toEqual(new Date('2026-12-25T20:30:00Z'));
    }
  });

  test('the clocks of another zone are right also while the own ones skip an hour', () => {
    itIs('2026-03-08T12:00:00', zone);
    const instant = readInstant('2026-03-07 17:30:00');
    // 17:30 in UTC is 02:30 in Tokyo, on the very day when New York has no 02:30. The result is
    // kept as a UTC date, which has no gaps, so the hour isn't moved.
    expect(clockIn('Asia/Tokyo', instant).format('YYYY-MM-DD HH:mm')).toBe('2026-03-08 02:30');
    // The platform throws on an unknown zone, and the viewer's own clock is shown instead.
    expect(clockIn('Mars/Base', instant).format('HH:mm')).toBe(instant?.format('HH:mm'));
  });
});

test('days of 23 and 25 hours count as one', () => {
  itIs('2026-03-07T23:30:00', 'America/New_York'); // the clocks change on the next day
  // Only 23.5 hours lie between this moment and the start of March 9, yet that is two calendar
  // days away.
  expect(['2026-03-08', '2026-03-09'].map(daysUntil)).toEqual([1, 2]);
  itIs('2026-11-02T00:30:00', 'America/New_York');
  expect(['2026-11-01', '2026-10-31'].map(daysUntil)).toEqual([-1, -2]);
  itIs('2026-04-25T12:00:00', 'Africa/Cairo'); // no midnight on the day before
  expect([daysUntil('2026-04-24'), readDay('2026-04-24')?.format('YYYY-MM-DD')]).toEqual([-1, '2026-04-24']);
});

test('the day that databases count from is long past', () => {
  itIs('1971-01-01T12:00:00');
  // This day has the number 0, which must not be mistaken for "no day".
  expect(daysUntil('1970-01-01')).toBe(-365);
});

test.each(['', null, undefined, '0000-00-00 00:00:00', '2026-02-30', 'soon'])('%s is no day', (text) => {
  // February 30 has the right form, but rolls over to March 2; as 2 isn't 30, it is refused.
  expect([readDay(text), daysUntil(text), formatDisplayDate(text)]).toEqual([undefined, undefined, '']);
});

test('what is no instant', () => {
  expect(['', null, '0000-00-00 00:00:00', 'soon'].map(readInstant)).toEqual(Array(4).fill(undefined));
  expect(datetimeToJS('')).toBe(0);
});

test.each([
  ['America/New_York', '2026-07-01 09:30:05', '2026-07-01 13:30:05'],
  ['America/New_York', '2026-03-08 01:59:59', '2026-03-08 06:59:59'], // the last second before the clocks change
  ['America/New_York', '2026-03-08 03:00:00', '2026-03-08 07:00:00'],
  ['Asia/Kolkata', '2026-03-01 04:00:00', '2026-02-28 22:30:00'],
])('in %s, %s is typed for %s', (zone, typed, instant) => {
  itIs('2026-12-25T12:00:00', zone);
  // Both directions are checked. Kolkata is 5:30 ahead, so 04:00 on March 1 is 22:30 on February
  // 28 in UTC.
  expect([readTypedTime(typed), toTypedTime(instant)]).toEqual([instant, typed]);
});

test('a typed time may leave out its end, but not be one that never comes', () => {
  itIs('2026-12-25T12:00:00', 'America/New_York');
  expect(['2026-07-01T09:30', ' 2026-07-01 9:30 ', '2026-07-01'].map(readTypedTime)).toEqual([
    '2026-07-01 13:30:00',
    '2026-07-01 13:30:00',
    '2026-07-01 04:00:00',
  ]);
  const never = ['2026-02-30 10:00', '2026-03-08 02:30', '2026-07-01 24:00', '2026-07-01 10:60', '7/1/2026', 'soon'];
  // The first four fit the pattern but come out changed when written back: 24:00 becomes midnight
  // of the next day, and 02:30 becomes 03:30. The last two don't fit it at all.
  expect(never.map(readTypedTime)).toEqual(never.map(() => undefined));
  expect([toTypedTime(null), readTypedTime(' ')]).toEqual(['', '']);
});

test.each([
  ['2026-11-01T01:30:00', '2026-10-30', '2026-10-30 05:30:00'],
  ['2026-07-01T23:30:00', '2026-01-05', '2026-01-06 04:30:00'],
  ['2026-07-01T02:30:00', '2026-03-08', '2026-03-08 07:30:00'], // when clocks show 03:30
])('in New York at %s, this time on %s is %s', (local, day, instant) => {
  itIs(local, 'America/New_York');
  // The offset of the asked day counts, not today's: in July New York is 4 hours behind UTC, but
  // 23:30 in January needs 5, which gives 04:30 on the next day.
  expect(atThisTime(day)).toBe(instant);
});

test('in the hour that comes twice, this time today is the present', () => {
  itIs('2026-11-01T06:30:00Z', 'America/New_York');
  // This is the second 01:30 of that night. Built anew from the clock time it would be the first
  // one, 05:30 in UTC, an hour ago.
  expect(atThisTime('2026-11-01')).toBe('2026-11-01 06:30:00');
});

test('a date is written out', () => {
  expect(formatDisplayDate('2026-12-25 23:59:59')).toBe('2026, December 25');
});

test.each([
  ['2026-12-25T09:00:00', 190, 230], // 19 of 23 weekdays
  ['2026-08-02T09:00:00', 3, 3], // a Sunday before the first weekday
])('on %s, %d hours project to %d', (today, hours, projected) => {
  itIs(today);
  // 190 / 19 * 23 = 230. On August 2 no weekday has passed, so the hours come back as they are
  // instead of being divided by zero.
  expect(getEstimatedHoursForMonth(hours)).toBe(projected);
});
