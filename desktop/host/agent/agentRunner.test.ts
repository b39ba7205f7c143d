/*
 * Runs the agent runner against a sandbox server, a real git repository and a shell script in
 * place of the agent's program. Everything is built anew for each test: a test writes its script
 * with `claude`, starts a session and watches it from outside. It reads the files that the script
 * leaves in its home folder, the statuses sent to the page, and the requests and leases at the
 * server. The agents are real processes, so results that take time are polled with `until`.
 */
import { chmodSync, existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import type { AgentStart, AgentStatus } from '#core/desktop/agent.ts';
import { AI_ROOM } from '#core/records/chat.ts';
import { projectId, taskId } from '#sandbox/demoIds.ts';
import { change } from '#sandbox/rows.ts';
import { askWith, signIn } from '#sandbox/signIn.ts';
import { type Sandbox, startSandbox } from '#sandbox/startSandbox.ts';
import { createTestHost, createTestPlatform } from '#testing/testPlatform.ts';
import { testRepository, type TestRepository } from '#testing/testRepository.ts';
import { escapeMarkup } from '../escapeMarkup.ts';
import { workTreeAnswers } from '../git/changes/workTree.ts';
import { checkoutAnswers } from '../git/checkout/checkout.ts';
import { repositoryListAnswers } from '../git/listRepositories.ts';
import { removeEmptyBranch } from '../git/pullRequests/pullRequestBranch.ts';
import { createAgentRunner } from './agentRunner.ts';
import { findClaudeCli } from './findClaudeCli.ts';

const TASK = taskId(2);
const QUICK = `tasks/${TASK}/quick`;
/**
 * The sandbox counts requests under these names, with `<id>` in place of the task's own id, so a
 * count covers all tasks together.
 */
const [CLAIM, HEARTBEAT, RELEASE] = ['claim', 'heartbeat', 'release'].map(
  (step) => `POST tasks/<id>/lease/${step}`,
) as [string, string, string];

// Busy machines take their time.
const until = <Result>(check: () => Result) => vi.waitFor(check, 20_000);

let server: Sandbox;
let shop: TestRepository;
let start: AgentStart;
let runner: ReturnType<typeof createAgentRunner>;
let page: ReturnType<typeof createTestPlatform>;
let log: string[];

beforeEach(async () => {
  log = [];
  // Keeps the output quiet and collects it, so that a test can make sure the token isn't in it.
  for (const name of ['log', 'error'] as const) {
    vi.spyOn(console, name).mockImplementation((...said) => void log.push(said.map(String).join(' ')));
  }
  shop = testRepository();
  shop.settings.set('git.projectConfigs', { [projectId(1)]: { repos: [{ name: 'shop', path: 'shop' }] } });
  server = await startSandbox();
  onTestFinished(server.close);
  const { access_token } = await askWith(server)('POST login', { email: 'user1@demo.test', password: 'demo-Pass1' });
  const { title } = server.records.tasks.find((task) => task.id === TASK)!;
  start = {
    task: { taskId: TASK, title, projectId: projectId(1), projectName: 'Norden' },
    apiToken: String(access_token),
    apiUrl: `${server.url}/api`,
  };
  page = createTestPlatform();
  runner = createAgentRunner({ ...createTestHost(page, 'linux'), settings: shop.settings, apiBase: server.url });
  // Vitest runs these in reverse order: the agents are stopped first, while the server can still
  // take back their leases.
  onTestFinished(runner.stopAll);
});

/** An agent that does as the script says. `$HOME` is the test's own folder. */
function claude(script: string, shell = '/bin/sh'): void {
  // The runner looks here for the program. Writing another script changes what the next start
  // runs. A `shell` that doesn't exist gives a program that can't be run.
  const path = join(shop.home, '.claude/local/claude');
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, `#!${shell}\n${script}\n`);
  chmodSync(path, 0o755);
}

/** What the script wrote to a file in its home folder, once it is there: the file is made before its text. */
const told = (name: string) =>
  until(() => {
    // Throws as long as there is no such file, which makes `until` try again.
    const text = readFileSync(join(shop.home, name), 'utf8').trim();
    expect(text).not.toBe('');
    return text;
  });
