/*
 * Checks what is sent for a row and which rows are held back. Each case lays a few fields over
 * `complete`, a row without problems, and names only what then differs from `record`. The last
 * cases tie `findProblems` to `toImportedTimers`: a row with a problem gives no record.
 */
import { expect, test } from 'vitest';
import { sampleImportRow } from '#testing/samples/importRow.ts';
import { sampleCompanyUser } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { findProblems } from './findProblems.ts';
import type { ImportRow } from './importRow.ts';
import { toImportedTimers } from './toImportedTimers.ts';

const ada = sampleCompanyUser({ id: 7, name: 'Ada Byron' });
const site = sampleProject({ id: 'site', client_id: 'harbour' });
const complete = sampleImportRow({ parsedDate: '2026-11-01', matchedUser: ada, hours: 1.25 });

/**
 * What `complete` becomes: 1.25 hours are 4500 seconds, and a row without a start counts from
 * 09:00.
 */
const record = {
  company_user_id: 7,
  report_at: '2026-11-01 09:00:00',
  project_id: null,
  client_id: null,
  task_id: null,
  duration: 4500,
  notes: '',
  is_billable: true,
  client_rate: null,
  user_rate: null,
};

test.each<[of: string, row: Partial<ImportRow>, sent: object]>([
  ['little', {}, {}],
  ['a time of the day', { parsedStart: '14:30' }, { report_at: '2026-11-01 14:30:00' }],
  [
    'a project with a task',
    { matchedProject: site, matchedTask: { id: 't1', title: 'Map' }, notes: 'At sea' },
    { project_id: 'site', client_id: 'harbour', task_id: 't1', notes: 'At sea' },
  ],
  ['rates', { clientRate: 90.5, userRate: 40 }, { client_rate: 90.5, user_rate: 40 }],
  ['work that nobody pays', { isBillable: false }, { is_billable: false }],
  ['no real rates', { clientRate: 0, userRate: NaN }, {}],
  ['a third of an hour', { hours: 1 / 3 }, { duration: 1200 }],
])('a row with %s is sent', (_, row, sent) => {
  // The client is looked up by project id in the list given here, not taken from the matched
  // project.
  expect(toImportedTimers([{ data: { ...complete, ...row } }], [site])).toEqual([{ ...record, ...sent }]);
});

// An unclear rate alone is no problem and does not hold the row back. Problems come in a fixed
// order.
test.each<[row: Partial<ImportRow>, problems: readonly string[]]>([
  [{}, []],
  [{ unclear: ['Unclear client rate'] }, []],
  [{ hours: 0 }, ['No hours']],
  [{ hours: -1, matchedUser: null, parsedDate: null }, ['Invalid date', 'No user', 'No hours']],
])('a row with %o has the problems %j', (row, problems) => {
  const data = { ...complete, ...row };
  expect(findProblems(data)).toEqual(problems);
  expect(toImportedTimers([{ data }], [])).toHaveLength(problems.length === 0 ? 1 : 0);
});
