/*
 * Runs project and task requests against a sandbox server and compares the answers with the demo
 * records. A new server starts before each test with its clock at one fixed moment and closes
 * afterwards, so a test may change `server.records` without touching the next. Signing in gives a
 * function that sends requests as that person. Requests read the same records that the tests
 * change, so a change shows in the next answer.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { testClock } from '../../clock.ts';
import { projectId, taskId, who } from '../../demoIds.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

/**
 * `void` makes the hook resolve to nothing, because Vitest takes a function returned from
 * `beforeEach` for a clean-up step.
 */
let server: Sandbox;
beforeEach(async () => void (server = await startSandbox({ clock: testClock('2026-03-02T10:00:00Z') })));
afterEach(() => server.close());

it('shows a guest nothing but their client’s projects, without what things cost', async () => {
  const sam = await signIn(server, 6);
  const { projects } = await sam<{ projects: Project[] }>('GET load-only-projects');
  expect(projects.map(({ id }) => id)).toEqual([projectId(1)]);
  expect(projects[0]!.active_contracts.every(({ rate, amount }) => rate === null && amount === null)).toBe(true);
  // Hidden projects answer like missing ones: `findProject` searches only what the person may see,
  // so both end as 404.
  expect(await sam(`GET load-projects/${projectId(2)}`)).toMatchObject({ http: 404 });
  expect(await sam(`GET tasks/${taskId(1)}/quick`)).toMatchObject({ http: 404 });
  await sam('POST tasks-progress', { task_id: taskId(22), assigned_users: [who.sam] });
  expect(await sam(`GET tasks/${taskId(22)}/quick`)).toMatchObject({
    task: { fixed_price: null, worker_fixed_payout: null },
  });
});

it('keeps the projects of one company from another', async () => {
  const mara = await signIn(server, 1);
  expect((await mara('GET load-only-projects')).projects).toHaveLength(6);
  // Swaps the row for a copy in company 102 while the sign-in stays the same. The next request
  // must already go by the new company, without signing in again.
  server.records.users = server.records.users.map((row) => (row.id === 1 ? { ...row, current_company_id: 102 } : row));
  expect((await mara('GET load-only-projects')).projects).toEqual([]);
  expect(await mara(`GET tasks/${taskId(1)}/quick`)).toMatchObject({ http: 404 });
});

it('tells the project alone until a page of its tasks is asked for', async () => {
  const mara = await signIn(server, 1);
  const path = `GET load-projects/${projectId(1)}`;
  const details = await mara(path);
  expect(details).toMatchObject({
    project: {
      acronym: 'KES',
      client_company_id: 201,
      files: [{ id: 3 }, { id: 4 }, { id: 5 }],
      resources: [{ id: 1 }, { id: 2 }],
    },
    project_users: expect.arrayContaining([expect.objectContaining({ id: who.theo, pivot: expect.anything() })]),
  });
  expect(details).not.toHaveProperty('tasks');
  expect(await mara(path, { page_number: '1' })).toMatchObject({ last_page: 1, inbound_email: expect.any(String) });
});

interface Page {
  readonly tasks: readonly Task[];
}
/**
 * Reads the seven characters after the first of an id as its number, so zeros in front drop out:
 * `0000042` gives 42.
 */
const numbers = (tasks: readonly Pick<Task, 'id'>[]) => tasks.map(({ id }) => Number(id.slice(1, 8)));
// Each row holds the test's name, the query and the task numbers expected. The order counts too,
// so the tag's row also checks the sorting by due date. The two searches for icons differ only in
// `status`, which decides whether finished task 22 is found.
it.each([
  ['text in any order', { search: 'PINS map', status: 'all' }, [2]],
  ['a sub-task, with its parent', { search: 'stored copy' }, [9, 11]],
  ['a tag', { tag: '2', sort: 'due_date', direction: 'asc' }, [2, 7, 5]],
  ['a person and a status', { user: String(who.tomas), status: 'turned-in' }, [34]],
  ['finished tasks', { search: 'icons', status: 'all' }, [22]],
  ['no status, without the finished ones', { search: 'icons' }, []],
])('filters a project’s tasks by %s', async (_, query, expected) => {
  const mara = await signIn(server, 1);
  // The page number has to be there, since without it the answer carries no tasks to filter.
  const { tasks } = await mara<Page>(`GET load-projects/${projectId(1)}`, { page_number: '1', ...query });
  expect(numbers(tasks)).toEqual(expected);
});

it('gives long lists in pages without a gap or a double', async () => {
  const [first] = server.records.tasks;
  // Copies of one task share its priority, so sorting by priority meets nothing but ties. The
  // pages fit together only if tied tasks keep the same order from one request to the next.
  const more = Array.from({ length: 60 }, (_, index) => ({
    ...first!,
    id: taskId(100 + index),
    project_id: projectId(6),
    title: `Booking step ${index}`,
  }));
  server.records.tasks.push(...more);
  const mara = await signIn(server, 1);
  const page = async (page_number: string) =>
    mara<Page>(`GET load-projects/${projectId(6)}`, { page_number, sort: 'priority', direction: 'asc' });
  const [one, two] = [await page('1'), await page('2')];
  expect(one).toMatchObject({ total_count: 60, last_page: 2 });
  // Sixty ids in all mean no gap, and sixty different ones mean no double.
  const ids = [...numbers(one.tasks), ...numbers(two.tasks)];
  expect([ids.length, new Set(ids).size]).toEqual([60, 60]);
});

it('finds tasks of the whole company, 20 at a time, by what they are about and whose they are', async () => {
  const mara = await signIn(server, 1);
  // These defaults narrow nothing: with them alone the search counts all 59 tasks. Each call
  // overrides just the fields it tests.
  const search = (query: object) =>
    mara<{ tasks: { data: Task[] }; total: number }>('GET tasks/search_all', {
      user_id: '-1',
      acronym: '',
      title: '',
      page: '1',
      ...query,
    });
  const all = await search({});
  expect([all.tasks.data.length, all.total]).toEqual([20, 59]); // without the deleted one
  expect(numbers(all.tasks.data)[0]).toBe(7);
  expect(all.tasks.data[0]).toMatchObject({ last_activity: { type: 'comment' }, project: { acronym: 'KES' } });
  const own = await search({ acronym: 'BIR', user_id: String(who.tomas), sort: 'priority' });
  expect(numbers(own.tasks.data)).toEqual([43, 42]);
});