/**
 * Takes whatever was sent to the first window for a status, so it fits only tests where the page
 * gets nothing else.
 */
const statuses = () =>
  page.windows[0]!.webContents.sent.map(
    ([, sent]) => `${(sent as AgentStatus).status}: ${(sent as AgentStatus).message}`,
  );
const chat = () => server.records.messages.filter(({ chat_id }) => chat_id === TASK).map(({ message }) => message);
const received = (request: string) => server.steering.received(request).length;
const leases = () => server.records.taskLeases.map((lease) => lease.task_id);

/** Asks as the agent's tools would, by what stands in the agent's variables. */
function askAsAgent(variables: string, path: string, base = 'TALLOWMERE_API_URL'): Promise<Response> {
  // Finds lines such as `NAME=value`. `base` names a variable by default; an address given instead
  // matches no line and is used as it stands.
  const valueOf = (name: string) => new RegExp(`^${name}=(.+)`, 'm').exec(variables)?.[1];
  const authorization = `Bearer ${valueOf('TALLOWMERE_API_TOKEN')}`;
  return fetch(`${valueOf(base) ?? base}/${path}`, { headers: { authorization } });
}

function runs(pid: string): boolean {
  try {
    // Signal 0 does nothing to the process. It only fails when there is none with this id.
    return process.kill(Number(pid), 0);
  } catch {
    return false;
  }
}

test.each([
  { mode: 'plan', turns: '20', doing: 'planning this task...' },
  { mode: 'execute', turns: '50', doing: 'working on this task...' },
] as const)('an agent works on its task and ends: $mode', async ({ mode, turns, doing }) => {
  // Only intervals are faked, so that the test can bring on the heartbeat, while other timers run
  // as usual.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  onTestFinished(() => void vi.useRealTimers());
  // The script waits at the pipe until the test writes an exit code there, so the test decides
  // when the agent ends. `arguments` gets its name last: once it can be read, it is complete and
  // the pipe exists.
  claude(`
    mkfifo "$HOME/end"
    shift 2; echo "$@" > "$HOME/arguments.new"
    echo "I have $TALLOWMERE_API_TOKEN"; echo trouble >&2
    mv "$HOME/arguments.new" "$HOME/arguments"
    read code < "$HOME/end"; exit $code`);
  expect(await runner.answers['claude-start-session']({ ...start, mode })).toEqual({
    success: true,
    message: 'Claude Code session started',
    taskId: TASK,
  });

  const [options, rights] = (await told('arguments')).split(' --allowedTools ');
  expect(options).toBe(`--output-format stream-json --verbose --max-turns ${turns}`);
  expect(rights).toMatch(/^Read,Edit,Write,Bash,[^ ]+,mcp__tallowmere__list_project_files$/); // the last option, and one list
  expect(existsSync(join(shop.folder, '.claude'))).toBe(false);
  await until(() => {
    const status = runner.answers['claude-get-status'](TASK);
    // Errors are marked in the output, and the token that the script prints has to be masked.
    expect(status).toMatchObject({ running: true, lastOutput: expect.stringContaining('[stderr] trouble') });
    expect(status).toMatchObject({ lastOutput: expect.stringContaining('I have ***') });
  });
  expect(runner.answers['claude-get-running-sessions']()).toMatchObject({ sessions: [{ taskId: TASK }] });
  // The single quotes matter: the file holds the literal text `${TALLOWMERE_API_TOKEN}`, a
  // reference to the variable instead of the token itself.
  expect(JSON.parse(shop.read('.mcp.json'))).toMatchObject({
    mcpServers: { tallowmere: { env: { TALLOWMERE_API_TOKEN: '${TALLOWMERE_API_TOKEN}', ELECTRON_RUN_AS_NODE: '1' } } },
  });
  expect(log.join('\n')).not.toContain(start.apiToken);
  await until(() =>
    expect(server.records.messages.findLast((message) => message.chat_id === TASK)).toMatchObject({
      room_type: AI_ROOM,
      is_bot: true,
      message: expect.stringContaining(doing),
    }),
  );
  expect(leases()).toEqual([TASK]);
  // Thirty seconds bring one heartbeat, which keeps the lease alive.
  vi.advanceTimersByTime(30_000);
  await until(() => expect(received(HEARTBEAT)).toBe(1));

  // Lets the script read 0 and exit with it, which counts as success.
  writeFileSync(join(shop.home, 'end'), '0\n');
  await until(() => expect(leases()).toEqual([]));
  expect(runner.answers['claude-get-status'](TASK)).toEqual({ success: true, running: false });
  expect(statuses()).toEqual([
    'running: Claude Code session started',
    'completed: Claude Code session completed successfully',
  ]);
});

