/*
 * Checks which day is read from a cell, first by itself, then beside the other cells of its
 * column, and last in different time zones. What can't be read for sure has to give nothing
 * instead of a guess.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { dayReader } from './dayReader.ts';

// A time zone left over from one test would shift the instants of the next.
afterEach(() => vi.unstubAllEnvs());

/**
 * Every cell is read with the whole column as its context.
 */
const read = (...column: readonly string[]) => column.map((cell) => dayReader(column)(cell) ?? 'not read');

test.each([
  ['2026-04-03', ['2026-04-03', '2026/4/3', '2026-04-03 14:30', '2026-04-03T00:00:00+13:00']],
  ['2026-04-03', ['03.04.2026', '3.4.26', '03.04.2026 14:30', '3. 4. 2026, 14:30 Uhr']],
  [
    '2026-03-04',
    ['4. März 2026', '4. Ma\u0308rz 2026', '04. Mrz. 26', 'Mi., 4. März 2026', '4 March 2026', '04/Mar/26 9:00 AM'],
  ],
  [
    '2026-03-04',
    ['March 4, 2026', 'Mar 4th 2026', 'March 4, 2026 2:30 PM (GMT+1)', 'Wed Mar 04 2026 10:00:00 GMT+0100 (CET)'],
  ],
  ['2026-12-31', ['31.12.2026', '31/12/2026', '12/31/2026', '31. Dezember 2026', '31-Dec-2026']],
  [
    'not read',
    ['', 'n/a', '46115', 'KW 12', '3.4.', '31.02.2026', '2026-02-31', 'Feb 30, 2026', '13/13/2026', 'Item 3, 2026'],
  ],
  [
    'not read',
    [
      '4. Foo 2026',
      '2026-04-03 → 2026-04-05',
      '0000-00-00 00:00:00',
      '03.04.20267',
      '10.5',
      '17.10.1447',
      '03/04/2569',
    ],
  ],
])('%s: %j', (day, cells) => {
  // The cell stands on both sides so that a failure names it.
  for (const cell of cells) expect([cell, ...read(cell)]).toEqual([cell, day]);
});

// Beside "31/12/26", the year can't come first in "04/03/26": that would spread the dates from
// 2004 to 2031, over more than 10 years. "04/04/2026" is the same day in either order.
test.each([
  [['04/03/2026', '12/31/2026'], '2026-04-03'],
  [['4/3/26 2:30 PM', '12/31/26'], '2026-04-03'],
  [['04-03-2026', '31-12-2026', 'n/a'], '2026-03-04'],
  [['04/03/26', '31/12/26'], '2026-03-04'],
  [['26-04-03', '26-12-31'], '2026-04-03'],
  [['04/04/2026'], '2026-04-04'],
  [['04/03/2026'], 'not read'],
  [['03/04/2026', '13/04/2026', '04/13/2026'], 'not read'],
  [['26-12-31', '27-12-31'], 'not read'],
])('in %j, the first is %s, as the others show', (column, day) => {
  expect(read(...column)[0]).toBe(day);
});

test.each([
  ['Pacific/Honolulu', '2026-04-02'],
  ['Pacific/Auckland', '2026-04-03'],
])('in %s, an instant falls on the day that the clocks show, and a day stays as written', (zone, day) => {
  vi.stubEnv('TZ', zone);
  // Midnight in UTC counts as a day without a time, so no zone moves it.
  const days = ['2026-04-03T00:00:00.000Z', '1775174400000', '03.04.2026', 'April 3, 2026'];
  expect(read('2026-04-02T21:00:00.000Z', '2026-04-02 21:00+00:00', ...days)).toEqual([
    day,
    day,
    ...days.map(() => '2026-04-03'),
  ]);
});
