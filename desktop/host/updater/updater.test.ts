/*
 * Tests the updater against a fake `autoUpdater`, whose events are emitted by hand, and a fake
 * clock. `startUpdater` gives a started updater with its answers to the page and `told`, which
 * reads what the page has been sent. `holdDownload` keeps a download open, so that a test can
 * decide when and how it ends. Together they follow an update from the first check through stalled
 * and failed downloads to the installation, where the order of finishing, installing and closing
 * windows matters.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createTestHost, createTestPlatform } from '#testing/testPlatform.ts';
import { createUpdater } from './updater.ts';

let resources: string;

beforeEach(() => {
  vi.useFakeTimers();
  // Keeps the test output quiet, and lets a test look at what was logged.
  for (const level of ['log', 'warn', 'error'] as const) vi.spyOn(console, level).mockReturnValue();
  resources = mkdtempSync(join(tmpdir(), 'updater-'));
  // Lies beside `app.asar`, the folder `startUpdater` passes by default. The test that starts from
  // `/nowhere/app.asar` has no such file, and expects no check for updates.
  writeFileSync(join(resources, 'app-update.yml'), 'provider: generic');
});
afterEach(() => {
  vi.useRealTimers();
  rmSync(resources, { recursive: true });
});

/** A packaged program that has started, and what its page was told since. */
function startUpdater({ folder = join(resources, 'app.asar'), system = 'linux' as NodeJS.Platform } = {}) {
  const test = createTestPlatform();
  const { app, autoUpdater } = test.platform;
  const finish = vi.fn<() => Promise<void>>(async () => {});
  const updater = createUpdater({ ...createTestHost(test, system), folder }, finish);
  updater.start();
  // `splice(0)` empties the list as it reads, so each call returns only the statuses sent since
  // the last one. The channel's name is dropped.
  const told = () => test.windows[0]!.webContents.sent.splice(0).map(([, status]) => status);
  return { ...updater, finish, app, autoUpdater, windows: test.windows, Window: test.platform.BrowserWindow, told };
}

/** Holds the next download until its token is cancelled or the test ends it. */
function holdDownload({ autoUpdater }: ReturnType<typeof startUpdater>) {
  // Both functions do nothing until the download begins, when the real ones are put in. Call them
  // on `held`: a copy taken earlier would stay without effect.
  const held = { finish: () => {}, fail: (_error: Error) => {} };
  autoUpdater.downloadUpdate.mockImplementationOnce((token) => {
    return new Promise<void>((finish, fail) => {
      Object.assign(held, { finish, fail });
      // Cancelling makes the promise fail, so a download given up by the updater ends as a
      // rejected one.
      vi.mocked((token as { cancel(): void }).cancel).mockImplementation(() => fail(new Error('cancelled')));
    });
  });
  return held;
}

const progress = (percent: number) => ({ percent, bytesPerSecond: 5, transferred: 10, total: 100 });

test('looks for an update five seconds after the start, downloads nothing by itself and passes on what it learns', async () => {
  const { answers, autoUpdater, told } = startUpdater();
  expect(autoUpdater).toMatchObject({ autoDownload: false, autoInstallOnAppQuit: true });
  expect(answers['get-update-status']()).toBeNull();
  vi.advanceTimersByTime(4999);
  expect(autoUpdater.checkForUpdates).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(autoUpdater.checkForUpdates).toHaveBeenCalledOnce();

  // `files` is there to show that the page gets chosen fields only: it is in none of the statuses
  // below.
  const info = { version: '2.0.0', releaseDate: '2026-12-01', files: [] };
  const cases: [event: string, payload: unknown, status: unknown][] = [
    ['checking-for-update', undefined, { event: 'checking' }],
    ['update-available', info, { event: 'update-available', version: '2.0.0', releaseDate: '2026-12-01' }],
    ['update-not-available', info, { event: 'update-not-available', version: '2.0.0' }],
    ['download-progress', progress(12.5), { event: 'download-progress', ...progress(12.5) }],
    ['update-downloaded', info, { event: 'update-downloaded', version: '2.0.0' }],
    ['error', new Error('offline'), { event: 'error', message: 'offline', duringDownload: false }],
  ];
  for (const [event, payload, status] of cases) {
    autoUpdater.emit(event, payload);
    expect(told()).toEqual([status]);
    expect(answers['get-update-status']()).toEqual(status);
  }
  expect(autoUpdater.downloadUpdate).not.toHaveBeenCalled();
});

test('answers a check that fails, and asks nobody when the program was built without an address for updates', async () => {
  const { answers, autoUpdater } = startUpdater();
  autoUpdater.checkForUpdates.mockRejectedValueOnce(new Error('offline'));
  // The answer says only that the check was carried out. Its failure goes to the log and does not
  // reject the page's request.
  expect(await answers['check-for-update']()).toEqual({ success: true });
  expect(console.error).toHaveBeenCalledWith('[AutoUpdater] Check for updates failed:', 'offline');

  const without = startUpdater({ folder: '/nowhere/app.asar' });
  expect(await without.answers['check-for-update']()).toEqual({ success: true });
  expect(without.autoUpdater.checkForUpdates).not.toHaveBeenCalled();
});

