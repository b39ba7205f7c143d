import { type ChildProcess, execFileSync, spawn } from 'node:child_process';
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer, type AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { vi } from 'vitest';
import { type Sandbox, type SandboxOptions, startSandbox } from '#sandbox/startSandbox.ts';
import { PATIENCE_MS } from '#testing/patience.ts';
import { readChangelog } from '#testing/world.ts';
import { type DesktopServices, startDesktopServices } from './desktopServices.ts';

const { RUNTIME = 'standin' } = process.env;
/** How each runtime starts the program that lies in a folder. */
const COMMANDS: Readonly<Record<string, (folder: string) => readonly string[]>> = {
  standin: (folder) => ['node', '-r', './dist/standin/electron.cjs', `${folder}/app/main.cjs`],
  electron: (folder) => ['node_modules/.bin/electron', folder, ...(process.getuid?.() === 0 ? ['--no-sandbox'] : [])],
};

export interface Started {
  readonly page: Page;
  /** Its exit code. */
  readonly ended: Promise<number | null>;
  /** Ends it without a word, as the system does when memory runs out. */
  readonly kill: () => void;
}

export interface Desktop extends DesktopServices {
  readonly sandbox: Sandbox;
  /** The person's home folder. */
  readonly home: string;
  /** Starts the desktop program and resolves when its window shows a page. */
  openProgram(...args: readonly string[]): Promise<Started>;
  /** Starts it once more while it runs; resolves to the exit code. */
  startAgain(...args: readonly string[]): Promise<number | null>;
  /** Closes the program's window as a person does, once it is there. */
  closeWindow(): Promise<void>;
  minimizeWindow(): Promise<void>;
  /** Whether the program's window is on the screen. */
  isWindowShown(): boolean;
  /** The addresses that the system was asked to open. */
  openedOutside(): readonly string[];
  end(): Promise<void>;
}

/** The desktop of somebody who has never started the program, with the server that its pages were built for. */
export async function openDesktop(folder = 'dist/desktop', options: SandboxOptions = {}): Promise<Desktop> {
  const program = COMMANDS[RUNTIME]!(folder);
  const home = mkdtempSync(join(tmpdir(), 'home-'));
  const opened = join(home, 'opened');
  mkdirSync(join(home, 'bin'));
  for (const name of ['xdg-open', 'xdg-email', 'xdg-mime', 'xdg-settings']) {
    const note = name === 'xdg-open' || name === 'xdg-email' ? `echo "$1" >> '${opened}'` : '';
    writeFileSync(join(home, 'bin', name), `#!/bin/sh\n${note}\n`, { mode: 0o755 });
  }
  writeFileSync(join(home, '.gitconfig'), '[user]\n  name = Mara\n  email = mara@demo.test\n');
  const env = {
    ...process.env,
    HOME: home,
    PATH: `${home}/bin:${process.env.PATH}`,
    XDG_CONFIG_HOME: join(home, 'config'),
    XDG_DATA_HOME: join(home, 'data'),
  };
  const services = await startDesktopServices();
  const sandbox = await startSandbox({ port: builtFor(), bundle: 'dist/gallery', ...options });
  readChangelog(sandbox);
  const running = new Set<ChildProcess>();

  function start(args: readonly string[]): Pick<Started, 'ended' | 'kill'> {
    const child = spawn(program[0]!, [...program.slice(1), ...args], { env, stdio: ['ignore', 'ignore', 'inherit'] });
    running.add(child);
    const ended = new Promise<number | null>((resolve) =>
      child.once('exit', (code) => {
        running.delete(child);
        resolve(code);
      }),
    );
    return { ended, kill: () => void child.kill('SIGKILL') };
  }

  return {
    ...services,
    sandbox,
    home,
    async openProgram(...args) {
      const port = await freePort();
      const started = start([`--remote-debugging-port=${port}`, ...args]);
      const page = await vi.waitFor(() => findPage(port), { timeout: 60_000, interval: 100 });
      page.setDefaultTimeout(30_000);
      return { page, ...started };
    },
    startAgain: (...args) => start(args).ended,
    async closeWindow() {
      await vi.waitUntil(() => actOnWindow(), FOR_WINDOWS);
      await vi.waitUntil(() => {
        actOnWindow('windowactivate', '--sync', 'key', 'alt+F4'); // a busy window manager can miss the keys
        return !actOnWindow();
      }, FOR_WINDOWS);
    },
    async minimizeWindow() {
      await vi.waitUntil(() => actOnWindow('windowminimize', '--sync'), FOR_WINDOWS);
    },
    isWindowShown: () => actOnWindow(),
    openedOutside: () => (existsSync(opened) ? readFileSync(opened, 'utf8').trim().split('\n') : []),
    async end() {
      const ends = [...running].map((child) => new Promise((done) => child.once('exit', done)));
      for (const child of running) child.kill();
      await Promise.all(ends);
      await sandbox.close();
      rmSync(home, { recursive: true, force: true });
    },
  };
}

/** Uses the window that is on the screen as a person does. Returns whether there was one. */
function actOnWindow(...action: readonly string[]): boolean {
  try {
    execFileSync('xdotool', ['search', '--onlyvisible', '--class', '^tallowmere', ...action], { stdio: 'ignore' });
    return true;
  } catch {
    return false;
  }
}
const FOR_WINDOWS = { timeout: PATIENCE_MS, interval: 300 };

/** The port of the server that the program's pages speak to. It is built into them, and stands in their policy. */
function builtFor(): number {
  const [, port] = /connect-src .*?localhost:(\d+)/.exec(readFileSync('dist/desktop/app/index.html', 'utf8'))!;
  return Number(port);
}

async function findPage(port: number): Promise<Page> {
  const browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`);
  const page = browser
    .contexts()[0]
    ?.pages()
    .find((open) => /^(app|https):/.test(open.url()));
  if (page) return page;
  await browser.close();
  throw new Error('The program shows no page');
}

function freePort(): Promise<number> {
  return new Promise((done) => {
    const server = createServer().listen(0, '127.0.0.1', () => {
      const { port } = server.address() as AddressInfo;
      server.close(() => done(port));
    });
  });
}