// The reason is the exit code followed by what the agent wrote to stderr, with the token masked,
// or the name of the signal that killed it.
test.each([
  {
    how: 'by its own failure',
    script: `echo "No <b>key</b> $TALLOWMERE_API_TOKEN" >&2; exit 3`,
    why: '3: No <b>key</b> ***',
  },
  { how: 'killed in the middle', script: 'kill -KILL $$', why: 'SIGKILL' },
])('an agent that ends $how says why, gives its task free and takes along what it started', async ({ script, why }) => {
  server.steering.delay('POST new_task_messages', 300); // it ends before its beginning is told
  // The background process would outlive its shell for ten minutes, so it shows whether the runner
  // ends what the agent has started.
  claude(`sleep 600 & echo $! > "$HOME/child"; ${script}`);
  await runner.answers['claude-start-session'](start);
  await until(() => expect(received(RELEASE)).toBe(1));
  const reason = `Claude Code session exited with code ${why}`;
  // The first status is that of the start.
  expect(statuses().slice(1)).toEqual([`error: ${reason}`]);
  expect(page.windows[0]!.webContents.sent.at(-1)).toMatchObject(['claude-status', { failedTask: start.task.title }]);
  expect(runs(await told('child'))).toBe(false);
  await until(() => expect(received('POST new_task_messages')).toBe(2));
  // Although the first message was held up, it has to come before the second. The chat gets the
  // reason escaped, as its messages are HTML, while the status above has it unchanged.
  await until(() =>
    expect(chat().slice(-2)).toEqual([
      expect.stringContaining('Claude is working on this task...'),
      `<p><strong>🤖 Claude has stopped working on this task.</strong></p><p>${escapeMarkup(reason)}</p>`,
    ]),
  );
});

test('a task that is stopped and started at once gets its new agent when the old one is gone', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }); // waiting moves the time on
  onTestFinished(() => void vi.useRealTimers());
  // Ignores the polite signal, so that only a forced kill ends it.
  claude(`trap '' TERM; echo $$ > "$HOME/first"; while :; do sleep 0.1; done`);
  await runner.answers['claude-start-session'](start);
  const first = await told('first');
  claude('echo $$ > "$HOME/second"; exec sleep 600');

  expect(runner.answers['claude-stop-session'](TASK)).toEqual({
    success: true,
    message: 'Claude Code session stopped',
  });
  // The session counts as stopped at once, though its process still runs.
  expect(runner.answers['claude-stop-session'](TASK)).toMatchObject({ success: false });
  // Not awaited, because it can't finish before the old agent is gone, and that takes the timer
  // moved on below.
  const again = runner.answers['claude-start-session'](start);
  await until(() => expect(received(RELEASE)).toBe(1));
  // The lease is given back without waiting for the process, but the new start must not claim it
  // yet: two agents would work in one folder.
  expect(runs(first)).toBe(true);
  expect(received(CLAIM)).toBe(1);

  // By now the agent that ignores the signal is killed by force, and the waiting start goes on.
  await vi.advanceTimersByTimeAsync(5000);
  await until(() => expect(received(CLAIM)).toBe(2));
  expect(await again).toMatchObject({ success: true });
  expect(runs(first)).toBe(false);
  expect(runs(await told('second'))).toBe(true);
  expect(leases()).toEqual([TASK]);
  // Still one: the late end of the first agent must not release the lease that the second now
  // holds.
  expect(received(RELEASE)).toBe(1);
  expect(statuses()).toEqual([
    'running: Claude Code session started',
    'stopped: Claude Code session stopped by user',
    'running: Claude Code session started',
  ]);
});

