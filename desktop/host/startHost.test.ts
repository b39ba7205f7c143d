/*
 * Drives `startHost` on a test platform in place of Electron: the tests emit app and window
 * events, speak as the page with `send` and `ask`, and read what windows, trays and the page
 * received. Much of it is about timing: a message for the page is held until that page has said
 * `page-listens` for its channel, and a newly loaded page has to say so again. Settings go to a
 * temporary folder made anew for each test.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { choose, createTestPlatform } from '#testing/testPlatform.ts';
import { TestEvent, TestPage } from '#testing/testWindow.ts';
import { startHost } from './startHost.ts';

let userData: string;
beforeEach(() => void (userData = mkdtempSync(join(tmpdir(), 'host-'))));
afterEach(() => rmSync(userData, { recursive: true }));

type Setup = NonNullable<Parameters<typeof createTestPlatform>[0]>;

/** Starts the program as a system would, and waits for its window. */
async function run(
  system: NodeJS.Platform,
  { argv = [], env = {}, ...setup }: Setup & { argv?: string[]; env?: NodeJS.ProcessEnv } = {},
) {
  // What is left in `setup` shapes the platform; `argv` and `env` go to `startHost`, with the
  // program's own path put first as a system does.
  const test = createTestPlatform({ userData, ...setup });
  startHost(test.platform, { platform: system, argv: ['/electron', ...argv], execPath: '/electron', env });
  // There is no window before the app is ready, so `windows[0]` would be undefined without this
  // wait.
  await test.platform.app.whenReady();
  return test;
}

test('opens one window on the first page, with the bridge and nothing else of the machine', async () => {
  const { windows } = await run('linux');
  expect(windows).toHaveLength(1);
  expect(windows[0]!.options).toMatchObject({
    width: 1440,
    height: 960,
    webPreferences: { preload: '/program/app/bridge.cjs', contextIsolation: true, nodeIntegration: false },
  });
  expect(windows[0]!.loadURL).toHaveBeenCalledWith('app://./home');
  const page = { isMainFrame: true, requestingUrl: 'app://./home' };
  // Even the program's own page, in its main frame, is refused the camera and microphone.
  expect(windows[0]!.webContents.checkPermission(undefined, 'media', '', page)).toBe(false);
});

test('what Electron starts by name is never looked for in the current folder', async () => {
  // The "." and the empty entry after the last colon both mean the current folder. `startHost`
  // changes this very object, which is why the test reads `env.PATH` afterwards.
  const env = { PATH: '.:/usr/bin:' };
  await run('linux', { env });
  expect(env.PATH.split(':')).toContain('/usr/bin');
  expect(env.PATH.split(':').filter((folder) => !folder.startsWith('/'))).toEqual([]);
});

test('a second start ends without a window', async () => {
  const { state, windows, platform } = await run('linux', { isFirst: false });
  expect(state.hasEnded).toBe(true);
  expect(windows).toEqual([]);
  expect(platform.app.setAsDefaultProtocolClient).not.toHaveBeenCalled();
});

// Unpackaged, the executable alone would not know what to run, so the claim carries the script's
// whole path, which holds from any folder. Without a script there is nothing to claim with.
test.each([
  { start: { isPackaged: true }, claimed: [['tallowmere']] },
  { start: { isPackaged: false, argv: ['dist'] }, claimed: [['tallowmere', '/electron', [resolve('dist')]]] },
  { start: { isPackaged: false }, claimed: [] },
])('started with $start, it claims links with $claimed', async ({ start, claimed }) => {
  const { platform } = await run('linux', start);
  expect(platform.app.setAsDefaultProtocolClient.mock.calls).toEqual(claimed);
});

test('a link that starts the program waits until the page asks, once', async () => {
  const { ask, windows } = await run('linux', { argv: ['--flag', 'tallowmere://task/7'] });
  // Asking takes the link away, so the second answer is null; nor is it sent as a message besides,
  // which would open the task twice.
  expect(await ask('get-pending-deep-link')).toBe('7');
  expect(await ask('get-pending-deep-link')).toBe(null);
  expect(windows[0]!.webContents.sent).toEqual([]);
});

