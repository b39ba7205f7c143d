/*
 * Checks the reports on project profit and on worker payouts through requests to a sandbox that
 * starts anew for each test. The profit tests empty the books, push a few rows straight into the
 * server's records and compare the sums. The payout tests work on the demo tasks instead, changing
 * them in the records or through the task routes. Times are stored in UTC while the company counts
 * its days in New York, so a day in summer starts at 04:00.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Profit, ProjectProfit, WorkerPayout } from '#core/records/moneyReports.ts';
import { testClock } from '../../clock.ts';
import { projectId, taskId, who } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';
import { invoiceNumber } from '../invoices/demoInvoices.ts';
import { newTimer } from '../time/newTimer.ts';
import type { TimerRow } from '../time/timerRecords.ts';

let server: Sandbox;
let mara: Ask;
beforeEach(async () => {
  server = await startSandbox({ clock: testClock('2026-08-05 12:00:00Z'), zone: 'America/New_York' });
  mara = await signIn(server, 1);
});
afterEach(() => server.close());

const [KES, BIR] = [projectId(1), projectId(2)];
const JULY = { from: '2026-07-01', to: '2026-07-31' };

interface Profits {
  readonly rows: readonly ProjectProfit[];
  readonly totals: Profit;
}
/**
 * Asks for July as the first owner unless told otherwise; another signed-in user can be passed to
 * compare answers.
 */
const profits = (period: object = JULY, ask = mara) => ask<Profits>('GET reports/profit-per-project', { ...period });

/** Leaves the company without time, invoices and expenses. */
function clearBooks() {
  const { records } = server;
  // Emptied in place, so whatever holds these arrays sees them empty. A sample row has to be taken
  // out before this runs.
  for (const list of [records.timers, records.invoices, records.invoiceItems, records.expenses]) list.length = 0;
}
/**
 * Goes on counting from test to test, so no two tracked timers share an id.
 */
let lastId = 900;
function track(person: number, project_id: string | null, report_at: string, more: Partial<TimerRow> = {}) {
  lastId += 1;
  // One hour at 50 by default. The extra fields come last and so replace what is set before them.
  server.records.timers.push({
    ...newTimer(lastId, person, report_at),
    project_id,
    duration: 3600,
    user_rate: 50,
    ...more,
  });
}

it('sums up what each project brought in and cost, with each cent that workers are paid', async () => {
  const { records } = server;
  const [expense] = records.expenses;
  clearBooks();
  // 1.25 hours and a second at $33.333 earn $41.68, each of them.
  for (const day of ['2026-07-01', '2026-07-02']) {
    // Two payments of 41.68 make 83.36. Rounding only their sum would give 83.35, so the expected
    // cost shows that each timer is rounded by itself.
    track(who.theo, KES, `${day} 12:00:00`, { duration: 4501, user_rate: 33.333 });
  }
  // Without a rate of its own, this hour costs the 45 that are missing between 83.36 and 128.36.
  track(who.tomas, KES, '2026-07-03 12:00:00', { user_rate: null });
  // Costs nothing but counts as half an owner's hour: a profit of -148.46 over 0.5 hours gives
  // -296.92 per hour.
  track(who.mara, KES, '2026-07-03 12:00:00', { duration: 1800, user_rate: 0 });
  // Time without a project shows up in neither the rows nor the totals.
  track(who.theo, null, '2026-07-03 12:00:00');
  const cost = { ...expense!, project_id: KES, report_at: '2026-07-31' };
  // Expense 1 was split into 2 and 3, so it counts as 20.1 and 9.9 and not once more as 30. Number
  // 4 is a day too late, and the last two are of kinds that aren't costs.
  records.expenses.push(
    { ...cost, id: 1, expense: 30 },
    { ...cost, id: 2, expense: 20.1, parent_expense_id: 1 },
    { ...cost, id: 3, expense: 9.9, parent_expense_id: 1, project_id: BIR },
    { ...cost, id: 4, expense: 500, report_at: '2026-08-01' },
    { ...cost, id: 5, expense: 900, kind: 'owner_draw' },
    { ...cost, id: 6, expense: 700, kind: 'transfer' },
  );
  const { rows, totals } = await profits();
  const none = { invoiced_revenue: 0, margin_pct: null };
  expect(rows).toEqual([
    expect.objectContaining({ ...none, project_id: BIR, labor_cost: 0, expense_cost: 9.9, owner_hours: 0 }),
    {
      ...none,
      project_id: KES,
      client_name: 'Kestrel Outdoors',
      project_name: 'Trail finder',
      labor_cost: 128.36,
      expense_cost: 20.1,
      profit: -148.46,
      owner_hours: 0.5,
      profit_per_owner_hour: -296.92,
    },
  ]);
  expect(totals).toMatchObject({
    labor_cost: 128.36,
    expense_cost: 30,
    profit: -158.36,
    profit_per_owner_hour: -316.72,
  });
});

