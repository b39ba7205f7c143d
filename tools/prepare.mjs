// What `npm start` and `npm test` share: it runs on a fresh clone, so it uses nothing but Node itself.
import { spawn, spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { delimiter, join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = resolve(fileURLToPath(import.meta.url), '../..');
process.chdir(root);

/** Ends with one sentence that says what to do. */
export function giveUp(sentence) {
  console.error(`\n${sentence}`);
  process.exit(1);
}

/** Installs the packages when they are missing or older than the lock file. */
export function installPackages() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major < 20 || (major === 20 && minor < 19))
    giveUp(`Tallowmere needs Node.js 20.19 or later; this is ${process.version}. Install it from nodejs.org.`);
  const stamp = 'node_modules/.installed';
  const wanted = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex');
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted) return;
  console.log('Installing packages …');
  const { status } = spawnSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
  });
  if (status !== 0) giveUp('The packages could not be installed. Run "npm ci" to see why.');
  writeFileSync(stamp, wanted);
}

/** Runs a program of an installed package, or "node"; resolves to whether it succeeded, with what it printed. */
export function run(name, args, { quiet = true, env = {} } = {}) {
  const isWindows = process.platform === 'win32';
  const program = name === 'node' ? name : join(root, 'node_modules/.bin', isWindows ? `${name}.cmd` : name);
  const child = spawn(program, args, {
    env: { ...process.env, ...env },
    stdio: quiet ? ['ignore', 'pipe', 'pipe'] : 'inherit',
    shell: isWindows,
  });
  let output = '';
  child.stdout?.on('data', (text) => (output += text));
  child.stderr?.on('data', (text) => (output += text));
  return new Promise((done) => {
    child.on('error', (error) => done({ ok: false, output: String(error) }));
    child.on('close', (code) => done({ ok: code === 0, output }));
  });
}

const BROWSERS = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome.exe', 'msedge.exe'];
const BROWSER_FILES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
  'C:\\Program Files (x86)\\Microsoft\\Edge\\Application\\msedge.exe',
];

/** The Chromium of this machine: the one that CHROMIUM names, else the first found. */
export function findChromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  return BROWSERS.map(findOnPath).find(Boolean) ?? BROWSER_FILES.find((file) => existsSync(file));
}

function findOnPath(program) {
  const folders = (process.env.PATH ?? '').split(delimiter);
  return folders.map((folder) => join(folder, program)).find((file) => existsSync(file));
}

/** What the tests run beside our own programs, by the Debian package that brings it. */
const PACKAGES = {
  chromium: findChromium,
  dbus: () => findOnPath('dbus-daemon'),
  openbox: () => findOnPath('openbox'),
  xdotool: () => findOnPath('xdotool'),
  xvfb: () => findOnPath('Xvfb'),
};

/** Sees to it that the packages are there, installing them where this may be done without asking. */
export function needPackages(names) {
  const missing = () => names.filter((name) => !PACKAGES[name]());
  const wanted = missing();
  if (wanted.length > 0 && process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log(`Installing ${wanted.join(', ')} …`);
    const apt = (...args) =>
      spawnSync('apt-get', args, { stdio: 'ignore', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } });
    apt('update');
    apt('install', '--yes', '--no-install-recommends', ...wanted);
  }
  const left = missing();
  if (left.length === 0) return;
  const other = left.includes('chromium') ? ', or name the browser of this machine in the variable CHROMIUM' : '';
  giveUp(`The tests need ${left.join(', ')}: run "sudo apt-get install ${left.join(' ')}"${other}.`);
}
