/*
 * Asks the route for invoiceable time as an owner, Mara, and as a member, Theo, and checks which
 * timers, contracts and totals each gets. One sandbox with a fixed clock serves all the tests, so
 * its records are shared state. Tests that change a record set it again at their end, because
 * later ones read the same rows. When an expectation fails before that, the change stays and can
 * make later tests fail too.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { Timer } from '#core/records/timer.ts';
import { testClock } from '../../clock.ts';
import { clientId, projectId, who } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
let people: Readonly<Record<'mara' | 'theo', Ask>>;
beforeAll(async () => {
  // The clock stands at noon UTC on August 5, which decides what is today's, what is tomorrow's
  // and how far other zones are ahead.
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z') });
  people = { mara: await signIn(server, 1), theo: await signIn(server, 4) };
});
afterAll(() => server.close());

/** The first ten timers are cases of their own: 3 is reviewed, 4 invoiced, 5 paid, 6 and 7 are Theo's, 10 is tomorrow's. */
async function listed(person: 'mara' | 'theo', filter: Readonly<Record<string, unknown>>): Promise<number[]> {
  const { timers } = await people[person]<{ timers: Timer[] }>('POST invoiceable-timers', filter);
  // The answer comes newest first, so ids are sorted to compare them. Without the comparator, 10
  // would sort before 2.
  return timers
    .map(({ id }) => id)
    .filter((id) => id <= 10)
    .sort((a, b) => a - b);
}

/**
 * Ends a day after the clock's today, so that tomorrow's timer 10 is in. Timer 5 lies before it.
 */
const week = { start: '2026-08-03', end: '2026-08-06' };
const kestrel = clientId(1);

// Each row adds one kind of filter to see what it drops: no filter leaves out only the invoiced 4,
// and show_reviewed "0" also takes the reviewed 3 out of the week. Client "0" stands for all
// clients, and not_project without any project excludes nothing.
it.each<[who: 'mara' | 'theo', filter: object, ids: number[]]>([
  ['mara', {}, [1, 2, 3, 5, 6, 7, 8, 9, 10]],
  ['mara', { anytime: 'true', start: '2026-08-05', end: '2026-08-05' }, [1, 2, 3, 5, 6, 7, 8, 9, 10]],
  ['mara', { show_invoiced: 'true' }, [1, 2, 3, 4, 5, 6, 7, 8, 9, 10]],
  ['mara', week, [1, 2, 3, 6, 7, 8, 9, 10]],
  ['mara', { start: '2026-08-04', end: '2026-08-04' }, [3, 6, 8]],
  ['mara', { start: '2026-08-06', use_end_date: 'false' }, [10]],
  ['mara', { use_start_date: 'false', end: '2026-07-31' }, [5]],
  ['mara', { ...week, show_reviewed: '0' }, [1, 2, 6, 7, 8, 9, 10]],
  ['mara', { ...week, show_reviewed: '1' }, [1, 2, 3, 6, 7, 8, 9, 10]],
  ['mara', { ...week, user: [who.theo] }, [6, 7]],
  ['mara', { ...week, user: [String(who.theo)], not_user: 'true' }, [1, 2, 3, 8, 9, 10]],
  ['mara', { ...week, project: [projectId(2), projectId(4)] }, [2, 3, 8, 9]],
  ['mara', { ...week, client: [kestrel] }, [1, 6, 7, 10]],
  ['mara', { ...week, client: [kestrel], not_client: 'true' }, [2, 3, 8, 9]],
  ['mara', { ...week, client: ['0'], not_project: 'true' }, [1, 2, 3, 6, 7, 8, 9, 10]],
  ['theo', week, [6, 7]],
  ['theo', { ...week, user: [who.mara] }, []],
  // A person's own report has what was invoiced, and what was paid when asked for.
  ['mara', { user: [who.mara], personal_tz: '1' }, [1, 2, 3, 4, 8, 9, 10]],
  ['mara', { user: [who.tomas], personal_tz: '1' }, []],
  ['mara', { user: [who.tomas], personal_tz: '1', show_paid: 'true' }, [5]],
])('lists for %s with %o the timers %o', async (person, filter, ids) => {
  expect(await listed(person, { ...filter })).toEqual(ids);
});

