// What `npm start` and `npm test` share: it runs on a fresh clone, so it uses nothing but Node itself.
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { delimiter, join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = resolve(fileURLToPath(import.meta.url), '../..');
process.chdir(root);

/** Ends with one sentence that says what to do. */
export function giveUp(sentence) {
  console.error(`\n${sentence}`);
  process.exit(1);
}

/** Installs the packages unless those of the lock file are there already. */
export function installPackages() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major < 20 || (major === 20 && minor < 19))
    giveUp(`Tallowmere needs Node.js 20.19 or later; this is ${process.version}. Install it from nodejs.org.`);
  if (arePackagesInstalled()) return;
  console.log('Installing packages …');
  const { status } = spawnSync('npm ci --no-audit --no-fund --loglevel=error', { stdio: 'inherit', shell: true });
  if (status !== 0) giveUp('The packages could not be installed; the lines above say why.');
}

function arePackagesInstalled() {
  const note = 'node_modules/.package-lock.json'; // npm writes it when all are there
  if (!existsSync(note)) return false;
  const packagesOf = (file) => JSON.parse(readFileSync(file, 'utf8')).packages;
  const installed = packagesOf(note);
  return Object.entries(packagesOf('package-lock.json')).every(([folder, { version, optional }]) => {
    const isLeftOut = folder === '' || (optional && !installed[folder]); // ourselves, and what is for other systems
    return isLeftOut || installed[folder]?.version === version;
  });
}

/** Runs a program of an installed package, or "node"; resolves to whether it succeeded, with what it printed. */
export function run(name, args, { quiet = true, env = {} } = {}) {
  const program = name === 'node' ? process.execPath : join(root, 'node_modules/.bin', name);
  const options = { env: { ...process.env, ...env }, stdio: quiet ? ['ignore', 'pipe', 'pipe'] : 'inherit' };
  // Windows starts installed programs through its shell alone, which splits at blanks.
  const child =
    process.platform === 'win32'
      ? spawn([program, ...args].map((word) => `"${word}"`).join(' '), { ...options, shell: true })
      : spawn(program, args, options);
  let output = '';
  child.stdout?.on('data', (text) => (output += text));
  child.stderr?.on('data', (text) => (output += text));
  return new Promise((done) => {
    child.on('error', (error) => done({ ok: false, output: String(error) }));
    child.on('close', (code) => done({ ok: code === 0, output }));
  });
}

const HEADLESS = 'chromium-headless-shell';
const BROWSERS = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome.exe', 'msedge.exe'];
const BROWSER_FILES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
  'C:\\Program Files (x86)\\Microsoft\\Edge\\Application\\msedge.exe',
];

/** The Chromium of this machine: the one that CHROMIUM names, else the first found. */
export function findChromium() {
  return process.env.CHROMIUM || firstChromium();
}

function firstChromium() {
  return BROWSERS.map(findOnPath).find(Boolean) ?? BROWSER_FILES.find((file) => existsSync(file));
}

/** For pages that nobody looks at: the build of it that has no windows and starts sooner, unless CHROMIUM names another. */
export function findHeadlessChromium() {
  const chromium = findChromium();
  return (chromium === firstChromium() && findOnPath(HEADLESS)) || chromium;
}

/** For Chromium: it loads them beside each new window, at the cost of the pages that are tried. */
export const WITHOUT_OWN_PANELS = ['--disable-features=WebUIOmniboxPopup,WebUIOmniboxAimPopup,WebUIOmniboxFullPopup'];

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

/**
 * Sees to it that the packages are there, installing them where this may be done without asking. Returns what to do about
 * those that are not.
 */
export function needPackages(names) {
  const missing = () => names.filter((name) => !PACKAGES[name]());
  install(missing());
  const left = missing();
  if (left.length === 0) return undefined;
  const other = left.includes('chromium') ? ', or name the browser of this machine in the variable CHROMIUM' : '';
  return `Needed: ${left.join(', ')}. Run "sudo apt-get install ${left.join(' ')}"${other}.`;
}

/** Installs what makes the browser tests faster, where Debian has it; without it they run all the same. */
export function installHeadlessChromium() {
  const isOffered = () => spawnSync('apt-cache', ['show', HEADLESS], { stdio: 'ignore' }).status === 0;
  if (!findOnPath(HEADLESS) && isOffered()) install([HEADLESS]);
}

/** Does nothing where that would need somebody's leave. */
function install(packages) {
  if (packages.length === 0 || process.getuid?.() !== 0 || !existsSync('/usr/bin/apt-get')) return;
  console.log(`Installing ${packages.join(', ')} …`);
  const apt = (...args) =>
    spawnSync('apt-get', args, { stdio: 'ignore', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } });
  apt('update');
  apt('install', '--yes', '--no-install-recommends', ...packages);
}
