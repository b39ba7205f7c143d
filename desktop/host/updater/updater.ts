import { existsSync } from 'node:fs';
import { join } from 'node:path';
import type { UpdateStatus } from '#core/desktop/messages.ts';
import type { Answers } from '../channels.ts';
import type { Host } from '../host.ts';

const FIRST_CHECK_MS = 5000;
const STALLED_AFTER_MS = 60_000;
const NOT_DOWNLOADED = 'No update has been downloaded';

/**
 * Finds, downloads and installs newer versions of the program, each step only when asked. `finish` does what is left to
 * do before the program ends.
 */
export function createUpdater({ platform, system, mainWindow, folder }: Host, finish: () => Promise<void>) {
  const { app, autoUpdater, BrowserWindow, CancellationToken } = platform;
  /** The packaged program has it when it was built with an address for updates. Without one there is nothing to ask. */
  const hasFeed = existsSync(join(folder, '../app-update.yml'));
  let status: UpdateStatus | null = null;
  let download: Promise<void> | undefined;
  let isDownloading = false;
  /** Why nothing can be installed. */
  let obstacle: string | undefined = NOT_DOWNLOADED;
  let percent = 0;
  let watchdog: NodeJS.Timeout | undefined;

  function send(now: UpdateStatus): void {
    status = now;
    mainWindow.send('update-status', now);
  }

  async function check(): Promise<void> {
    if (!hasFeed) return;
    try {
      await autoUpdater.checkForUpdates();
    } catch (error) {
      console.error('[AutoUpdater] Check for updates failed:', messageOf(error));
    }
  }

  async function runDownload(): Promise<void> {
    const token = new CancellationToken();
    let isStalled = false;
    obstacle = NOT_DOWNLOADED; // the updater drops the earlier file
    isDownloading = true;
    percent = 0;
    watchdog = setTimeout(() => {
      console.warn(`[AutoUpdater] No progress for 60s, treating as stalled at ${percent}%`);
      isStalled = true;
      isDownloading = false;
      token.cancel();
      send({ event: 'stalled', percent });
    }, STALLED_AFTER_MS);
    try {
      await autoUpdater.downloadUpdate(token);
    } catch (error) {
      const message = messageOf(error);
      console.error('[AutoUpdater] Download update failed:', message);
      if (!isStalled) send({ event: 'error', message: message || 'The download failed.', duringDownload: true });
    } finally {
      endDownload();
    }
  }

  function endDownload(): void {
    clearTimeout(watchdog);
    isDownloading = false;
  }

  async function install(): Promise<void> {
    if (obstacle) throw new Error(obstacle);
    // The new version may start before this one has ended. It would find its stored pages locked, and nobody signed in.
    await finish();
    const windows = BrowserWindow.getAllWindows();
    for (const window of windows) window.removeAllListeners('close');
    const before = status;
    autoUpdater.quitAndInstall(false, true);
    // It fails at once where the person may not install or refuses the password. The windows stay for another attempt.
    if (status !== before && status?.event === 'error') throw new Error(status.message);
    if (system === 'darwin') return; // which closes the windows itself, once it has accepted the new version
    app.releaseSingleInstanceLock();
    app.removeAllListeners('window-all-closed');
    for (const window of windows) window.close();
  }

  /** Begins once there is a window to tell. */
  function start(): void {
    autoUpdater.autoDownload = false;
    autoUpdater.autoInstallOnAppQuit = true;
    autoUpdater.on('checking-for-update', () => {
      console.log('[AutoUpdater] Checking for update...');
      send({ event: 'checking' });
    });
    autoUpdater.on('update-available', ({ version, releaseDate }) => {
      console.log('[AutoUpdater] Update available:', version);
      send({ event: 'update-available', version, releaseDate });
    });
    autoUpdater.on('update-not-available', ({ version }) => {
      console.log('[AutoUpdater] No update available. Current version is up to date.');
      send({ event: 'update-not-available', version });
    });
    autoUpdater.on('download-progress', (progress) => {
      percent = Math.round(progress.percent);
      console.log(`[AutoUpdater] Download progress: ${percent}%`);
      if (isDownloading) watchdog?.refresh();
      const { bytesPerSecond, transferred, total } = progress;
      send({ event: 'download-progress', percent: progress.percent, bytesPerSecond, transferred, total });
    });
    autoUpdater.on('update-downloaded', ({ version }) => {
      console.log('[AutoUpdater] Update downloaded:', version);
      endDownload();
      obstacle = undefined;
      send({ event: 'update-downloaded', version });
    });
    autoUpdater.on('error', ({ message }) => {
      console.error('[AutoUpdater] Error:', message);
      const duringDownload = isDownloading;
      endDownload();
      // macOS examines the new version only when it has been downloaded, and tells a refusal in no other way.
      if (system === 'darwin' && status?.event !== 'checking') obstacle = message;
      send({ event: 'error', message, duringDownload });
    });
    setTimeout(check, FIRST_CHECK_MS);
  }

  const answers = {
    'check-for-update': async () => {
      await check();
      return { success: true };
    },
    'download-update': async () => {
      if (download && !isDownloading) await download; // it was given up, but has not ended yet
      // A second request waits for the same download: the updater runs one, and only its own token ends it.
      await (download ??= runDownload().finally(() => (download = undefined)));
      return { success: true };
    },
    'install-update': async () => {
      await install();
      return { success: true };
    },
    'get-update-status': () => status,
  } satisfies Partial<Answers>;

  return { answers, check, start };
}

function messageOf(error: unknown): string {
  return error instanceof Error ? error.message : String(error ?? '');
}