test('two starts for one task leave one agent', async () => {
  claude('exec sleep 600');
  // Both are called before either has got anywhere. The second is refused before it claims the
  // lease, hence one claim.
  const both = await Promise.allSettled([start, start].map(runner.answers['claude-start-session']));
  expect(both).toMatchObject([
    { status: 'fulfilled' },
    { reason: new Error('Claude session already running for this task') },
  ]);
  expect(received(CLAIM)).toBe(1);
});

test('quitting ends every agent, also one that will not or that is about to start', async () => {
  claude(`trap '' TERM; echo $$ > "$HOME/agent"; while :; do sleep 0.1; done`);
  await runner.answers['claude-start-session'](start);
  const agent = await told('agent');
  server.steering.delay(CLAIM, 2000); // the program closes before its answer
  // Another task, but with the same title, which is why the title is listed twice below.
  const late = runner.answers['claude-start-session']({ ...start, task: { ...start.task, taskId: taskId(3) } });
  // It is rejected while `stopAll` is still awaited. Without a handler by then, Node would report
  // an unhandled rejection.
  late.catch(() => undefined);
  await until(() => expect(received(CLAIM)).toBe(2));

  expect(runner.tasksAtWork()).toEqual([start.task.title, start.task.title]);
  const stopped = runner.stopAll();
  // Empty at once, before any process has ended.
  expect(runner.tasksAtWork()).toEqual([]);
  await stopped;
  // Its claim is answered only after the closing has begun. It must start no agent then, and has
  // to give the lease back, as the empty list below shows.
  await expect(late).rejects.toThrow('The program is closing');
  expect(runs(agent)).toBe(false);
  expect(leases()).toEqual([]);
  expect(chat().at(-1)).toContain('Tallowmere was closed on the computer where it worked.');
});

test("an agent works on its task's branch alone, which stays checked out until it has ended", async () => {
  claude('exec sleep 600');
  const onBranch = { ...start, task: { ...start.task, branchName: 'task-2' } };
  // Refused before the lease is claimed, so there is nothing to give back.
  await expect(runner.answers['claude-start-session'](onBranch)).rejects.toThrow(
    'Claude was not started: shop is on "main", not on "task-2".',
  );
  expect(received(CLAIM)).toBe(0);
  shop.git('switch', '--quiet', '--create', 'task-2');
  await runner.answers['claude-start-session'](onBranch);

  const checkout = async () =>
    (await checkoutAnswers(shop.settings)['git-checkout-branch']('task-3', projectId(1))).results;
  const error = `Claude is working on "${start.task.title}" here, on the branch "task-2". Stop it first.`;
  // An open change would be a reason of its own to refuse the checkout. The agent has to be named
  // first, as stashing would take away its work.
  shop.write('half-done.ts', 'by the agent');
  expect(await checkout()).toMatchObject([{ success: false, error }]); // not that something has changed, to be stashed
  shop.git('clean', '--quiet', '--force');
  const place = { repo: 'shop', folder: shop.folder, remote: 'origin', address: shop.remote };
  // The branch has no commits of its own and would be removed if no agent worked on it.
  await removeEmptyBranch(place, 'task-2', 'main'); // as when the person's own timer stops meanwhile
  expect(shop.git('branch', '--show-current')).toBe('task-2');
  expect(await repositoryListAnswers(shop.settings)['git-get-current-branches'](projectId(1))).toMatchObject({
    agentTask: start.task.title,
  });
  shop.write('half.ts', 'half a thought'); // the person's timer may end meanwhile, and ask about it
  const refused = { success: false, message: expect.stringContaining('the changes may be its own') };
  const changes = workTreeAnswers(shop.settings);
  expect(await changes['git-discard-files']('shop', ['half.ts'], projectId(1))).toMatchObject(refused);
  expect(await changes['git-stash-changes'](projectId(1))).toMatchObject({ repos: [refused] });
  expect(await changes['git-commit-changes']('Half', projectId(1))).toMatchObject({ results: [refused] });
  // The file is untouched: neither discarded, stashed nor committed.
  expect(shop.git('status', '--short')).toBe('?? half.ts');
  // Otherwise the change would still stand in the way of the checkout once the agent has ended.
  rmSync(join(shop.folder, 'half.ts'));

  runner.answers['claude-stop-session'](TASK);
  // Stopping returns before the process is gone, and the branch is free only after that, so this
  // has to be polled.
  await until(async () => expect(await checkout()).toMatchObject([{ success: true }]));
});