// The two projects have lines worth 100 and 200, so they share in the ratio of one to two. An
// agreed 100 splits into 33.33 and 66.67, and a fee of 9 adds 3 and 6.
it.each([
  ['each its own lines', {}, [100, 200]],
  ['of an agreed total their part, to the cent', { total: 100, total_locked: true }, [33.33, 66.67]],
  ['the fee on it, too, as the list of invoices does', { service_fee_amount: 9 }, [103, 206]],
  ['nothing of a voided one', { status: 'voided' }, []],
  ["nothing of another month's", { date: '2026-08-01' }, []],
] as const)('gives projects that share an invoice %s', async (_, invoice, revenue) => {
  const { records } = server;
  const [sample] = records.invoices;
  clearBooks();
  const invoice_id = invoiceNumber('2001');
  // The fields of the case come last, so they replace the status, date or total given here.
  records.invoices.push({ ...sample!, invoice_id, date: '2026-07-31', status: 'open', total: 300, ...invoice });
  const billed = { invoice_id, client_rate: 100 };
  // The work was done in June and the invoice is dated in July: revenue follows the date of the
  // invoice.
  track(who.mara, KES, '2026-06-01 12:00:00', billed);
  track(who.mara, BIR, '2026-06-02 12:00:00', { ...billed, duration: 7200 });
  const { rows, totals } = await profits();
  // A project without a row adds nothing to this list, which is why the last two cases expect it
  // empty and not two zeros.
  const invoiced = [KES, BIR].flatMap((id) => rows.find((row) => row.project_id === id)?.invoiced_revenue ?? []);
  expect(invoiced).toEqual(revenue);
  expect(totals.invoiced_revenue).toBe(revenue.reduce<number>((sum, amount) => sum + amount, 0));
});

it('counts a price agreed in a contract once, over all projects that it covers', async () => {
  const { records } = server;
  const [sample] = records.invoices;
  clearBooks();
  const invoice_id = invoiceNumber('2001');
  records.invoices.push({ ...sample!, invoice_id, date: '2026-07-31', total: 1800 });
  records.billedContracts.push({ id: 9, invoice_id, contract_id: 5, amount: 1800, month: null });
  // Six hours share 1800, which is 300 an hour. The first project gets 300 and 600 from two
  // separate lines, the second 900 from one.
  for (const [project, hours] of [
    [KES, 1],
    [BIR, 3],
    [KES, 2],
  ] as const) {
    track(who.priya, project, '2026-07-01 12:00:00', {
      invoice_id,
      contract_id: 5,
      duration: hours * 3600,
      user_rate: 0,
    });
  }
  expect((await profits()).rows.map((row) => row.invoiced_revenue)).toEqual([900, 900]);
});

it("counts the company's days, wherever its owners are", async () => {
  const { records } = server;
  const priya = records.companyUsers.find(({ id }) => id === who.priya)!;
  // Gives one owner a zone far from the company's, so that a report in the reader's own days would
  // differ.
  change(records.companyUsers, priya, { timezone: 'Asia/Tokyo' });
  clearBooks();
  track(who.theo, KES, '2026-07-01 03:59:59', { user_rate: 1000 }); // still June in New York
  // The rates tell which timers were counted: 1 and 2 make the expected 3, while the one from June
  // would add 1000. The last is still on July 31 in New York, although it is August in UTC.
  track(who.theo, KES, '2026-07-01 04:00:00', { user_rate: 1 });
  track(who.theo, KES, '2026-08-01 03:59:59', { user_rate: 2 });
  const inNewYork = await profits();
  expect(inNewYork.totals.labor_cost).toBe(3);
  expect(await profits(JULY, await signIn(server, 2))).toEqual(inNewYork);

  const [company] = records.companies;
  // Without a zone of the company's own, moneyZoneOf turns to its primary owner, not to whoever
  // asks. The answers therefore have to stay as they were.
  change(records.companies, company!, { settings: { ...company!.settings, timezone: '' } });
  const tokyo = await signIn(server, 2);
  expect(await profits(JULY, tokyo)).toEqual(inNewYork);
  expect(await tokyo('GET contracts')).toEqual(await mara('GET contracts'));
  const send = { coinbase_tx_id: 'send-7f02', company_user_id: who.tomas }; // at 18:22 in UTC
  expect(await tokyo('POST coinbase/reconcile/apply', send)).toMatchObject({ http: 200 });
  // 18:22 in UTC is 14:22 in New York but already 03:22 of the next day in Tokyo, so this date
  // shows whose day was stored.
  expect(records.workerPayments.at(-1)).toMatchObject({ payed_at: '2026-08-02' });
});

