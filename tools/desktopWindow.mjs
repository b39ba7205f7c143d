import { spawn } from 'node:child_process';
import { existsSync, mkdirSync, openSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { findChromium } from './prepare.mjs';

const LOG = '.sandbox/desktop.log';
const ELECTRON = 'node_modules/electron';

/**
 * What can show the desktop program here: Electron, else what stands in for it in Linux's Chromium. Electron's binary is
 * not part of its package. Asking the package for it would start a download, so we look for ourselves.
 */
export function findRuntime() {
  const { DISPLAY, WAYLAND_DISPLAY } = process.env;
  const isLinux = process.platform === 'linux';
  if (isLinux && !DISPLAY && !WAYLAND_DISPLAY) return 'no screen';
  if (findElectron()) return 'electron';
  return isLinux && findChromium() ? 'stand-in' : 'no runtime';
}

function findElectron() {
  const note = join(ELECTRON, 'path.txt'); // written by the download
  const program = existsSync(note) && join(ELECTRON, 'dist', readFileSync(note, 'utf8'));
  return program && existsSync(program) ? program : undefined;
}

/** Opens the window beside the server of this process, which outlives it. */
export function openWindow(runtime) {
  const [program, ...args] =
    runtime === 'electron'
      ? [findElectron(), 'dist/desktop']
      : [process.execPath, '-r', './dist/standin/electron.cjs', 'dist/desktop/app/main.cjs'];
  mkdirSync('.sandbox', { recursive: true });
  const log = openSync(LOG, 'w');
  const env = { ...process.env, CHROMIUM: findChromium() };
  const window = spawn(program, args, { env, stdio: ['ignore', log, log] });
  const reportFailure = () =>
    console.log(`The window could not be opened or broke off; ${LOG} tells why. Any browser will do.`);
  window.on('error', reportFailure).on('exit', (code) => code && reportFailure());

  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) {
    process.once(signal, () => {
      window.kill();
      process.kill(process.pid, signal);
    });
  }
}
