/*
 * Checks which day each cell of a date column stands for. `read` builds one reader from the whole
 * column and then asks it for every cell, so a column of one cell shows what that text says alone,
 * and longer columns show how cells settle each other's order.
 */
import { expect, test } from 'vitest';
import { openDates, workDayReader } from './workDays.ts';

const read = (column: readonly string[], start: 'month' | 'day' = 'month') => column.map(workDayReader(column, start));

test.each(
  [
    ['2025-03-04', '03/04/2025', '3/4/2025', '03-04-2025', 'March 4, 2025', 'Mar 4, 2025', '2025/03/04', '4 Mar 2025'],
    ['04-Mar-2025', '3/4/25', '03/04/25', '04.03.2025', '4.3.25', '20250304', '2025-03-04T09:30', '3/4/2025 9:30 AM'],
    ['45720', '45720.75', 'Tue, 04 Mar 2025 09:30:00 +0100'],
  ].flat(),
)('the cell "%s" is March 4, 2025', (cell) => {
  expect(read([cell])).toEqual(['2025-03-04']);
});

// Serial numbers count days from 1899-12-30, so 45000 is 2023-03-15; 39999 and 60000 lie outside
// the accepted range. A year alone stands for its first of January.
test.each([
  ['25/03/2025', '2025-03-25'],
  ['45000', '2023-03-15'],
  ['2025', '2025-01-01'],
  ['39999', undefined],
  ['60000', undefined],
  ['12', undefined],
  ['02/30/2025', undefined],
  ['soon', undefined],
])('the cell "%s" is the day %s', (cell, day) => {
  expect(read([cell])).toEqual([day]);
});

// 17/03/25 alone stays without a day. A neighbour that differs in the first number only leaves 25
// as the year.
test.each([
  [
    ['17/03/25', '18/03/25'],
    ['2025-03-17', '2025-03-18'],
  ],
  [
    ['25/03/17', '25/03/18'],
    ['2025-03-17', '2025-03-18'],
  ],
  [['17/03/25'], [undefined]],
])('a short column %j has the days %j', (column, days) => {
  expect(read(column)).toEqual(days);
});

test('one order of day and month holds for a whole column', () => {
  const daysFirst = ['03/04/2026', '31/12/2026', '2026-04-05'];
  expect(read(daysFirst)).toEqual(['2026-04-03', '2026-12-31', '2026-04-05']);
  expect([...openDates(daysFirst)]).toEqual([]);

  // Only the first cell is open: 05/05 is the same day either way, and the one with dots has its
  // day first under both starts.
  const open = ['03/04/2026', '05/05/2026', '05.06.2026'];
  expect(read(open)).toEqual(['2026-03-04', '2026-05-05', '2026-06-05']);
  expect(read(open, 'day')).toEqual(['2026-04-03', '2026-05-05', '2026-06-05']);
  expect([...openDates(open)]).toEqual(['03/04/2026']);

  // The last two cells contradict each other, so `start` decides for the first one again.
  const mixed = ['03/04/2026', '31/12/2026', '12/31/2026'];
  expect(read(mixed)).toEqual(['2026-03-04', '2026-12-31', '2026-12-31']);
  expect([...openDates(mixed)]).toEqual(['03/04/2026']);
});