test('what an agent has committed is told in the chat, once, and to the page as soon as it hears of the end', async () => {
  claude('git commit --quiet --allow-empty --message "Add the map"');
  shop.git('switch', '--quiet', '--create', 'task-2');
  await runner.answers['claude-start-session']({ ...start, task: { ...start.task, branchName: 'task-2' } });
  await until(() => expect(statuses()).toHaveLength(2));
  // Asked without `until`: when the page hears of the end, the commits must already be noted.
  expect(await runner.answers['claude-get-commits']()).toMatchObject({
    commits: [{ taskId: TASK, branch: 'task-2', message: 'Add the map', isDue: true }],
  });
  await runner.stopAll(); // which waits for the chat
  expect(chat().filter((message) => message.includes('finished'))).toEqual([
    '<p><strong>🤖 Claude has finished working on this task.</strong></p>' +
      `<p>${escapeMarkup('Its commits are on the branch "task-2" of shop. They aren\'t published yet.')}</p>`,
  ]);
  // Nothing is pushed before a person has agreed.
  expect(shop.git('ls-remote', 'origin', 'task-2')).toBe('');
});

test("an agent finds nothing around it that opens the person's account", async () => {
  // Collects what an agent could look into: its own variables, the files written for it, and the
  // variables and command lines of the processes it may read. Zero bytes become line breaks, so
  // that each variable stands on its own line for `askAsAgent`.
  claude(`
    { env; cat .mcp.json .claude/settings.json; cat /proc/[0-9]*/environ /proc/[0-9]*/cmdline; } 2>&1 | tr '\\0' '\\n' > "$HOME/new"
    mv "$HOME/new" "$HOME/found"; exec sleep 600`);
  await runner.answers['claude-start-session'](start);
  const found = await told('found');
  expect(found).not.toContain(start.apiToken);
  // What the agent holds opens its task at the address in its variables, but no other data there,
  // and the server itself doesn't accept it.
  expect(await askAsAgent(found, QUICK)).toMatchObject({ status: 200 });
  expect(await askAsAgent(found, 'load-users')).toMatchObject({ status: 403 });
  expect(await askAsAgent(found, QUICK, start.apiUrl)).toMatchObject({ status: 401 });

  runner.answers['claude-stop-session'](TASK);
  // The address that the agent was given stops answering together with its session.
  await expect(askAsAgent(found, QUICK)).rejects.toThrow('fetch failed');
});

test('an agent works on with a renewed token, and ends when the person leaves', async () => {
  claude('env > "$HOME/new"; mv "$HOME/new" "$HOME/variables"; exec sleep 600');
  const login = { email: 'user1@demo.test', password: 'demo-Pass1' };
  page.send('update-session', { userId: 1, token: start.apiToken });
  await runner.answers['claude-start-session'](start);
  const variables = await told('variables');

  server.steering.expireAccessTokens();
  // Not awaited yet: the request is held until the page brings a new token, which the test sends
  // only after it was asked to.
  const answer = askAsAgent(variables, QUICK);
  await until(() => expect(page.windows[0]!.webContents.sent).toContainEqual(['renew-session', start.apiToken]));
  page.send('update-session', { userId: 1, token: (await askWith(server)('POST login', login)).access_token });
  expect(await answer).toMatchObject({ status: 200 });
  expect(runner.answers['claude-get-status'](TASK)).toMatchObject({ running: true });

  // Another user has signed in, so the agent of the first one ends and its lease is given back.
  page.send('update-session', { userId: 4, token: 'another' });
  expect(runner.answers['claude-get-status'](TASK)).toMatchObject({ running: false });
  await until(() => expect(leases()).toEqual([]));
  page.send('update-session', null);
  await expect(runner.answers['claude-start-session'](start)).rejects.toThrow('Nobody is signed in');
});

