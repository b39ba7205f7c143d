/*
 * Takes small files through the whole path from lines to rows, and checks what is read, what is
 * matched and which doubts are noted. Most tests go through `read`, which finds the columns by
 * their headings. The test of minutes gives its own mapping, and the first one adds the matching
 * of tasks.
 */
import { expect, test } from 'vitest';
import { sampleCompanyUser } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { matchTimerColumns } from '../timerColumns.ts';
import { matchTasks } from './matchTasks.ts';
import { readImportRows } from './readImportRows.ts';
import { toTimerTable } from './timerTable.ts';

const ada = sampleCompanyUser({ id: 1, name: 'Ada Byron' });
const site = sampleProject({ id: 'site', name: 'Harbour site', acronym: 'HS' });

/**
 * Passes 'month' as the order of dates, which counts only where the dates of the file leave it
 * open.
 */
function read(...lines: readonly (readonly string[])[]) {
  const table = toTimerTable(lines);
  const company = { users: [ada], projects: [site] };
  return readImportRows(table, matchTimerColumns(table.columns), company, 'month');
}

test('a row has its number in the file, what stands there, and whom and what it names', () => {
  const rows = read(
    ['Hours 2026'],
    [''],
    ['Name', 'Date', 'Project', 'Task', 'Start', 'End', 'Notes', 'Client Rate', 'Amount'],
    [' ada ', '31/12/2026', 'hs', 'map', '9:00 PM', '1:00', 'At sea', '$1,200.00', '100'],
    ['', '', ' ', '', '', '', '', '', ''],
    ['', '03/04/2026'],
  );
  const tasks = new Map([['site', [{ id: 't1', title: 'Map of the pier' }]]]);
  expect(matchTasks(rows, tasks)).toEqual([
    {
      id: 4,
      read: {
        rawDate: '31/12/2026',
        parsedDate: '2026-12-31',
        rawUser: 'ada',
        matchedUser: ada,
        userConfidence: 0.8,
        rawProject: 'hs',
        matchedProject: site,
        projectConfidence: 1,
        rawTask: 'map',
        matchedTask: { id: 't1', title: 'Map of the pier' },
        taskConfidence: 0.8,
        hours: 4,
        notes: 'At sea',
        clientRate: 1200,
        userRate: 25,
        isBillable: true,
        parsedStart: '21:00',
        parsedEnd: '01:00',
        rawStartTime: '9:00 PM',
        unclear: [],
        isWantedAgain: false,
      },
    },
    { id: 6, read: expect.objectContaining({ parsedDate: '2026-04-03', matchedUser: null, hours: 0 }) },
  ]);
});

// A written rate keeps its decimals, as 66.666667 does, while one worked out from an amount is
// rounded to cents: 1.00 over 8 hours is 0.125 and becomes 0.13. Without hours there is nothing to
// divide by, which gives null but no doubt.
test.each([
  ['a rate', ['2', '$50', ''], 50, []],
  ['a rate wins over an amount', ['2', '50', 'n/a'], 50, []],
  ['an amount', ['2', '', '150'], 75, []],
  ['half a cent counts', ['8', '', '1.00'], 0.13, []],
  ['no hours', ['', '', '150'], null, []],
  ['nothing', ['2', '', '0'], null, []],
  ['an unclear rate is not made up', ['2', '90,10', '150'], null, ['Unclear client rate']],
  ['an unclear amount', ['2', '', '1,250'], null, ['Unclear client amount']],
  ['what may be thousands', ['2', '1.250', ''], null, ['Unclear client rate']],
  ['a worked out rate', ['3', '66.666667', ''], 66.666667, []],
  ['a rate below 0', ['2', '-5', ''], null, ['Unclear client rate']],
])('the rate of %s', (_, [hours, rate, amount], expected, unclear) => {
  const [row] = read(['Hours', 'Client Rate', 'Client Amount', 'Notes'], [hours!, rate!, amount!, 'x']);
  expect([row!.read.clientRate, row!.read.unclear]).toEqual([expected, unclear]);
});

test('work is billable unless the file says otherwise, and where it says nothing, that is unclear', () => {
  // The "x" in the date column keeps the row with an empty billable cell from being dropped as
  // blank.
  const rows = read(
    ['Date', 'Billable'],
    ...['Yes', 'no', 'FALSE', 'non-billable', '', '2'].map((cell) => ['x', cell]),
  );
  // Raised for the empty cell and for "2" because other rows of the same file do fill the column.
  const doubt = ['Billable or not?'];
  expect(rows.map(({ read: row }) => [row.isBillable, row.unclear])).toEqual([
    [true, []],
    [false, []],
    [false, []],
    [false, []],
    [true, doubt],
    [true, doubt],
  ]);
});

// Written hours win over the clock: "2:30" stays 2.5 though the times are one hour apart. "two"
// falls back on the times and says so; without times it gives 0 and no doubt, as a row without
// hours is a problem of its own.
test.each([
  ['2:30', '9:00', '10:00', 2.5, []],
  ['two', '9:00', '10:00', 1, ['Unclear hours']],
  ['two', '', '', 0, []],
  ['90', '', '', 90, ['More than 24 hours']],
  ['', 'early', '10:00', 0, ['Unclear start time']],
  ['', '9:00', 'late', 0, ['Unclear end time']],
])('hours "%s" from "%s" to "%s" are %d', (hours, start, end, expected, unclear) => {
  const [row] = read(['Hours', 'Start', 'End', 'Notes'], [hours, start, end, 'x']);
  expect([row!.read.hours, row!.read.unclear]).toEqual([expected, unclear]);
});

// The bare "90" is taken as minutes, while "1:30" is a clock notation and means the same in any
// column.
test.each([
  ['90', 1.5],
  ['1:30', 1.5],
])('in a column of minutes, %s is %d hours', (cell, hours) => {
  const table = toTimerTable([
    ['Date', 'Duration (min)'],
    ['2026-04-03', cell],
  ]);
  const [row] = readImportRows(table, { 0: 'date', 1: 'hours' }, { users: [], projects: [] }, 'month');
  expect(row!.read.hours).toBe(hours);
});

// The second date can only have the day first and the third only the month, so the first alone
// stays in doubt.
test('in a column with both orders, each date that may be either says so', () => {
  const rows = read(['Date'], ['03/04/2026'], ['31/12/2026'], ['12/31/2026']);
  expect(rows.map(({ read }) => read.unclear)).toEqual([['Day or month first?'], [], []]);
});
