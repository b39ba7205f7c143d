/*
 * Checks the demo records as one data set that is built once and only read by the tests. The first
 * tests look at all lists together: equal input gives equal records, ids are unique within a list,
 * and references lead to rows that exist. The table after them ties task numbers to the special
 * case that each one stands for, so a changed demo task shows up by its number. The last test
 * looks at the spread of statuses and priorities and at the number of tasks.
 */
import { expect, it } from 'vitest';
import { createDemo } from './createDemo.ts';
import { taskId, who } from './demoIds.ts';
import type { Records } from './records.ts';

/**
 * A Monday. The due dates expected below are written out for this day, so another one would need
 * other dates.
 */
const today = '2026-03-02';
/**
 * Without a zone the days are counted in UTC, whatever machine runs the tests.
 */
const demo = createDemo(new Date(`${today}T10:00:00Z`));

/** Fields that name a record of another list, wherever they stand. */
const REFERENCES: Readonly<Record<string, keyof Records>> = {
  amortizes_expense_id: 'expenses',
  billable_client_id: 'clients',
  blocker_user_id: 'companyUsers',
  category_id: 'expenseCategories',
  changed_status_by: 'companyUsers',
  client_company_id: 'companies',
  client_id: 'clients',
  client_payment_id: 'clientPayments',
  company_id: 'companies',
  company_user_id: 'companyUsers',
  contract_id: 'contracts',
  current_company_id: 'companies',
  default_task_owner: 'companyUsers',
  expense_id: 'expenses',
  from_company_id: 'companies',
  integration_id: 'integrations',
  invited_by: 'companyUsers',
  linked_expense_id: 'expenses',
  made_by_company_user_id: 'companyUsers',
  made_to_company_user_id: 'companyUsers',
  offering_id: 'offerings',
  owner: 'companyUsers',
  owner_company_id: 'companies',
  paid_by_company_user_id: 'companyUsers',
  parent_client_id: 'clients',
  parent_expense_id: 'expenses',
  parent_task_id: 'tasks',
  payment_id: 'workerPayments',
  primary_owner_id: 'companyUsers',
  project_contract_id: 'contracts',
  project_id: 'projects',
  reviewed_by_company_user_id: 'companyUsers',
  task_id: 'tasks',
  timer_id: 'timers',
  to_client_id: 'clients',
  user_id: 'users',
};

type Row = Readonly<Record<string, unknown>>;
const lists = Object.entries(demo) as [string, readonly Row[]][];

// Fails as soon as a demo function takes something from the machine's clock or from chance.
it('is the same whenever it is made on one day', () => {
  expect(createDemo(new Date(`${today}T10:00:00Z`))).toEqual(demo);
});

it('has no id twice in a list', () => {
  // An id is a repetition if its first position is not its own: in 4, 7, 4 the last 4 stands at 2
  // but is found at 0. Rows without an id are left out.
  const twice = lists.flatMap(([name, rows]) => {
    const ids = rows.map((row) => row.id).filter((id) => id !== undefined);
    return ids.filter((id, index) => ids.indexOf(id) !== index).map((id) => `${name} ${String(id)}`);
  });
  expect(twice).toEqual([]);
});

it('names no record that does not exist', () => {
  // One set of ids for each list, so that a field is looked up just in the list that `REFERENCES`
  // names for it.
  const ids = new Map(lists.map(([name, rows]) => [name, new Set(rows.map((row) => row.id))]));
  // Null means that there is no reference. A task with project 99, if no such project existed,
  // would be reported as "tasks.project_id = 99".
  const dangling = lists.flatMap(([name, rows]) =>
    rows.flatMap((row) =>
      Object.entries(row)
        .filter(([field, id]) => id !== null && field in REFERENCES && !ids.get(REFERENCES[field]!)!.has(id))
        .map(([field, id]) => `${name}.${field} = ${String(id)}`),
    ),
  );
  expect(dangling).toEqual([]);
  // A tag has to belong to the project of its task. An unknown tag gives undefined here and fails
  // as well.
  const projectOfTag = new Map(demo.tags.map((tag) => [tag.id, tag.project_id]));
  expect(demo.tasks.filter((task) => task.tag_ids.some((id) => projectOfTag.get(id) !== task.project_id))).toEqual([]);
});

