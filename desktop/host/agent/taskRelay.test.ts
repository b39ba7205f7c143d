import { request as open } from 'node:http';
import { connect } from 'node:net';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { projectId, taskId } from '#sandbox/demoIds.ts';
import { change } from '#sandbox/rows.ts';
import { signIn } from '#sandbox/signIn.ts';
import { type Sandbox, startSandbox } from '#sandbox/startSandbox.ts';
import { askWorkspace } from '../../agent-tools/askWorkspace.ts';
import { AGENT_MESSAGE } from '../../agent-tools/postToChat.ts';
import { openTaskRelay, type TaskRelay } from './taskRelay.ts';

const TASK = taskId(2);
const OTHER = taskId(3);
const QUICK = `tasks/${TASK}/quick`;
const PROJECT = `load-projects/${projectId(1)}`;
const MESSAGE = { ...AGENT_MESSAGE, id: 'a', task_id: TASK, message: 'Done', timestamp: 1 };

let server: Sandbox;
let token: string;
let relay: TaskRelay;
beforeAll(async () => {
  server = await startSandbox();
  const ask = await signIn(server);
  token = String((await ask('POST login', { email: 'user1@demo.test', password: 'demo-Pass1' })).access_token);
});
afterAll(() => server.close());
beforeEach(async () => {
  relay = await openTaskRelay(askWorkspace(`${server.url}/api`, token), TASK, projectId(1));
});
afterEach(() => relay.close());

/** Sends a path as it is written, which `fetch` would tidy up. */
function send(request: string, sent?: object, headers: Record<string, string> = {}): Promise<[number, string]> {
  const [method, path] = request.split(' ') as [string, string];
  const { hostname, port } = new URL(relay.url);
  const to = { hostname, port, method, path: path.replace(/^(?!http)/, '/api/') };
  return new Promise((done, failed) => {
    open({ ...to, headers: { authorization: `Bearer ${relay.pass}`, ...headers } }, async (response) => {
      let text = '';
      for await (const chunk of response) text += String(chunk);
      done([response.statusCode!, text]);
    })
      .on('error', failed)
      .end(sent && JSON.stringify(sent));
  });
}

test.each<[request: string, sent?: object, headers?: Record<string, string>]>([
  // nobody else
  [`GET ${QUICK}`, undefined, { authorization: '' }],
  [`GET ${QUICK}`, undefined, { authorization: `Bearer ${'0'.repeat(64)}` }],
  [`GET ${QUICK}`, undefined, { host: 'tallowmere.example.test' }],
  [`OPTIONS ${QUICK}`, undefined, { authorization: '', origin: 'https://example.test' }],
  // nothing else
  ['GET users'],
  ['POST auth/refresh', { refresh_token: 'a' }],
  [`GET tasks/${OTHER}/quick`],
  [`GET load-projects/${projectId(2)}`],
  [`GET tasks/${TASK}/messages-initial/0`],
  [`DELETE tasks/${TASK}`],
  // by no detour
  [`GET tasks/${TASK}/../${OTHER}/quick`],
  [`GET tasks/${TASK}%2F..%2F${OTHER}/quick`],
  [`GET ${QUICK}/`],
  [`GET //${QUICK}`],
  [`GET https://example.test/api/${QUICK}`],
  [`GET ${QUICK}?page_number=1`],
  [`GET ${PROJECT}?status=all&page_number=1&page_number=2`],
  [`GET ${PROJECT}?status=all&page_number=1&search=a`],
  [`GET ${PROJECT}?status=all&page_number=1#`],
  // with no more than the tools send
  [`PUT tasks/${TASK}`, { id: TASK, status: 'open', project_id: projectId(2) }],
  [`PUT tasks/${TASK}`, { id: OTHER, status: 'open' }],
  [`PUT tasks/${TASK}`, { id: TASK, status: ['open'] }],
  ['POST new_task_messages', { ...MESSAGE, task_id: OTHER }],
  ['POST new_task_messages', { ...MESSAGE, room_type: 0 }],
  ['POST new_task_messages', { ...MESSAGE, is_bot: false }],
  ['POST new_task_messages', { ...MESSAGE, file_path: 'a.png' }],
])('refuses %s %j %j', async (request, sent, headers) => {
  const before = server.steering.requests.length;
  const [status] = await send(request, sent, headers);
  expect(status).toBe(headers ? 401 : 403);
  expect(server.steering.requests).toHaveLength(before);
});

test('tells of a task and its project what the tools read, wherever it is moved', async () => {
  const [status, text] = await send(`GET ${QUICK}`);
  expect(status).toBe(200);
  expect(JSON.parse(text)).toMatchObject({ task: { id: TASK, project_id: projectId(1) } });
  expect(text).not.toContain('@demo.test');
  expect((await send(`GET ${PROJECT}?status=all&page_number=1`))[1]).not.toMatch(/inbound_email|user_rate|detail/);

  const { tasks } = server.records;
  change(
    tasks,
    tasks.find(({ id }) => id === TASK)!,
    { project_id: projectId(2) },
  );
  await send(`GET ${QUICK}`);
  expect((await send(`GET ${PROJECT}`))[0]).toBe(403);
  expect((await send(`GET load-projects/${projectId(2)}`))[0]).toBe(200);
});

test('whoever opens connections without end cannot use up the files that the program may open', async () => {
  const { hostname, port } = new URL(relay.url);
  const all = Array.from({ length: 60 }, () => connect(Number(port), hostname).on('error', () => undefined));
  await expect.poll(() => all.filter(({ destroyed }) => destroyed).length).toBeGreaterThanOrEqual(10);
  for (const one of all) one.destroy();
});

test("passes on the server's refusals, and ends when it is closed", async () => {
  expect(await send(`PUT tasks/${TASK}`, { id: TASK, status: 'x' })).toEqual([
    422,
    '{"success":false,"message":"There is no such status."}',
  ]);
  relay.close();
  await expect(send(`GET ${QUICK}`)).rejects.toThrow();
});
