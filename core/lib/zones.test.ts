import { expect, test } from 'vitest';
import { readInstant } from './time.ts';
import { instantAt, isElsewhere, readInstantIn, startOfDay } from './zones.ts';

test.each([
  ['Africa/Accra', '2026-07-05 09:00:00', false],
  ['Europe/London', '2026-01-05 09:00:00', false],
  ['Europe/London', '2026-07-05 09:00:00', true],
  ['Asia/Kolkata', '2026-01-05 09:00:00', true],
  ['Studio/Upstairs', '2026-01-05 09:00:00', false],
  [null, '2026-01-05 09:00:00', false],
])('beside a clock on UTC, one in %s on %s shows another time: %o', (zone, instant, isOther) => {
  expect(isElsewhere(zone, readInstant(instant)!)).toBe(isOther);
});

test.each([
  ['America/New_York', '2026-12-31', '2026-12-31 05:00:00'],
  ['America/New_York', '2026-03-09', '2026-03-09 04:00:00'], // the clocks have changed the day before
  ['Asia/Tokyo', '2026-12-31', '2026-12-30 15:00:00'],
  ['Africa/Cairo', '2026-04-24', '2026-04-23 22:00:00'], // midnight is skipped
  ['America/Havana', '2026-11-01', '2026-11-01 04:00:00'], // and comes twice
])('in %s, %s begins at %s', (zone, day, instant) => {
  expect(startOfDay(zone, day)).toBe(instant);
  expect(readInstantIn(zone, instant)?.format('YYYY-MM-DD')).toBe(day);
});

test.each([
  ['America/New_York', '2026-11-01', '09:15:00', '2026-11-01 14:15:00'], // the clocks have changed in that night
  ['America/New_York', '2026-03-08', '02:30:00', '2026-03-08 07:30:00'], // a time that is skipped
  ['Asia/Tokyo', '2026-12-31', '08:50:10', '2026-12-30 23:50:10'],
])('in %s, on %s the clocks show %s at %s', (zone, day, time, instant) => {
  expect(instantAt(zone, day, time)).toBe(instant);
});
