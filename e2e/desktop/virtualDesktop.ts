import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';

/**
 * Gives the tests a desktop of their own: a screen that nobody sees, a window manager and a session bus, on which no
 * program of the person's own desktop answers.
 */
export default async function startVirtualDesktop(): Promise<() => void> {
  const folder = mkdtempSync(join(tmpdir(), 'desktop-'));
  const started: ChildProcess[] = [];
  const start = (program: string, args: readonly string[]) => {
    const child = spawn(program, args, { stdio: ['ignore', 'ignore', 'ignore', 'pipe'] });
    started.push(child);
    return child;
  };

  const screen = start('Xvfb', ['-displayfd', '3', '-screen', '0', '1600x1000x24', '-nolisten', 'tcp']);
  const [display] = (await once(screen.stdio[3]!, 'data')) as [Buffer];
  process.env.DISPLAY = `:${String(display).trim()}`;
  delete process.env.WAYLAND_DISPLAY;

  const bus = join(folder, 'bus');
  process.env.DBUS_SESSION_BUS_ADDRESS = `unix:path=${bus}`;
  start('dbus-daemon', ['--session', '--nofork', `--address=${process.env.DBUS_SESSION_BUS_ADDRESS}`]);
  while (!existsSync(bus)) await wait(10);
  start('openbox', []);

  return () => {
    for (const child of started.reverse()) child.kill();
    rmSync(folder, { recursive: true, force: true });
  };
}