// The first total contains the other two: 230.05 and 540 make 770.05, and the remaining 187.50 is
// for task 47.
it.each([
  [{}, ['Ivo Dimov 47', 'Priya Nair 33', 'Tomas Vidal 48', 'Tomas Vidal 22'], 957.55],
  [{ from: '2026-08-03', to: '2026-08-03' }, ['Priya Nair 33', 'Tomas Vidal 48'], 230.05],
  [{ to: '2026-08-02', project_id: KES }, ['Tomas Vidal 22'], 540],
])('lists for %o what workers are owed for approved tasks', async (filter, expected, total_payout) => {
  const { tasks, taskUsers } = server.records;
  const approve = (n: number, fields: object) => {
    const approval = { worker_fixed_payout: 10.05, worker_payout_approved_at: '2026-08-04 02:00:00' }; // the 3rd in New York
    change(
      tasks,
      tasks.find(({ id }) => id === taskId(n))!,
      { ...approval, ...fields },
    );
  };
  const assigned = taskUsers.find((row) => row.task_id === taskId(48) && row.role === 'assigned')!;
  change(taskUsers, assigned, { company_user_id: who.tomas });
  // Of these four tasks only 48 is expected in the list, adding 10.05. Task 49 is open again, 50
  // has no approval and 51 is deleted.
  approve(48, { status: 'closed' });
  approve(49, { status: 'reopened' });
  approve(50, { status: 'closed', worker_payout_approved_at: null });
  approve(51, { status: 'closed', deleted_at: '2026-08-04 02:00:00' });
  // Deleted after the work was approved: the 540 for its task are still owed, and filtering by
  // this project still finds them.
  await mara(`DELETE projects/${KES}`);

  const { rows, projects, totals } = await mara<{ rows: WorkerPayout[]; projects: object[]; totals: object }>(
    'GET reports/worker-payouts',
    filter,
  );
  const listed = rows.flatMap((row) => row.tasks.map(({ id }) => `${row.worker_name} ${Number(id.slice(1, 8))}`));
  expect(listed).toEqual(expected);
  // The projects stay the same three under each filter, so the filter narrows the rows and not
  // this list.
  expect(projects).toHaveLength(3);
  expect(totals).toEqual({ workers: rows.length, task_count: expected.length, total_payout });
});

it('leaves an approved payout with who was on the task then, whoever gets it later', async () => {
  const id = taskId(22); // approved for Tomas
  const assign = (...assigned_users: number[]) => mara('POST tasks-progress', { task_id: id, assigned_users });
  // Withdraws the approval before giving it again, because sending true for a task that is already
  // approved keeps the worker it was approved for.
  const approve = async () => {
    for (const worker_payout_approved of [false, true]) await mara(`PUT tasks/${id}`, { worker_payout_approved });
  };
  const worker = async () => {
    const { rows } = await mara<{ rows: WorkerPayout[] }>('GET reports/worker-payouts');
    // Gives undefined if the task is in nobody's payout.
    return rows.find(({ tasks }) => tasks.some((task) => task.id === id))?.company_user_id;
  };
  await assign(who.theo);
  expect(await worker()).toBe(who.tomas);
  const { tasks } = server.records;
  const task = tasks.find((row) => row.id === id)!;
  // With no worker stored on the approval, the report falls back on whoever is assigned now.
  change(tasks, task, { worker_payout_company_user_id: undefined }); // as approvals were stored before
  expect(await worker()).toBe(who.theo);
  await approve();
  await assign(who.tomas);
  // The other worker is assigned by now, but repeating the approval doesn't move the payout.
  await mara(`PUT tasks/${id}`, { worker_payout_approved: true }); // sent along
  expect(await worker()).toBe(who.theo);
  const { status, changed_status_at } = server.records.tasks.find((task) => task.id === id)!;
  await mara(`PUT tasks/${id}`, { status: 'open' });
  // Restoring the former status together with its time brings back the old approval, so the payout
  // returns to the worker it belonged to and not to the one assigned now.
  await mara(`PUT tasks/${id}`, { status, changed_status_at, worker_payout_approved: true }); // "Undo"
  expect(await worker()).toBe(who.theo);
  await approve();
  expect(await worker()).toBe(who.tomas);
  await assign();
  // An approval with nobody assigned has no worker to keep, so the payout goes to the one who is
  // assigned afterwards.
  await approve(); // with nobody on it
  await assign(who.theo);
  expect(await worker()).toBe(who.theo);
});

it('is for owners, and refuses what is no day', async () => {
  const theo = await signIn(server, 4);
  for (const report of ['profit-per-project', 'worker-payouts']) {
    // A worker who isn't an owner is turned away for his role, with 403.
    expect(await theo(`GET reports/${report}`)).toMatchObject({ http: 403 });
    // February 30 is written like a day but isn't in the calendar, so an owner gets 422 and not an
    // empty report.
    expect(await mara(`GET reports/${report}`, { from: '2026-02-30' })).toMatchObject({ http: 422 });
  }
});
