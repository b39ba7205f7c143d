/*
 * Runs the built server as a child process and talks to it over its standard streams, as an agent
 * would. Requests pass through a relay, opened for one task, to a sandbox workspace whose records
 * the tests read and change directly. The setup is shared by the tests, so changes to the task and
 * its chat last from one test to the next, while each call of startServer gives a fresh process
 * with its own output and request ids.
 */
import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest';
import { taskId } from '#sandbox/demoIds.ts';
import { change } from '#sandbox/rows.ts';
import { signIn } from '#sandbox/signIn.ts';
import { type Sandbox, startSandbox } from '#sandbox/startSandbox.ts';
import { buildPrograms } from '../../tools/buildPrograms.mjs';
import { openTaskRelay, type TaskRelay } from '../host/agent/taskRelay.ts';
import { askWorkspace } from './askWorkspace.ts';

const folder = mkdtempSync(join(tmpdir(), 'agent-tools-'));
let workspace: Sandbox;
let relay: TaskRelay;
beforeAll(async () => {
  await buildPrograms(folder, { server: 'desktop/agent-tools/server.ts' });
  workspace = await startSandbox();
  const ask = await signIn(workspace);
  const { access_token } = await ask('POST login', { email: 'user4@demo.test', password: 'demo-Pass1' });
  // The relay holds the real access token, and the spawned server is given the relay's own pass
  // and address. It is opened for task 7 alone, which the refusal of task 8 further down depends
  // on.
  relay = await openTaskRelay(askWorkspace(`${workspace.url}/api`, String(access_token)), taskId(7), undefined);
});
afterAll(async () => {
  relay.close();
  rmSync(folder, { recursive: true });
  await workspace.close();
});

/** Starts the server as an agent does. */
function startServer(apiToken = relay.pass, apiUrl = relay.url) {
  // The child gets these two variables as its environment, not a copy of the parent's.
  const server: ChildProcess = spawn(process.execPath, [join(folder, 'server.cjs')], {
    env: { TALLOWMERE_API_TOKEN: apiToken, TALLOWMERE_API_URL: apiUrl },
  });
  onTestFinished(() => void server.kill());
  let written = '';
  // Both streams land in one text, so the checks for a leaked token cover the error output too,
  // and a stray line there would upset the count of answers.
  for (const stream of [server.stdout!, server.stderr!]) {
    stream.setEncoding('utf8').on('data', (text: string) => (written += text));
  }
  // Drops what follows the last line break, which is either empty or a line still being written:
  // 'a\nb' gives just 'a'.
  const output = () => written.split('\n').slice(0, -1);
  const send = (text: string) => void server.stdin!.write(`${text}\n`);

  let id = 0;
  async function ask(method: string, params: object = {}) {
    const request = { jsonrpc: '2.0', id: ++id, method, params };
    send(JSON.stringify(request));
    // The comma after the id keeps request 1 from taking the answer to request 10. The match also
    // relies on answers being written with jsonrpc and id first, in that order.
    const prefix = `{"jsonrpc":"2.0","id":${id},`;
    const answer = await vi.waitUntil(() => output().find((line) => line.startsWith(prefix)), { timeout: 30_000 });
    return JSON.parse(answer);
  }
  async function use(name: string, given: object) {
    // A tool's failure comes back as an object and its success as a string, so that a test can
    // tell them apart in one comparison.
    const { content, isError } = (await ask('tools/call', { name, arguments: given })).result;
    return isError ? { error: content[0].text } : content[0].text;
  }
  return { server, output, send, ask, use };
}

test('speaks the protocol, and ends with the agent', async () => {
  const { server, output, send, ask } = startServer();
  const version = async (protocolVersion: string) =>
    (await ask('initialize', { protocolVersion })).result.protocolVersion;
  expect([await version('2025-06-18'), await version('1999-01-01')]).toEqual(['2025-06-18', '2025-11-25']);
  send('{"jsonrpc":"2.0","method":"notifications/initialized"}');
  expect((await ask('ping')).result).toEqual({});
  const { tools } = (await ask('tools/list')).result;
  expect(tools.map(({ name }: { name: string }) => name)).toEqual([
    'get_task',
    'get_messages',
    'post_message',
    'update_task_status',
    'get_project_tasks',
    'list_project_files',
  ]);
  expect(tools[1].inputSchema).toEqual({
    type: 'object',
    properties: {
      task_id: { type: 'string', description: 'Id of the task' },
      before: { type: 'integer', description: 'Read those before this timestamp of a message' },
    },
    required: ['task_id'],
  });
  expect((await ask('server/discover')).error.code).toBe(-32601);
  // The name constructor is inherited by plain objects, so this fails if tools are looked up
  // without asking for an own key.
  expect((await ask('tools/call', { name: 'constructor' })).error.code).toBe(-32602);
  send('{');
  // A line that cannot be parsed is answered with a null id, which ask could not match, so the
  // newest line is watched instead.
  await vi.waitUntil(() => output().at(-1)!.includes('-32700'), { timeout: 30_000 });
  // Seven answers: two for initialize, then ping, tools/list, the unknown method, the unknown tool
  // and the parse error. The notification must add none.
  expect(output()).toHaveLength(7);

  // Closing its input is all that tells the server to stop; it must then exit by itself with code
  // 0 and no signal.
  server.stdin!.end();
  expect(await once(server, 'exit')).toEqual([0, null]);
});

