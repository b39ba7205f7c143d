/*
 * Checks which clock times are found, written as hour and minute without leading zeros.
 */
import { expect, test } from 'vitest';
import { splitClockTimes } from './splitClockTimes.ts';

test.each([
  ['until 3:30 pm, then', '15:30'],
  ['9 a.m.', '9:0'],
  ['12 AM or 12 PM', '0:0 12:0'],
  ['at 15:30', '15:30'],
  ['3:30pmx and 25:00 and 10:61 and 13:5', ''],
  ['2026-01-05 10:20:15', ''],
  ['ratio 1.5:10', ''],
])('clock times in "%s": %s', (text, times) => {
  const parts = splitClockTimes(text);
  expect(parts.flatMap((part) => (typeof part === 'string' ? [] : `${part.hour}:${part.minute}`)).join(' ')).toBe(
    times,
  );
  // Joined again, the parts must give the same text, even where a match such as "25:00" was
  // refused.
  expect(parts.map((part) => (typeof part === 'string' ? part : part.text)).join('')).toBe(text);
});
