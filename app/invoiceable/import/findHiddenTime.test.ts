/*
 * Checks how many of two imported entries a filter hides and which changes would show them; the
 * two differ in nothing but their date.
 */
import { expect, test } from 'vitest';
import type { InvoiceableFilter } from '#core/services/timerLists.ts';
import { sampleImportRow } from '#testing/samples/importRow.ts';
import { sampleCompanyUser } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { findHiddenTime } from './findHiddenTime.ts';
import { toImportedTimers } from './toImportedTimers.ts';

const site = sampleProject({ id: 'site', client_id: 'harbour' });
const row = { matchedUser: sampleCompanyUser({ id: 7 }), matchedProject: site, hours: 1 };
const imported = toImportedTimers(
  ['2026-10-30', '2026-11-02'].map((parsedDate) => ({ data: sampleImportRow({ ...row, parsedDate }) })),
  [site],
);
const PERIOD = { startDate: '2026-10-30', endDate: '2026-11-02' };

// In the second case only October 30 lies outside, yet the period offered spans both entries. In
// the last, the project hides both and the end date hides one of them again, which must not count
// twice.
test.each<[filter: InvoiceableFilter, count: number, changes: object]>([
  [{ client: ['harbour'], user: ['7'] }, 0, {}],
  [{ start: '2026-11-01', end: '2026-11-30', client: ['harbour'] }, 1, PERIOD],
  [{ user: ['8'] }, 2, { selectedUsers: [], notUser: false }],
  [{ end: '2026-10-31', project: ['site'], not_project: true }, 2, { ...PERIOD, selectedProjects: [] }],
])('of imported time %j hides %d', (filter, count, changes) => {
  const hidden = findHiddenTime(imported, filter, [site]);
  expect(hidden).toMatchObject({ count, changes });
  // `toMatchObject` with an empty object would let extra changes pass, so their absence is checked
  // exactly.
  if (count === 0) expect(hidden.changes).toEqual({});
});