test('an agent reads its task, talks to the team and hands the task in', async () => {
  const { use, output } = startServer();
  const task_id = taskId(7);
  const { tasks: rows } = workspace.records;
  const row = rows.find(({ id }) => id === task_id)!;
  const detail = '<p>Menu <a href="https://demo.test">as drawn</a><!-- and nothing else --></p>';
  // The title ends in an invisible character and the detail holds an HTML comment. The agent must
  // see neither, while the visible <div> in the title stays.
  change(rows, row, { title: 'Close <div>\u{E0061}', detail });
  const task = JSON.parse(await use('get_task', { task_id }));
  expect(task).toMatchObject({
    id: task_id,
    title: 'Close <div>',
    detail: '<p>Menu <a href="https://demo.test">as drawn</a></p>',
    people: expect.arrayContaining(['Theo Okafor']),
  });

  // The message carries the relay's pass, which must reach the chat as ***. Its raw <b> must
  // arrive escaped, and the line separator U+2028 unchanged.
  expect(await use('post_message', { task_id, message: `**Done**\u2028<b>x</b> ${relay.pass}` })).toBe(
    'The message is in the chat.',
  );
  expect(workspace.records.messages.at(-1)).toMatchObject({
    chat_id: task_id,
    room_type: 999999,
    is_bot: true,
    metadata: '{"source":"claude-code"}',
    message: '<p><strong>Done</strong>\u2028&lt;b&gt;x&lt;/b&gt; ***</p>',
  });
  const theo = await signIn(workspace, 4);
  // Unclosed tags in a person's message must reach the agent as written, since they may be part of
  // what is asked.
  const asked = 'Put a <title> into the <head>, then <b>stop';
  await theo('POST new_task_messages', { id: 'asked', task_id, room_type: 999999, message: asked });
  const { messages, has_older } = JSON.parse(await use('get_messages', { task_id }));
  // The agent writes under the name of the user whose login the relay uses, so is_bot is what sets
  // its message apart.
  expect(messages.slice(-2)).toMatchObject([{ sender_name: 'Theo Okafor', is_bot: true }, { message: asked }]);
  expect(has_older).toBe(true);
  // The first message of a page serves as the cursor for the page before it, and that page must
  // end strictly earlier.
  const older = JSON.parse(await use('get_messages', { task_id, before: messages[0].timestamp }));
  expect(older.messages.at(-1).timestamp).toBeLessThan(messages[0].timestamp);

  const { project_id } = task;
  // The spelling with an underscore is accepted too and comes back with a hyphen; setting the same
  // status again is no error.
  expect(JSON.parse(await use('update_task_status', { task_id, status: 'turned_in' })).status).toBe('turned-in');
  expect(JSON.parse(await use('update_task_status', { task_id, status: 'turned-in' })).status).toBe('turned-in');
  const { tasks } = JSON.parse(await use('get_project_tasks', { project_id }));
  expect(tasks).toContainEqual(expect.objectContaining({ id: task_id, status: 'turned-in' }));
  expect(JSON.parse(await use('list_project_files', { project_id }))).toContainEqual(
    expect.objectContaining({ name: expect.any(String), type: expect.any(String) }),
  );
  expect(output().join()).not.toContain(relay.pass);
});

test('an agent is told what went wrong, and never the token', async () => {
  const { use } = startServer();
  expect(await use('get_task', {})).toEqual({ error: 'task_id is missing' });
  // An id that names nothing becomes a null path, which is refused before any request is sent.
  expect(await use('get_task', { task_id: '..' })).toEqual({ error: 'There is no such id' });
  expect(await use('get_task', { task_id: taskId(8) })).toEqual({
    error: 'An agent reaches its own task and project alone.',
  });
  expect(await use('update_task_status', { task_id: taskId(7), status: 'x' })).toEqual({
    error: 'There is no such status.',
  });

  // A line break is not allowed in a header, so fetch throws a TypeError before anything is sent.
  // That error has no cause with a code, so the answer shows its name in place of its message,
  // which could quote the token.
  const unsent = startServer('secret\nsecret');
  expect(await unsent.use('get_task', { task_id: taskId(7) })).toEqual({
    error: 'Tallowmere does not answer (TypeError)',
  });
  expect(unsent.output().join()).not.toContain('secret');
});
