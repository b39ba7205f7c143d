/*
 * Checks how times of day are snapped, written and read, with noon, midnight and the day's end
 * among the cases.
 */
import { expect, test } from 'vitest';
import { formatClock, formatHHMM, parseHHMM, snapMinutes } from './clockTimes.ts';

test('minutes snap to the nearest quarter of an hour, halves upward', () => {
  // 547 is 7 past 540 and falls back; 607.5 is halfway between 600 and 615 and goes up.
  expect([547, 607, 607.5, 1430].map(snapMinutes)).toEqual([540, 600, 615, 1425]);
});

test.each([
  [0, '12:00 AM', '00:00'],
  [545, '9:05 AM', '09:05'],
  [750, '12:30 PM', '12:30'],
  [1440, '12:00 AM', '24:00'],
])('minute %i is %s, and %s in a field', (minutes, clock, typed) => {
  expect(formatClock(minutes)).toBe(clock);
  expect(formatHHMM(minutes)).toBe(typed);
  expect(parseHHMM(typed)).toBe(minutes);
});

// "9:75" fails on its minutes, "24:01" exceeds 1440.
test.each([
  ['9', 540],
  ['905', 545],
  ['2:30 pm', 870],
  ['12 AM', 0],
  ['12 p.m.', 720],
  ['9:75', undefined],
  ['24:01', undefined],
  ['13 pm', undefined],
  ['soon', undefined],
  ['', undefined],
])('"%s" is read as minute %s', (typed, minutes) => {
  expect(parseHHMM(typed)).toBe(minutes);
});
