import { afterEach, beforeEach, expect, it } from 'vitest';
import type { StatusRow } from '#core/records/task.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox()));
afterEach(() => server.close());

it('keeps the workflow as its owner orders it, for everybody', async () => {
  const [owner, member] = [await signIn(server, 1), await signIn(server, 4)];
  const { statuses } = await owner<{ statuses: StatusRow[] }>('GET status-list');
  const turned = [{ ...statuses[0]!, value: 'printed', title: 'Printed' }, ...statuses.toReversed()];
  expect(await owner('PUT status-list/update/all', turned)).toMatchObject({
    statuses: turned.map(({ value }, order) => ({ value, order })),
  });
  expect((await member('GET status-list')).statuses).toHaveLength(14);

  // Only the one that no task has can go.
  expect(await owner('PUT status-list/update/all', turned.slice(2))).toMatchObject({
    http: 422,
    message: expect.stringMatching(/tasks have the status/),
  });
  await owner('PUT status-list/update/all', turned.slice(1));
  expect((await member('GET status-list')).statuses).toHaveLength(13);

  // Whoever knows their titles alone changes nothing else of them.
  const titles = turned.slice(1).map(({ value, title }) => ({ value, title: `${title}!` }));
  expect(await owner('PUT status-list/update/all', titles)).toMatchObject({
    statuses: turned.slice(1).map((row, order) => ({ ...row, title: `${row.title}!`, order })),
  });
});

const open = { value: 'open', title: 'TODO' };
it.each([
  ['no status at all', [], /at least one/],
  ['two of one value', [open, open], /two statuses "TODO"/],
  ['a stage without its next step', [open, { value: 'qa', title: 'QA', parent_value: 'done' }], /"QA".*comes next/],
])('refuses a workflow with %s', async (_, rows, message) => {
  const owner = await signIn(server, 1);
  const before = await owner('GET status-list');
  expect(await owner('PUT status-list/update/all', rows)).toMatchObject({
    http: 422,
    message: expect.stringMatching(message),
  });
  expect(await owner('GET status-list')).toEqual(before);
});
