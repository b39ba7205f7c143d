/*
 * Checks the limits of what guests and other companies can do with a task. Requests go to a fresh
 * sandbox for each test, and the records are read directly as well, to show that a refused request
 * has changed nothing.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { SECOND_COMPANY, taskId, who } from '../../demoIds.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';
import { pullRequestUrl } from './demoPullRequests.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox()));
afterEach(() => server.close());
const taskOf = (number: number) => server.records.tasks.find(({ id }) => id === taskId(number));

// 403 stands for what a guest is not allowed to do, 422 for an owner whom nobody could choose.
it.each([
  ['make it their own, to delete it then', { owner: who.sam }, 403],
  ['give it to somebody who has left', { owner: who.ivo }, 422],
  ['choose by which contract they pay', { project_contract_id: 3 }, 403],
  ['name another pull request', { pr: pullRequestUrl(214) }, 403],
])("guests change a task of the team, yet can't %s", async (_, fields, http) => {
  const sam = await signIn(server, 6);
  const before = taskOf(13);
  expect(await sam(`PUT tasks/${taskId(13)}`, fields)).toMatchObject({ http });
  // toBe asks for the very same row object, so even an equal copy put in its place would fail.
  expect(taskOf(13)).toBe(before);
  // The same guest may change the title, so the refusals above come from the fields and not from
  // the task.
  expect(await sam(`PUT tasks/${taskId(13)}`, { title: 'Photos' })).toMatchObject({
    task: { title: 'Photos', project_contract_id: null, job_board_meta: null },
  });
});

it('tells another company nothing of a task, and merges nothing for it', async () => {
  // Theo holds the lease first, so the 404 below can't come from there being no lease.
  await (
    await signIn(server, 4)
  )(`POST tasks/${taskId(21)}/lease/claim`, { machine_id: 'studio' });
  // Puts user 1, Mara, into the second company before she signs in.
  server.records.users = server.records.users.map((user) =>
    user.id === 1 ? { ...user, current_company_id: SECOND_COMPANY } : user,
  );
  const mara = await signIn(server, 1);
  const machine_id = 'laptop';
  // Answers as if there were no such task, where a 403 would give away that it exists.
  expect(await mara(`POST tasks/${taskId(21)}/lease/heartbeat`, { machine_id })).toMatchObject({ http: 404 });
  expect(await mara('POST tasks', { task: { id: taskId(23), title: 'Known?' } })).toMatchObject({ http: 404 });

  const own = taskId(900);
  // The task is her company's own, but it names the pull request from the first company's demo
  // data.
  await mara('POST tasks', { task: { id: own, title: 'Ours', pr: pullRequestUrl(214) } });
  expect(await mara(`GET tasks/${own}/pr-status`)).toMatchObject({ enabled: false });
  expect(await mara(`POST tasks/${own}/pr-merge`)).toMatchObject({ http: 403 });
  expect(server.records.pullRequests.find(({ url }) => url === pullRequestUrl(214))).toMatchObject({ merged: false });
});
