/*
 * Sends rows to the bulk import as an owner and checks both the answer and the stored timers. One
 * server serves the whole file, so added timers and a changed time zone carry over from one test
 * to the next; expectations therefore look at the last row or at a difference in count.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Timer } from '#core/records/timer.ts';
import { testClock } from '../../clock.ts';
import { AGENCY, clientId, projectId, who } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';
import { dayIn } from '../../zones.ts';

let server: Sandbox;
let owner: Ask;
beforeAll(async () => {
  // The clock stands in December, later than the times that the rows report.
  server = await startSandbox({ clock: testClock('2026-12-05 12:00:00Z') });
  owner = await signIn(server, 1);
});
afterAll(() => server.close());

const ROW = {
  company_user_id: who.theo,
  report_at: '2026-11-03 09:00:00',
  project_id: projectId(1),
  client_id: clientId(1),
  task_id: null,
  duration: 5400,
  notes: '',
  is_billable: true,
  client_rate: 50,
  user_rate: null,
};

interface Answer {
  readonly created_count: number;
  readonly errors: readonly { readonly row: number; readonly message: string }[];
}
const send = (...timers: readonly object[]) => owner<Answer>('POST timer/bulk-import', { timers });

// Among them times that the clocks skip, and some that they show twice.
it.each<[zone: string, shown: string, reportAt: string]>([
  ['Asia/Tokyo', '2026-11-03 00:30:00', '2026-11-02 15:30:00'],
  ['America/New_York', '2026-11-03 23:30:00', '2026-11-04 04:30:00'],
  ['America/New_York', '2026-03-08 02:30:00', '2026-03-08 07:30:00'],
  ['America/New_York', '2026-11-01 01:30:00', '2026-11-01 05:30:00'],
  ['Africa/Cairo', '2026-04-24 00:30:00', '2026-04-23 22:30:00'],
])('for a company in %s %s is of its day', async (timezone, shown, reportAt) => {
  // Shown times are read in the company's zone and stored in UTC: 00:30 in Tokyo is 15:30 of the
  // day before. New York skips 02:30 on March 8, and 07:30 UTC shows there as 03:30, still the
  // same day. On November 1 it has 01:30 twice, and 05:30 UTC is the first.
  const { companies, timers } = server.records;
  const company = companies.find(({ id }) => id === AGENCY)!;
  change(companies, company, { settings: { ...company.settings, timezone } });
  expect(await send({ ...ROW, report_at: shown })).toMatchObject({ created_count: 1 });
  expect([timers.at(-1)!.report_at, dayIn(timezone, reportAt)]).toEqual([reportAt, shown.slice(0, 10)]);

  // The list is asked for the day as the company saw it, so a timer filed under its UTC day would
  // be missing. Its 5400 seconds come back as 1.5 hours.
  const day = shown.slice(0, 10);
  const [listed] = (
    await owner<{ timers: Timer[] }>('POST invoiceable-timers', { start: day, end: day, user: [who.theo] })
  ).timers.filter(({ id }) => id === timers.at(-1)!.id);
  expect(listed).toMatchObject({ status: 'paused', time_rounded: 1.5, client_rate: 50, is_billable: true });
  expect(listed!.user_rate).toBeGreaterThan(0); // the person's own, as on tracked time
});

it('takes in the right rows, and says of each other one what is wrong', async () => {
  const taskOf = (project: string) => server.records.tasks.find(({ project_id }) => project_id === project)!.id;
  // Seven rows go in, of which the first and the last are right. The last has a task and no
  // client, which is enough because its project is given.
  const before = server.records.timers.length;
  const answer = await send(
    ROW,
    { ...ROW, company_user_id: 2001 },
    { ...ROW, report_at: '2026-02-30 09:00:00' },
    { ...ROW, duration: 0 },
    { ...ROW, project_id: projectId(999) },
    { ...ROW, task_id: taskOf(projectId(2)) },
    { ...ROW, task_id: taskOf(projectId(1)), client_id: null },
  );
  expect(answer).toMatchObject({
    created_count: 2,
    error_count: 5,
    errors: [
      { row: 2, message: 'There is no such member.' },
      { row: 3, message: 'There is no such day.' },
      { row: 4, message: 'The time must be more than 0.' },
      { row: 5, message: 'There is no such project.' },
      { row: 6, message: 'The task belongs to another project.' },
    ],
  });
  expect(server.records.timers.length).toBe(before + 2);
});

it('is for owners', async () => {
  const member = await signIn(server, 4);
  expect(await member('POST timer/bulk-import', { timers: [ROW] })).toMatchObject({ http: 403 });
});
