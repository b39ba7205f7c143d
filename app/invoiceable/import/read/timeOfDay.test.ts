/*
 * Checks which cells count as a time of the day, and the hours from one such time to another.
 */
import { expect, test } from 'vitest';
import { hoursBetween, readTimeOfDay } from './timeOfDay.ts';

// "24:00" is midnight but "24:30" is no time, and "9.5" fails because minutes need two digits.
test.each([
  ['9:30 AM', '09:30'],
  ['9:30pm', '21:30'],
  ['12:15 AM', '00:15'],
  ['12 p.m.', '12:00'],
  ['5 PM', '17:00'],
  ['5pm', '17:00'],
  ['17', '17:00'],
  ['17:45', '17:45'],
  ['9.30', '09:30'],
  ['09:30:59', '09:30'],
  ['24:00', '00:00'],
  ['2026-03-29 02:30:00', '02:30'],
  ['3/29/2026 2:30 PM', '14:30'],
  ['', undefined],
  ['13 PM', undefined],
  ['24:30', undefined],
  ['9:60', undefined],
  ['9.5', undefined],
  ['Room 5', undefined],
])('the cell "%s" is the time %s', (cell, time) => {
  expect(readTimeOfDay(cell)).toBe(time);
});

// From 21:00 to 01:00: 60 - 1260 + 1440 = 240 minutes. Equal times give 0, not 24.
test.each([
  ['09:00', '17:30', 8.5],
  ['21:00', '01:00', 4],
  ['09:00', '09:00', 0],
])('from %s to %s it is %d hours', (start, end, hours) => {
  expect(hoursBetween(start, end)).toBe(hours);
});
