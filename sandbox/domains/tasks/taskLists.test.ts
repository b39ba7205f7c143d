/*
 * Checks which tasks the lists hold and how they are paged, along with the blockers that say whom
 * a task waits for. Each test starts a sandbox of its own and closes it at the end. Most of it
 * goes through requests, but two tests replace rows in server.records directly, to change a
 * workflow or a client's status between two searches.
 */
import { expect, it } from 'vitest';
import type { Task, TaskBlocker } from '#core/records/task.ts';
import { projectId, taskId } from '../../demoIds.ts';
import { signIn } from '../../signIn.ts';
import { startSandbox } from '../../startSandbox.ts';

it("fills a person's own list, for measuring and for trying a long one", async () => {
  const server = await startSandbox({ tasks: 300 });
  const mara = await signIn(server, 1);
  const page = await mara<{ tasks: Task[]; total_count: number; last_page: number }>('GET tasks/search', {
    tab: 'my_tasks',
    sort: 'priority',
    direction: 'asc',
    page: '2',
  });
  // 300 tasks at the usual 50 a page make 6 pages.
  expect(page).toMatchObject({ total_count: 300, last_page: 6 });
  expect(page.tasks).toHaveLength(50);
  const { tasks } = await mara<{ tasks: Task[] }>('GET tasks/search', { tab: 'my_tasks', page_size: '5000' });
  // Counting distinct ids shows that no task comes twice. The 5000 asked for is the largest page
  // allowed, so all 300 fit on one.
  expect(new Set(tasks.map(({ id }) => id)).size).toBe(300);
  await server.close();
});

it('keeps whom a task waits for, until they have written', async () => {
  const server = await startSandbox();
  const [mara, theo] = [await signIn(server, 1), await signIn(server, 4)];
  const active = async () =>
    (await mara<{ blockers: TaskBlocker[] }>('POST task-blockers/active', { task_ids: [taskId(2), taskId(3)] }))
      .blockers;
  // The spaces around the note are deliberate: it is expected back without them.
  await mara(`POST tasks/${taskId(2)}/blockers`, { blocker_user_id: 1004, note: ' Which radius? ' });
  expect(await active()).toMatchObject([
    { task_id: taskId(2), note: 'Which radius?', blocker_user: { name: 'Theo Okafor' }, reply_received_at: null },
  ]);
  await theo('POST new_task_messages', { task_id: taskId(2), message: 'Forty pixels.' });
  const [blocker] = await active();
  // Theo's message alone sets the time of the reply. Whether it answers the question stays open,
  // and the blocker stays active until it is deleted.
  expect(blocker).toMatchObject({ reply_received_at: expect.any(String), reply_answers_question: null });
  await mara(`DELETE task-blockers/${blocker!.id}`);
  expect(await active()).toEqual([]);
  await server.close();
});

it('lists what a project has done with, also what was deleted', async () => {
  const server = await startSandbox();
  const mara = await signIn(server, 1);
  const titles = async (status: string) => {
    const { tasks } = await mara<{ tasks: Task[] }>(`GET load-tasks-by-status/${status}`, { project_id: projectId(2) });
    return tasks.map(({ title }) => title);
  };
  expect(await titles('deleted')).toEqual(['Banner for the autumn sale']);
  // A restored task has to leave the deleted list, which held just this one.
  await mara(`GET restore-task/${taskId(23)}`);
  expect(await titles('deleted')).toEqual([]);
  await server.close();
});

it("leaves out what is finished: by the company's own workflow, and completed tasks whatever that says", async () => {
  const server = await startSandbox();
  const mara = await signIn(server, 1);
  const listed = async () => {
    const { tasks } = await mara<{ tasks: Task[] }>('GET tasks/search', { page_size: '5000' });
    // Of these four statuses, listed returns those that at least one task in the search result
    // has.
    const last = ['reviewed', 'published', 'completed', 'closed'];
    return last.filter((status) => tasks.some((task) => task.status === status));
  };
  expect(await listed()).toEqual(['reviewed']);
  // Turns the workflow round: "reviewed" now counts as done and no other status does. So
  // "published" appears and "reviewed" goes, while "completed" stays out although no bucket marks
  // it as done.
  const bucketOf = (value: string) => (value === 'reviewed' ? 'done' : null);
  server.records.companies = server.records.companies.map((company) => ({
    ...company,
    statuses: company.statuses.map((row) => ({ ...row, bucket: bucketOf(row.value) })),
  }));
  expect(await listed()).toEqual(['published']);
  await server.close();
});

it('lists the work for a new client among that for active ones, and none for one that has left', async () => {
  const server = await startSandbox();
  const mara = await signIn(server, 1);
  const client = server.records.clients.find(({ id }) => id === server.records.projects[0]!.client_id)!;
  const count = async (status: typeof client.status) => {
    server.records.clients = server.records.clients.map((row) => (row.id === client.id ? { ...row, status } : row));
    // Keeping to one project ties the count to the client whose status is being changed.
    const sent = { client_status: 'active', project_ids: [server.records.projects[0]!.id] };
    return (await mara<{ total_count: number }>('GET tasks/search', sent)).total_count;
  };
  const active = await count('active');
  // Without this, a count of 0 for both would make the comparison of "new" with "active" pass for
  // nothing.
  expect(active).toBeGreaterThan(0);
  // The counts are awaited one after the other, so each search sees the status that was set for
  // it.
  expect([await count('new'), await count('archived')]).toEqual([active, 0]);
  await server.close();
});
