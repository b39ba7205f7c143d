/*
 * Checks the weekday count against fixed dates, then checks that the functions leading from a day
 * number back to a date agree with that count. Both ends count, so a start and an end on the same
 * Friday give day 1.
 */
import { expect, test } from 'vitest';
import { countSequenceDay, dateOfSequenceDay, startOfSequence } from './sequenceDays.ts';

// November 13, 2026, is a Friday.
test.each([
  ['2026-11-13', '2026-11-13', 1],
  ['2026-11-13', '2026-11-15', 1],
  ['2026-11-13 22:10:00', '2026-11-16', 2],
  ['2026-11-14', '2026-11-15', undefined],
  ['2026-11-14', '2026-11-16', 1],
  ['2026-11-16', '2026-11-13', undefined],
  ['2025-11-12', '2026-11-12', 262],
  [null, '2026-11-13', undefined],
  ['2026-02-30', '2026-03-02', undefined],
])('who begins on %s is on %s on day %s', (start, end, day) => {
  // In the row with 262, the 366 days with both ends make 52 weeks of 5, plus a Wednesday and a
  // Thursday.
  expect(countSequenceDay(start, end)).toBe(day);
});

test.each(['2026-11-11', '2026-11-13', '2026-11-14', '2026-11-15', '2026-11-16'])(
  'a day of a sequence that begins on %s comes when it is counted',
  (start) => {
    expect(dateOfSequenceDay(start, 1)).toBe(start);
    // Day 1 is left out, as a start on a weekend is its own first day and yet counts as undefined.
    for (const day of [2, 3, 5, 6, 11]) {
      const date = dateOfSequenceDay(start, day);
      expect(countSequenceDay(start, date)).toBe(day);
      // Here `start` plays the part of today: for day 2 on Saturday, November 14, the sequence
      // began on Thursday, November 12.
      expect(countSequenceDay(startOfSequence(start, day), start)).toBe(day);
    }
  },
);
