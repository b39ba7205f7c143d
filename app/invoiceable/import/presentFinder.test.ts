/*
 * Checks that rows are found among a company's timers by user, project, hours and instant, and
 * that each timer accounts for one row at most.
 */
import { expect, test } from 'vitest';
import { sampleImportRow } from '#testing/samples/importRow.ts';
import { sampleCompanyUser } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import type { ImportRow } from './importRow.ts';
import { presentFinder } from './presentFinder.ts';

const work: Partial<ImportRow> = {
  parsedDate: '2024-03-10',
  parsedStart: '02:30', // which the clocks of New York skipped that night
  matchedUser: sampleCompanyUser({ id: 7 }),
  matchedProject: sampleProject({ id: 'site' }),
  hours: 1.25,
};
/**
 * The same work as a timer: 1.25 hours are 4500 seconds, and the skipped 02:30, taken at the
 * winter offset of five hours, is 07:30 in UTC.
 */
const timer = { company_user_id: 7, project_id: 'site', duration: 4500, report_at: '2024-03-10 07:30:00' };

// Notes and rates don't count in the comparison. One timer covers only the first of two equal
// rows, and a start one minute off is enough to miss.
test.each<[timers: readonly Partial<typeof timer>[], rows: readonly Partial<ImportRow>[], present: readonly number[]]>([
  [[{}], [{}], [1]],
  [[{}], [{ notes: 'Corrected since', clientRate: 90 }, {}], [1]],
  [
    [{}, {}],
    [{ hours: 2 }, {}, {}],
    [2, 3],
  ],
  [
    [{}, {}, {}, {}, {}],
    [
      { hours: 1 },
      { parsedStart: '03:31' },
      { matchedProject: null },
      { parsedDate: '2024-03-11' },
      { matchedUser: null },
    ],
    [],
  ],
])('of a company with %j, the rows %j are there already: %j', (timers, rows, present) => {
  const find = presentFinder(
    timers.map((fields) => ({ ...timer, ...fields })),
    'America/New_York',
  );
  // Ids count from 1, so `present` lists the places of the rows found.
  const found = find(rows.map((fields, at) => ({ id: at + 1, data: sampleImportRow({ ...work, ...fields }) })));
  expect([...found]).toEqual(present);
});
