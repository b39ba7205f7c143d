/*
 * Tests how a form outside makes tasks through an integration, over real HTTP requests. Before
 * each test a new sandbox starts at a fixed time, user 1 signs in, and an integration is made
 * whose mapping names the keys that the tests post. Requests go out with the integration's key
 * alone, while what came of them is read through the owner's session or straight from the server's
 * records.
 */
import { execFile } from 'node:child_process';
import { promisify } from 'node:util';
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { ProjectIntegration } from '#core/records/integration.ts';
import type { Task } from '#core/records/task.ts';
import { type TestClock, testClock } from '../../clock.ts';
import { projectId, who } from '../../demoIds.ts';
import { listen } from '../../listen.ts';
import { type Ask, signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let clock: TestClock;
let server: Sandbox;
let mara: Ask;
let integration: ProjectIntegration;
beforeEach(async () => {
  clock = testClock('2026-03-02T10:00:00Z');
  server = await startSandbox({ clock });
  mara = await signIn(server, 1);
  ({ integration } = await mara<{ integration: ProjectIntegration }>('POST integrations', {
    project_id: projectId(1),
    name: "Sam's form",
    type: 'wordpress',
    field_mappings: {
      subject: 'your-subject',
      detail: 'your-message',
      priority: 'your-priority',
      due_date: '',
      assignee_email: 'your-email',
      tags: 'topics',
      custom_fields: [{ internal: 'Phone', external: 'your-phone' }],
    },
    settings: {},
  }));
});
afterEach(() => server.close());

/**
 * A string goes out as it is, so that a body without JSON can be sent, too. The default key is the
 * one from `beforeEach`, even after a test has had a new one made.
 */
function post(body: unknown, key = integration.api_key) {
  return fetch(integration.webhook_url, {
    method: 'POST',
    headers: { 'x-api-key': key, 'content-type': 'application/json' },
    body: typeof body === 'string' ? body : JSON.stringify(body),
  });
}
const logs = async () => {
  const answer = await mara<{ logs: { data: readonly object[] } }>(`GET integrations/${integration.id}/logs`);
  return answer.logs.data;
};

it('makes a task of what a form sends, which a colleague sees at once', async () => {
  // Listening has to start before the post, or the event could pass unheard.
  const heard = await listen(server, 4);
  const answer = await post({
    'your-subject': ' Bridge closed\nfor <b>good</b> ',
    'your-message': 'Since Monday.\n<img src=x onerror=alert(1)>',
    'your-priority': ['High'],
    'your-email': 'User4@demo.test',
    'your-phone': 5550199,
    topics: 'Map, ferry',
  });
  expect(answer.status).toBe(201);
  const { id } = (await answer.json()) as { id: string };
  const { task } = await mara<{ task: Task }>(`GET tasks/${id}/quick`);
  // The form asked for 'High', yet the priority is 'new': the wish lives on as the tag
  // 'priority-high'.
  expect(task).toMatchObject({
    title: 'Bridge closed for <b>good</b>',
    detail: '<p>Since Monday.<br>&lt;img src=x onerror=alert(1)&gt;</p><p>Phone: 5550199</p>',
    priority: 'new',
    project_id: projectId(1),
    owner: who.mara,
  });
  // Sorting makes the order of the tags irrelevant; capitals sort before small letters, so 'Map'
  // precedes 'ferry'.
  expect(task.tags.map(({ title }) => title).sort()).toEqual(['Map', 'ferry', 'priority-high', 'via-wordpress']);
  // The form wrote 'User4' with a capital, so this also shows that addresses match whatever their
  // case.
  expect(task.users).toContainEqual({ company_user_id: who.theo });
  // The event travels apart from the answer to the post and may come later, hence the polling.
  await expect.poll(() => heard.find((event) => event.item_type === 'NEW_TASK')).toMatchObject({ task_id: id });
  expect(await logs()).toMatchObject([
    { status: 'success', action: 'task_created', response_data: { task_id: id, task_title: task.title } },
  ]);
});

// The last item of each row is a part of the reason that the log has to give. The huge body of
// 1,100,000 letters is far beyond the 100,000 characters that `readInbound` takes.
it.each([
  ['no title', { 'your-subject': '  ' }, '"your-subject" is missing'],
  ['an unknown priority', { 'your-subject': 'A', 'your-priority': 'asap' }, '"your-priority" has to be one of new'],
  ['a record for a text', { 'your-subject': { toString: 1 } }, '"your-subject" has to be a text'],
  ['no record', [1], 'no JSON object'],
  ['a form without JSON', 'your-subject=A', 'no JSON object'],
  ['a huge body', { 'your-subject': 'A'.repeat(1_100_000) }, 'too large'],
])('refuses %s and says why in the log', async (_, body, reason) => {
  // Counted before the post, so that the end of the test can show that a refused request left no
  // task.
  const tasks = server.records.tasks.length;
  const answer = await post(body);
  expect(answer.status).toBe(400);
  expect(await answer.json()).toMatchObject({ message: 'Validation failed' });
  expect(await logs()).toMatchObject([{ status: 'failed', error_message: expect.stringContaining(reason) }]);
  expect(server.records.tasks).toHaveLength(tasks);
});

it('lets in whoever has the present key, while it is active, a hundred times an hour', async () => {
  const sample = { 'your-subject': 'A' };
  // A wrong key is logged but not counted towards the limit of the hour.
  expect((await post(sample, 'wrong')).status).toBe(401);
  await mara(`PUT integrations/${integration.id}`, { is_active: false });
  // The right key meets an inactive integration here, and that refusal does count.
  expect((await post(sample)).status).toBe(404);
  await mara(`PUT integrations/${integration.id}`, { is_active: true });

  // The loop posts 99 times. With the 404 from above that makes 100 counted requests, so the next
  // one is refused with 429.
  for (let sent = 1; sent < 100; sent++) await post(sample);
  expect((await post(sample)).status).toBe(429);
  // One second more than an hour puts all earlier entries outside the window.
  clock.pass(3601);
  expect((await post(sample)).status).toBe(201);

  mara = await signIn(server, 1);
  const { api_key } = await mara(`POST integrations/${integration.id}/regenerate-key`);
  // `post` still sends the old key by default, which stopped working with the new one.
  expect((await post(sample)).status).toBe(401);
  expect((await post(sample, api_key as string)).status).toBe(201);
  await mara(`DELETE integrations/${integration.id}`);
  expect((await post(sample, api_key as string)).status).toBe(404);
});

it('gives owners a test command that makes a task, and others nothing', async () => {
  const { curl_example } = await mara<{ curl_example: string }>(`POST integrations/${integration.id}/test`);
  // As a shell hands the words of the command to curl, which not every machine has.
  const { stdout } = await promisify(execFile)('sh', ['-c', `curl() { printf '%s\\0' "$@"; }; ${curl_example}`]);
  // Each word ends in a zero byte, so splitting there gives back exactly what curl would get,
  // whatever the quoting. Counted from zero, word 2 is the address, 4 the header with the key and
  // 8 the body. The apostrophe in "Sam's form" puts the quoting to the test.
  const [, , url, , key, , , , body] = stdout.split('\0');
  expect([url, key]).toEqual([integration.webhook_url, `X-API-Key: ${integration.api_key}`]);
  const { id } = (await (await post(body)).json()) as { id: string };
  expect(await mara(`GET tasks/${id}/quick`)).toMatchObject({ task: { title: `Test of "Sam's form"` } });
  // The shell function only printed its words, so the one success is the post made by this test.
  expect(await mara(`GET integrations/${integration.id}/stats`)).toMatchObject({ stats: { successful_tasks: 1 } });

  const theo = await signIn(server, 4);
  expect(await theo(`GET projects/${projectId(1)}/integrations`)).toMatchObject({ http: 403 });
  // Puts user 1 into another company, from which the project cannot be seen: the answer is 404, as
  // if there were no such integration.
  server.records.users = server.records.users.map((row) => (row.id === 1 ? { ...row, current_company_id: 102 } : row));
  expect(await mara(`POST integrations/${integration.id}/test`)).toMatchObject({ http: 404 });
});
