import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

/**
 * Gives the tests a desktop of their own: a screen that nobody sees, a session bus on which nothing of the person's own
 * desktop answers, and a window manager.
 */
export default async function startVirtualDesktop(): Promise<() => void> {
  const folder = mkdtempSync(join(tmpdir(), 'desktop-'));
  const started: ChildProcess[] = [];

  function start(program: string, args: readonly string[] = []): ChildProcess {
    const child = spawn(program, args, { stdio: ['ignore', 'ignore', 'ignore', 'pipe'] });
    started.push(child);
    return child;
  }

  /** Resolves to its address, which it writes to the fourth stream once it can be used. */
  async function addressOf(child: ChildProcess): Promise<string> {
    const ended = once(child, 'exit').then(() => Promise.reject(new Error(`${child.spawnfile} ended at once`)));
    const [address] = await Promise.race([once(child.stdio[3]!, 'data'), ended]);
    return String(address).trim();
  }

  const screen = start('Xvfb', ['-displayfd', '3', '-screen', '0', '1600x1000x24', '-nolisten', 'tcp']);
  const bus = start('dbus-daemon', [
    '--session',
    '--nofork',
    '--print-address=3',
    `--address=unix:path=${join(folder, 'bus')}`,
  ]);
  delete process.env.WAYLAND_DISPLAY;
  process.env.DISPLAY = `:${await addressOf(screen)}`;
  process.env.DBUS_SESSION_BUS_ADDRESS = await addressOf(bus);
  start('openbox');

  return () => {
    for (const child of started.toReversed()) child.kill();
    rmSync(folder, { recursive: true, force: true });
  };
}
