// The updater that people get, with a feed on this machine. It needs no window, only what it asks of Electron.
import { createHash } from 'node:crypto';
import { chmodSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer, type ServerResponse } from 'node:http';
import { createRequire } from 'node:module';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { Platform } from '#desktop/host/platform.ts';
import { createUpdater } from '#desktop/host/updater/updater.ts';
import { createTestHost, createTestPlatform } from '#testing/testPlatform.ts';

/**
 * One temporary folder serves as the place of installation, the cache, the configuration and the
 * program's resources, so that removing it clears up everything.
 */
const folder = mkdtempSync(join(tmpdir(), 'updater-'));
const installed = join(folder, 'Tallowmere.AppImage');
const started = join(folder, 'started');
/**
 * A shell script that leaves a trace when it is run, followed by 1 << 20 = 1,048,576 bytes of "#".
 * The exit before the padding keeps the shell from reading on, and the size makes a slow download
 * possible.
 */
const update = Buffer.concat([Buffer.from(`#!/bin/sh\necho new > '${started}'\nexit\n`), Buffer.alloc(1 << 20, '#')]);
const sha512 = createHash('sha512').update(update).digest('base64');

/** What the feed does with a request for the new version. */
let send: (response: ServerResponse) => void;
/**
 * A request for the description of the newest version is answered here; other requests go to
 * whatever send holds at that moment. Content-length always names the full size, so the updater
 * knows the total even when the body stops short.
 */
const feed = createServer((request, response) => {
  if (!request.url!.startsWith('/latest-linux.yml')) return send(response.setHeader('content-length', update.length));
  const file = 'Tallowmere-9.9.9.AppImage';
  response.end(
    `version: 9.9.9\nfiles: [{ url: ${file}, sha512: ${sha512}, size: ${update.length} }]\npath: ${file}\nsha512: ${sha512}\nreleaseDate: '2026-12-01T00:00:00.000Z'\n`,
  );
});

beforeAll(async () => {
  // Port 0 lets the system pick a free one, which can be read only once the server listens. That
  // is why the address of the feed is written afterwards.
  await new Promise<void>((listening) => feed.listen(0, '127.0.0.1', listening));
  const { port } = feed.address() as AddressInfo;
  writeFileSync(
    join(folder, 'app-update.yml'),
    `provider: generic\nurl: http://127.0.0.1:${port}\nupdaterCacheDirName: tallowmere-updater\n`,
  );
  writeFileSync(installed, '#!/bin/sh\necho old\n');
  chmodSync(installed, 0o755);
  // electron-updater takes the file to replace from APPIMAGE, so this must point at the script
  // written above and not at a program of the person running the tests.
  vi.stubEnv('APPIMAGE', installed);
  vi.stubEnv('XDG_CACHE_HOME', folder);
  vi.stubEnv('XDG_CONFIG_HOME', folder);
});

afterAll(() => {
  // Closing the server alone would wait for connections that are still open.
  feed.closeAllConnections();
  feed.close();
  vi.useRealTimers();
  vi.unstubAllEnvs();
  rmSync(folder, { recursive: true });
});

test('finds an update, gives up a download that stands still, downloads again, installs and restarts', async () => {
  for (const level of ['log', 'warn', 'error'] as const) vi.spyOn(console, level).mockReturnValue();
  process.argv[1] = 'package.json'; // the stand-in reads the program's name and version beside what was started
  // Imported here and not at the top, since static imports would run before the line above.
  await import('#desktop/standin/electron.ts');
  const load = createRequire(import.meta.url);
  const quit = vi.fn<() => void>();
  // electron-updater looks for updates only in a packaged program, and it finds app-update.yml
  // under the resourcesPath set next. Both must be in place before the updater is loaded and used.
  Object.assign(load('electron').app, { isPackaged: true, quit, whenReady: async () => {} });
  Object.assign(process, { resourcesPath: folder });
  const { autoUpdater, CancellationToken } = load('electron-updater') as Platform;
  // Without differential downloads the whole file comes in one request, which leaves its course to
  // send alone.
  Object.assign(autoUpdater, { logger: null, disableDifferentialDownload: true });

  const seen = createTestPlatform();
  const host = createTestHost(seen, 'linux');
  const platform = { ...seen.platform, autoUpdater, CancellationToken };
  const updater = createUpdater({ ...host, platform, folder: join(folder, 'app.asar') }, async () => {});
  const last = () => updater.answers['get-update-status']();
  // Only timeouts are faked. The interval with which the feed sends its bytes below keeps to real
  // time.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  updater.start();
  vi.advanceTimersByTime(5000);
  await vi.waitFor(
    () =>
      expect(last()).toEqual({
        event: 'update-available',
        version: '9.9.9',
        releaseDate: '2026-12-01T00:00:00.000Z',
      }),
    30_000,
  );

  // Progress is told once a second.
  send = (response) => {
    // Sends 1,000 of 1,048,576 bytes, which is less than 0.1 percent, and then one byte every 1.1
    // seconds. Each of these comes more than a second after the one before, so there is progress
    // to tell while the percentage stays at 0.
    response.write(update.subarray(0, 1000));
    const more = setInterval(() => response.write('#'), 1100);
    response.on('close', () => clearInterval(more));
  };
  // Not awaited yet, because it settles only after the download has been given up.
  const stalled = updater.answers['download-update']();
  await vi.waitFor(() => expect(last()).toMatchObject({ event: 'download-progress' }), 30_000);
  // A minute of fake time passes in one step, during which the feed, on real time, sends nothing.
  // To the updater the download has stood still.
  vi.advanceTimersByTime(60_000);
  // The answer reports success here too; that the download stalled is told by the status alone.
  expect(await stalled).toEqual({ success: true });
  expect(last()).toEqual({ event: 'stalled', percent: 0 });

  // The complete file now, whose hash agrees with the one in the feed's description.
  send = (response) => response.end(update);
  await updater.answers['download-update']();
  expect(last()).toEqual({ event: 'update-downloaded', version: '9.9.9' });

  await updater.answers['install-update']();
  // The new program runs as a process of its own, so its trace appears some time later. Reading
  // the file throws until then, and waitFor tries again.
  await vi.waitFor(() => {
    expect(quit).toHaveBeenCalledOnce();
    expect(readFileSync(started, 'utf8')).toBe('new\n');
  }, 30_000);
  // The old file has been overwritten in place, byte for byte.
  expect(update.equals(readFileSync(installed))).toBe(true);
});