test('a later start brings the window forward, and its link to the page as soon as that one listens', async () => {
  const { send, platform, windows } = await run('win32');
  const [window] = windows;
  const startAgain = (...argv: string[]) => platform.app.emit('second-instance', {}, ['/electron', ...argv]);
  window!.state = 'minimized';
  startAgain('tallowmere://task/7');
  expect(window!.state).toBe('normal');
  expect(window!.focus).toHaveBeenCalledOnce();
  const { sent } = window!.webContents;
  // The page has not said that it listens, so the link waits although the window is already in
  // front.
  expect(sent).toEqual([]);
  send('page-listens', 'deep-link');
  expect(sent).toEqual([['deep-link', { taskId: '7' }]]);

  startAgain('tallowmere://task/8');
  startAgain();
  // Three later starts so far, each showing the window; the one without a link adds no message.
  expect(window!.show).toHaveBeenCalledTimes(3);
  expect(sent.slice(1)).toEqual([['deep-link', { taskId: '8' }]]);

  // The main frame sets out for another document, so from here on the page may be about to vanish
  // and links are held back.
  const leave = () => window!.webContents.emit('did-start-navigation', { isMainFrame: true, isSameDocument: false });
  leave();
  startAgain('tallowmere://task/9');
  expect(sent).toHaveLength(2);
  // Loading stopped without a `did-navigate`, so the old page is still there and still listens:
  // the held link goes out without a new `page-listens`.
  window!.webContents.emit('did-stop-loading'); // the link led out of the program
  expect(sent.slice(2)).toEqual([['deep-link', { taskId: '9' }]]);

  leave();
  startAgain('tallowmere://task/10');
  // This time the document was replaced. What the old page said no longer counts, so the end of
  // loading alone sends nothing.
  window!.webContents.emit('did-navigate'); // loaded again, it does not listen yet
  window!.webContents.emit('did-stop-loading');
  expect(sent).toHaveLength(3);
  send('page-listens', 'deep-link');
  expect(sent.slice(3)).toEqual([['deep-link', { taskId: '10' }]]);
});

test('on macOS the program outlives its window, and opens it again when it is activated or a link comes', async () => {
  const { ask, platform, state, windows } = await run('darwin');
  windows[0]!.close();
  expect(state.hasEnded).toBe(false);

  platform.app.emit('activate');
  expect(windows).toHaveLength(2);
  // With a window open, activating the program makes no second one.
  platform.app.emit('activate');
  expect(windows).toHaveLength(2);

  windows[1]!.close();
  const event = new TestEvent();
  platform.app.emit('open-url', event, 'tallowmere://task/7');
  expect(event.isPrevented).toBe(true);
  expect(windows).toHaveLength(3);
  // The new page has not asked yet, so the link is kept for it just as at a first start.
  expect(await ask('get-pending-deep-link')).toBe('7');
});

// Each row has the channel, the arguments that the page should receive, and the click that causes
// them. The menu label follows from the timer below: paused, with no time on it.
test.each<[string, readonly unknown[], (test: Awaited<ReturnType<typeof run>>) => void]>([
  ['notification-clicked', [{ link: '/invoices' }], ({ notifications }) => notifications[0]!.emit('click')],
  ['view-task', ['ferry'], ({ trays }) => choose(trays[0]!.menu, '⏸ Ferry - 0s', 'View Task')],
  ['toggle-timer', ['ferry', 'start'], ({ trays }) => choose(trays[0]!.menu, '⏸ Ferry - 0s', 'Start Timer')],
])('on macOS, with the window closed, "%s" opens it and waits for its page', async (channel, message, act) => {
  const test = await run('darwin');
  const { send, windows } = test;
  const timer = { taskId: 'ferry', taskTitle: 'Ferry', startTime: 0, duration: 0, isRunning: false };
  send('update-menu-bar', { activeTimers: [timer] });
  send('show-notification', { title: 'Ana', body: 'The invoice is ready', data: { link: '/invoices' } });
  // The first page listens, then goes with its window. The new page must not inherit this, or the
  // message would be sent before anybody hears it.
  send('page-listens', channel);
  windows[0]!.close();

  act(test);
  expect(windows).toHaveLength(2);
  const { sent } = windows[1]!.webContents;
  expect(sent).toEqual([]);
  send('page-listens', channel);
  expect(sent).toEqual([[channel, ...message]]);
});