test('a task without an id is found by its exact title', async () => {
  claude('exec sleep 600');
  const { tasks } = server.records;
  const [found, other] = tasks.filter((task) => task.project_id === projectId(1));
  // One title is the beginning of the other, and the search below for "mor" is the beginning of
  // both. Only the exact one may be taken.
  change(tasks, found!, { title: 'Menu 🍽️ & more' });
  change(tasks, other!, { title: 'Menu 🍽️ & more dishes' });
  const ask = (title: string) =>
    runner.answers['claude-start-session']({ ...start, task: { title, projectId: projectId(1) } });
  await expect(ask('Menu 🍽️ & mor')).rejects.toThrow('No task with the title "Menu 🍽️ & mor" was found.');
  expect(received(CLAIM)).toBe(0);
  expect(await ask('Menu 🍽️ & more')).toMatchObject({ taskId: found!.id });
});

test.each<{ why: string; text: string; given: () => unknown }>([
  {
    why: 'somebody else has the task worked on',
    text: 'Task is already being worked by Theo Okafor. Not starting a second AI session.',
    // User 4 claims the lease first, from another machine.
    given: async () => (await signIn(server, 4))(`POST tasks/${TASK}/lease/claim`, { machine_id: 'laptop' }),
  },
  {
    why: 'the server fails',
    text: 'lease claim failed (HTTP 500)',
    given: () => server.steering.fail(CLAIM, 500),
  },
  {
    why: 'the server does not answer',
    text: 'lease claim error: Tallowmere does not answer (TimeoutError)',
    given: () => {
      // Kept before the spy replaces it, or the mock would call itself. Every timeout lasts 100 ms
      // now, well below the server's delay of 1000.
      const inTime = AbortSignal.timeout;
      vi.spyOn(AbortSignal, 'timeout').mockImplementation(() => inTime(100));
      server.steering.delay(CLAIM, 1000);
    },
  },
  {
    why: 'the page names another server',
    text: '/api alone, not with https://example.test/api',
    given: () => (start = { ...start, apiUrl: 'https://example.test/api' }),
  },
  {
    why: 'the folder is missing',
    text: 'Working directory not found: /nowhere',
    given: () =>
      shop.settings.set('git.projectConfigs', { [projectId(1)]: { repos: [{ name: 'a', path: '/nowhere' }] } }),
  },
])('no agent is started when $why', async ({ text, given }) => {
  claude('touch "$HOME/started"');
  await given();
  await expect(runner.answers['claude-start-session'](start)).rejects.toThrow(text);
  expect(existsSync(join(shop.folder, '.mcp.json'))).toBe(false);
  // A lease that was never obtained must not be released: it may be somebody else's.
  expect(received(RELEASE)).toBe(0);
});

test.each([
  {
    why: 'its program cannot run',
    text: /^Failed to start Claude Code: spawn .* ENOENT$/,
    // The script exists, but its interpreter doesn't, which the system also reports as ENOENT.
    given: () => claude('', '/no/such/shell'),
  },
  {
    why: 'its settings cannot be written',
    text: /^EISDIR/,
    // Makes `.mcp.json` a folder, so that writing a file of that name fails.
    given: () => shop.write('.mcp.json/theirs', ''),
  },
])('a start that fails late gives the task free: $why', async ({ text, given }) => {
  given();
  await expect(runner.answers['claude-start-session'](start)).rejects.toThrow(text);
  // The claim went through before the failure, so the lease has to be given back.
  expect(received(CLAIM)).toBe(1);
  expect(leases()).toEqual([]);
});

// No script is written here. On a machine where the real program is installed, the runner might
// find that one, so the test is skipped there.
test.skipIf(await findClaudeCli())('who lacks the program is told how to install it', async () => {
  await expect(runner.answers['claude-start-session'](start)).rejects.toThrow('Claude CLI not found. Install with: ');
  expect(leases()).toEqual([]);
});
