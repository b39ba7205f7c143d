import { afterEach, beforeEach, expect, it } from 'vitest';
import { testClock } from '../../clock.ts';
import { taskId, who } from '../../demoIds.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox({ clock: testClock('2026-03-02T10:00:00Z') })));
afterEach(() => server.close());

it('gives a listed task to whoever takes it first, and back to the board', async () => {
  const [mara, theo, sam] = await Promise.all([1, 4, 6].map((user) => signIn(server, user)));
  const claim = `job-board/listings/${taskId(13)}/claim`;
  const isOnTask = () =>
    server.records.taskUsers.some((row) => row.task_id === taskId(13) && row.company_user_id === who.theo);
  expect(await sam!(`POST ${claim}`)).toMatchObject({ http: 403 });
  await theo!(`POST ${claim}`);
  expect(isOnTask()).toBe(true);
  expect(await mara!(`POST ${claim}`)).toMatchObject({ http: 409, message: 'Theo Okafor has taken this task.' });
  expect(await mara!('GET nav-counts')).toMatchObject({ job_board_count: 0 });
  await theo!(`DELETE ${claim}`);
  expect(isOnTask()).toBe(false);
  expect(await mara!('GET nav-counts')).toMatchObject({ job_board_count: 1 });
});

it('hides a listing from one person alone', async () => {
  const [mara, theo] = await Promise.all([1, 4].map((user) => signIn(server, user)));
  const counts = () => Promise.all([mara!, theo!].map(async (ask) => (await ask('GET nav-counts')).job_board_count));
  await mara!(`POST job-board/dismissals/${taskId(13)}`);
  expect(await counts()).toEqual([0, 1]);
  await mara!(`DELETE job-board/dismissals/${taskId(13)}`);
  expect(await counts()).toEqual([1, 1]);
});