const mine = { company_user_id: who.mara };
// Each line holds the task's number, the list to search, the fields that a row must have and how
// many rows must match, 1 if left out. The 0 for task 26 says that nobody is assigned to it.
it.each<[task: number, list: keyof Records, row: Row, rows?: number]>([
  [1, 'tasks', { due_date: '2026-02-28 00:00:00', status: 'in-progress' }],
  [2, 'tasks', { due_date: '2026-03-02 00:00:00' }],
  [3, 'tasks', { due_date: '2026-03-03 00:00:00' }],
  [4, 'tasks', { due_date: '0000-00-00 00:00:00' }],
  [5, 'taskBlockers', { blocker_user_id: who.priya }],
  [6, 'taskBlockers', { blocker_label: 'Client', reply_received_at: expect.any(String) }],
  [10, 'tasks', { parent_task_id: taskId(9) }],
  [11, 'tasks', { parent_task_id: taskId(9) }],
  [12, 'tasks', { recurrence_active: true, recurrence_group_id: 'shop-updates' }],
  [27, 'tasks', { recurrence_active: false, recurrence_group_id: 'shop-updates', status: 'completed' }],
  [13, 'tasks', { status: 'available' }],
  [14, 'jobClaims', { company_user_id: who.theo }],
  [15, 'tasks', { status: 'open', due_date: '2026-02-24 00:00:00' }],
  [16, 'tasks', { status: 'hold', is_on_hold: true }],
  [17, 'tasks', { status: 'turned-in' }],
  [18, 'taskUsers', { ...mine, snooze_until: '2026-03-08' }],
  [19, 'taskUsers', { ...mine, later_at: expect.any(String) }],
  [20, 'taskUsers', { ...mine, next_work_day: today }],
  [21, 'tasks', { branch: expect.stringMatching(/^task-a0000021-/), pr: expect.stringContaining('/pull/214') }],
  [22, 'tasks', { fixed_price: 1200, worker_payout_approved_at: expect.any(String) }],
  [23, 'tasks', { deleted_at: expect.any(String) }],
  [24, 'tasks', { status: 'closed' }],
  [25, 'slips', mine, 3],
  [26, 'taskUsers', { role: 'assigned' }, 0],
])('has task %i as a case of its own in %s', (task, list, row, rows = 1) => {
  // A task is found by its own id, rows of other lists by the task they belong to.
  const about = (demo[list] as readonly object[] as readonly Row[]).filter(
    (entry) => (list === 'tasks' ? entry.id : entry.task_id) === taskId(task),
  );
  // Further fields of a row do not matter, and matchers such as `expect.any` work inside. The
  // count is exact: a fourth slip of the same person for task 25 would fail.
  const matching = about.filter((entry) => expect.objectContaining(row).asymmetricMatch(entry));
  expect(matching).toHaveLength(rows);
});

it('has tasks in every status and of every priority, more open ones than fit on a page', () => {
  const values = (field: 'status' | 'priority') => new Set(demo.tasks.map((task) => task[field]));
  const { statuses } = demo.companies[0]!;
  expect(statuses.filter((status) => !values('status').has(status.value))).toEqual([]);
  expect(values('priority').size).toBe(7);
  const done = statuses.filter((status) => status.bucket === 'done').map((status) => status.value);
  // Deleted tasks, subtasks and those in a status of the "done" bucket do not count as open.
  const open = demo.tasks.filter((task) => !task.deleted_at && !task.parent_task_id && !done.includes(task.status));
  expect(demo.tasks).toHaveLength(60);
  expect(open.length).toBeGreaterThan(50);
});
