/*
 * Checks clock times as people say them; both functions must give empty text for what is no time.
 */
import { expect, test } from 'vitest';
import { formatAtClock, formatClock } from './formatClock.ts';

test.each([
  ['09:00', '9am'],
  ['12:30:00', '12:30pm'],
  ['00:05', '12:05am'],
  ['24:00', ''],
  ['9', ''],
  [null, ''],
])('%s is said as "%s"', (time, said) => {
  expect(formatClock(time)).toBe(said);
  expect(formatAtClock(time)).toBe(said && ` at ${said}`);
});