test('gives a download up after a minute without progress, and can begin it again', async () => {
  const updater = startUpdater();
  const { answers, autoUpdater, told } = updater;
  holdDownload(updater);
  const ended = answers['download-update']();
  const second = answers['download-update']();
  // Each step stays one second below the minute, yet together they take 177 seconds: progress has
  // to start the minute afresh. The last one, 10.4, is told as 10 when the download stalls.
  for (const percent of [3, 6, 10.4]) {
    vi.advanceTimersByTime(59_000);
    autoUpdater.emit('download-progress', progress(percent));
  }
  expect(told()).toHaveLength(3);
  vi.advanceTimersByTime(60_000);
  expect(told()).toEqual([{ event: 'stalled', percent: 10 }]);
  const held = holdDownload(updater);
  // Asked while the cancelled download is still ending, this request must neither join it nor run
  // beside it. The count therefore stays at one here and reaches two only after the first has
  // ended.
  const again = answers['download-update'](); // the first has yet to end
  expect(autoUpdater.downloadUpdate).toHaveBeenCalledOnce();
  expect(await Promise.all([ended, second])).toEqual([{ success: true }, { success: true }]);

  // With fake timers, `vi.waitFor` moves the clock on at each try, so any waiting the updater does
  // by timer passes here too.
  await vi.waitFor(() => expect(autoUpdater.downloadUpdate).toHaveBeenCalledTimes(2), 30_000);
  autoUpdater.emit('update-downloaded', { version: '2.0.0' });
  held.finish();
  await again;
  // Two minutes without progress would bring a `stalled` status if the watch on the download
  // outlived it.
  vi.advanceTimersByTime(120_000);
  expect(told()).toEqual([{ event: 'update-downloaded', version: '2.0.0' }]);
});

test('tells of a download that fails, by the updater and by the request', async () => {
  const updater = startUpdater();
  const held = holdDownload(updater);
  const ended = updater.answers['download-update']();
  // The same download fails twice over, first by event and then by its promise. Both are told as
  // errors during a download, and the empty message of the second gets a text of its own.
  updater.autoUpdater.emit('error', new Error('connection reset'));
  held.fail(new Error(''));
  expect(await ended).toEqual({ success: true });
  vi.advanceTimersByTime(120_000);
  expect(updater.told()).toEqual([
    { event: 'error', message: 'connection reset', duringDownload: true },
    { event: 'error', message: 'The download failed.', duringDownload: true },
  ]);
});

test('installs only what was downloaded, and makes way for the new version once that has begun', async () => {
  const { answers, app, autoUpdater, finish, windows, Window } = startUpdater();
  const install = answers['install-update'];
  const saveBounds = vi.fn<() => void>();
  windows[0]!.on('close', saveBounds);
  // A second window shows that an installation closes all of them, not just the main one.
  void new Window({});
  await expect(install()).rejects.toThrow('No update has been downloaded');
  expect(finish).not.toHaveBeenCalled();

  autoUpdater.emit('update-downloaded', { version: '2.0.0' });
  // Here the installer fails at once, within the call itself. The request must then reject with
  // that error, and both windows and the lock must be kept, as this version goes on running.
  autoUpdater.quitAndInstall.mockImplementationOnce(() => autoUpdater.emit('error', new Error('password refused')));
  await expect(install()).rejects.toThrow('password refused');
  expect(Window.getAllWindows()).toHaveLength(2);
  expect(app.releaseSingleInstanceLock).not.toHaveBeenCalled();

  let end = () => {};
  finish.mockReturnValueOnce(new Promise((done) => (end = done)));
  const installed = install();
  // The one call is from the failed try above. The second try is still waiting for `finish`, and
  // must not start the installer before that is done.
  expect(autoUpdater.quitAndInstall).toHaveBeenCalledOnce(); // the new version would start beside this one
  end();
  expect(await installed).toEqual({ success: true });
  // In electron-updater these stand for an installer that is not silent and a program that is
  // started again afterwards.
  expect(autoUpdater.quitAndInstall).toHaveBeenLastCalledWith(false, true);
  // The new version asks for the same lock when it starts, and would quit if this one still held
  // it.
  expect(app.releaseSingleInstanceLock).toHaveBeenCalledOnce();
  expect(Window.getAllWindows()).toEqual([]);
  expect(saveBounds).not.toHaveBeenCalled();
  expect(app.quit).not.toHaveBeenCalled(); // the updater does it when it is ready
});

test('on macOS, keeps its windows until the new version is accepted, and tells why it was not', async () => {
  const { answers, autoUpdater, Window } = startUpdater({ system: 'darwin' });
  autoUpdater.emit('update-downloaded', { version: '2.0.0' });
  await answers['install-update']();
  // The request has already succeeded at this point. A refusal comes later as an event, so the
  // window has to be there still, and the next request is rejected with the reason.
  expect(Window.getAllWindows()).toHaveLength(1);
  autoUpdater.emit('error', new Error('The signature is not valid'));
  await expect(answers['install-update']()).rejects.toThrow('The signature is not valid');
});