it('says what is older, what it costs and which contracts there are, to owners', async () => {
  const owner = await people.mara('POST invoiceable-timers', { start: '2026-08-05', client: [kestrel] });
  // Worked out from the records instead of written down, so that more demo timers don't break the
  // test. Durations are in seconds, hence the 3600.
  const earlier = server.records.timers.filter(
    (row) => row.project_id === projectId(1) && !row.invoice_id && row.report_at < '2026-08-05',
  );
  // Arrays must match in length here, so contract 1 has to be absent from the list although
  // contract_meta knows it. Contract 9 is listed with the invoice that has billed it already.
  expect(owner).toMatchObject({
    past_uninvoiced: { count: earlier.length, total_hours: earlier.reduce((sum, row) => sum + row.duration, 0) / 3600 },
    contracts: [
      { id: 3, type: 'retainer', amount: 1040, invoiced_invoice_id: null },
      { id: 4, type: 'milestone', amount: 4200, invoiced_invoice_id: null },
      { id: 9, type: 'milestone', amount: 1800, invoiced_invoice_id: '1001' },
    ],
    contract_meta: { 1: { name: 'Ongoing development', rate: 140 } },
    contract_progress: { 3: { color: 'danger', label: '8.75 of 8 hrs', pct: 100 } },
  });
  expect(owner.timers).toContainEqual(expect.objectContaining({ id: 1, client_rate: 140, user_rate: 80 }));

  // A member sees what they earn but no client rate: neither the timer's own nor the default that
  // would replace it may come through.
  const member = await people.theo('POST invoiceable-timers', week);
  expect(member).toMatchObject({ contracts: [], contract_meta: {}, contract_progress: {} });
  expect(member.timers).toContainEqual(expect.objectContaining({ id: 7, client_rate: null, user_rate: 55 }));
});

it("knows time on finished tasks as done, as the company's own workflow has it", async () => {
  const { companies, tasks, timers } = server.records;
  const task = tasks.find(({ id }) => id === timers.find((row) => row.id === 1)!.task_id)!;
  const company = companies.find(({ id }) => id === task.owner_company_id)!;
  // The status gets a name that only this company knows, so "done" can come only from its bucket
  // in the company's workflow.
  const printed = { ...company.statuses[0]!, value: 'printed', bucket: 'done' as const };
  const changed = change(companies, company, { statuses: [...company.statuses, printed] });
  const finished = change(tasks, task, { status: 'printed' });
  const { timers: reported } = await people.mara('POST invoiceable-timers', week);
  expect(reported).toContainEqual(expect.objectContaining({ id: 1, task_status: 'done' }));
  // Each change starts from the row that the one before returned, so undoing needs "finished" and
  // "changed", not the first rows.
  change(tasks, finished, task);
  change(companies, changed, company);
});

it('counts reviewed time that the filter hides, since it waits for an invoice as well', async () => {
  // The filter hides one reviewed timer of half an hour, which must turn up in the count instead
  // of the list.
  const filter = { ...week, client: [clientId(2)], show_reviewed: '0' };
  expect(await people.mara('POST invoiceable-timers', filter)).toMatchObject({
    hidden_reviewed: { count: 1, total_hours: 0.5 },
  });
});

it('offers time on a voided invoice again, and says what it comes to', async () => {
  const { invoices } = server.records;
  const invoice = invoices.find((row) => row.invoice_id === '1002')!;
  const billed = invoice.total;
  const june = { start: '2026-06-01', end: '2026-06-30', client: [clientId(6)] };
  // As long as the invoice stands, both of June's timers are billed, so the list is empty and
  // nothing is voided.
  expect(await people.mara('POST invoiceable-timers', june)).toMatchObject({ timers: [], voided_amount: 0 });
  const voided = change(invoices, invoice, { status: 'voided' });
  const answer = await people.mara('POST invoiceable-timers', june);
  // The timers come back without an invoice, and their amounts add up to the whole total that the
  // invoice had.
  expect(answer).toMatchObject({ voided_amount: billed, timers: [{ invoice_id: null }, { invoice_id: null }] });
  change(invoices, voided, { status: 'sent' });
});

it("takes the days of the person's zone in their own report, else the company's, when it has one", async () => {
  const { companies, companyUsers } = server.records;
  const row = companyUsers.find(({ id }) => id === who.mara)!;
  const today = { start: '2026-08-05', end: '2026-08-05', user: [who.mara] };
  // This zone is 14 hours ahead of UTC, so at the test's noon it is already 02:00 on August 6
  // there. Its August 5 ended at 10:00 UTC, which leaves only timer 9 in that day.
  const away = change(companyUsers, row, { timezone: 'Pacific/Kiritimati' }); // tomorrow began there at ten
  expect(await listed('mara', { ...today, personal_tz: '1' })).toEqual([9]);
  expect(await listed('mara', today)).toEqual([1, 2, 9]);
  const company = companies.find(({ id }) => id === row.company_id)!;
  // With an empty company zone the ordinary list falls back to the person's, so it now gives the
  // same as their own report.
  const withoutZone = change(companies, company, { settings: { ...company.settings, timezone: '' } });
  expect(await listed('mara', today)).toEqual([9]);
  change(companies, withoutZone, company);
  change(companyUsers, away, { timezone: 'UTC' });
});