test('a page that asks something brings its minimised window forward', async () => {
  const { send, windows } = await run('linux');
  windows[0]!.state = 'minimized';
  send('show-window', null);
  expect(windows[0]!.state).toBe('normal');
  expect(windows[0]!.focus).toHaveBeenCalledOnce();
});

test('a link that macOS brings before there is a window is kept for it', async () => {
  const { platform, ask, windows } = createTestPlatform({ userData });
  // Not through `run`, which waits until the app is ready: here the link has to come before that.
  startHost(platform, { platform: 'darwin', argv: [], execPath: '', env: {} });
  platform.app.emit('open-url', new TestEvent(), 'tallowmere://task/7');
  expect(windows).toEqual([]);
  await platform.app.whenReady();
  expect(windows).toHaveLength(1);
  expect(await ask('get-pending-deep-link')).toBe('7');
});

test.each(['linux', 'win32'] as const)('on %s the program ends with its window', async (system) => {
  const { state, windows } = await run(system);
  windows[0]!.close();
  // The end may follow the closing only after some turns, so it is waited for.
  await vi.waitFor(() => expect(state.hasEnded).toBe(true), 30_000);
});

test('macOS alone has an application menu', async () => {
  expect((await run('linux')).applicationMenu.items).toBeUndefined();
  expect((await run('darwin')).applicationMenu.items).toBeDefined();
});

test('hears its own page alone', async () => {
  const { ask, windows } = await run('linux', { isPackaged: false, env: { PAGE_ADDRESS: 'http://localhost:5173' } });
  expect(windows[0]!.loadURL).toHaveBeenCalledWith('http://localhost:5173/home');
  const own = windows[0]!.webContents;
  // By default the call comes from the window's own page in its top frame; the refusals below
  // change the address, the parent or the sender.
  const askFrom = (url: string, { sender = own, parent = null as unknown } = {}) =>
    ask('get-app-version', [], { sender, senderFrame: { url, parent } });
  await expect(askFrom('app://./projects')).resolves.toBe('1.2.3');
  await expect(askFrom('http://localhost:5173/projects')).resolves.toBe('1.2.3');
  // Another port is another origin, and "app:" within a path is not the scheme. A frame inside a
  // page, a foreign page and a missing frame are refused even though nothing is wrong with the
  // address.
  for (const refused of [
    askFrom('http://localhost:4000/projects'),
    askFrom('https://example.com/app:'),
    askFrom('about:blank'),
    askFrom('app://./home', { parent: {} }),
    askFrom('app://./home', { sender: new TestPage() }),
    ask('get-app-version', [], { sender: own, senderFrame: null }),
  ]) {
    await expect(refused).rejects.toThrow('Not allowed');
  }
});

test('an installed program shows no page but its own', async () => {
  // The same `PAGE_ADDRESS` as above, but without `isPackaged: false` it is not followed.
  const { windows } = await run('linux', { env: { PAGE_ADDRESS: 'http://localhost:5173' } });
  expect(windows[0]!.loadURL).toHaveBeenCalledWith('app://./home');
});

// Capitals in the scheme do no harm. The list in the last row would turn into a valid address if
// made into text, so the type has to be checked as well.
test.each([
  ['HTTPS://example.com/a', { success: true }],
  ['mailto:ann@example.com', { success: false, error: 'Invalid URL' }],
  ['file:///etc/passwd', { success: false, error: 'Invalid URL' }],
  [['https://example.com'], { success: false, error: 'Invalid URL' }],
])('asked to open %j in the browser, it answers %j', async (address, answer) => {
  const { ask, platform } = await run('linux');
  expect(await ask('open-external', [address])).toEqual(answer);
  expect(platform.shell.openExternal).toHaveBeenCalledTimes(answer.success ? 1 : 0);
});

test('tells why the browser could not be opened', async () => {
  const { ask, platform } = await run('linux');
  // The failure comes back as an answer of the same shape as a refusal, so the page's call does
  // not reject.
  platform.shell.openExternal.mockRejectedValue(new Error('No browser'));
  expect(await ask('open-external', ['https://example.com'])).toEqual({ success: false, error: 'No browser' });
});
