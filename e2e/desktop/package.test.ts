import { execFile } from 'node:child_process';
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { expect, onTestFinished, test } from 'vitest';
import { openDesktop } from './openDesktop.ts';

// Electron itself is left out, and so are the installers: both take a download. What goes into them is the real thing.
test('the packaged program holds all that it needs to start, and knows where its updates are', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'package-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  mkdirSync(join(folder, 'electron'));
  writeFileSync(join(folder, 'electron/electron'), '');
  const settings = { electronDist: join(folder, 'electron'), 'directories.output': folder, asar: false };
  await promisify(execFile)(
    'node_modules/.bin/electron-builder',
    ['--linux', 'dir', '--x64', ...Object.entries(settings).map(([name, value]) => `-c.${name}=${value}`)],
    { env: { ...process.env, UPDATE_FEED: 'https://updates.example.com/tallowmere' } },
  );

  const resources = join(folder, 'linux-unpacked/resources');
  expect(readFileSync(join(resources, 'app-update.yml'), 'utf8')).toContain(
    'url: https://updates.example.com/tallowmere',
  );
  expect(existsSync(join(resources, 'claude-mcp/server.cjs'))).toBe(true);
  // People's settings lie under the first, and links of ours are opened by the program of the second.
  expect(JSON.parse(readFileSync(join(resources, 'app/package.json'), 'utf8'))).toMatchObject({
    productName: 'Tallowmere',
    desktopName: 'tallowmere.desktop',
  });
  const desktop = await openDesktop(join(resources, 'app'));
  onTestFinished(() => desktop.end());
  const { page } = await desktop.openProgram();
  await page.getByRole('button', { name: 'Log In' }).waitFor();
  const { version } = JSON.parse(readFileSync('package.json', 'utf8')) as { version: string };
  expect(await page.evaluate(() => window.ipc?.getAppVersion?.())).toBe(version);
});
