// Checks everything: types, lint, format, unit tests, the builds, and the ways through the product in a real browser
// and in the desktop program.
import { createServer } from 'node:net';
import { findChromium, giveUp, installHeadlessChromium, installPackages, needPackages, run } from './prepare.mjs';

const started = Date.now();
installPackages();
// Its tests need a desktop of their own, which only Linux can have beside the person's.
const hasDesktop = process.platform === 'linux';
const lack = needPackages(['chromium', ...(hasDesktop ? ['dbus', 'openbox', 'xdotool', 'xvfb'] : [])]);
installHeadlessChromium();
if (lack) console.warn(`Not everything can be checked. ${lack}\n`);
const env = { CHROMIUM: findChromium(), PORT: await freePort() };

/** The desktop program is built for one server. This is where its tests start it. */
async function freePort(port = 4400) {
  const isTaken = await new Promise((done) => {
    const server = createServer().once('error', () => done(true));
    server.listen(port, '127.0.0.1', () => server.close(() => done(false)));
  });
  return isTaken ? freePort(port + 1) : port;
}

/** Runs checks side by side; prints what failed, and ends there. */
async function check(checks) {
  const results = await Promise.all(
    Object.entries(checks).map(async ([name, [program, ...args]]) => {
      const result = await run(program, args, { env });
      console.log(`${result.ok ? '✓' : '✗'} ${name}`);
      return { name, ...result };
    }),
  );
  const failed = results.filter(({ ok }) => !ok);
  for (const { name, output } of failed) console.error(`\n── ${name} ──\n${output.trim()}`);
  if (failed.length > 0) giveUp(`Failed: ${failed.map(({ name }) => name).join(', ')}.`);
}

await check({
  types: ['tsc'],
  lint: ['oxlint', '--deny-warnings'],
  'format (mend it with "npm run format")': ['oxfmt', '--check'],
  'build of the web client': ['vite', 'build'],
  'build of the web client with its gallery': ['vite', 'build', '--mode', 'gallery'],
  'build of the local server': ['vite', 'build', '--mode', 'sandbox'],
  'build of the desktop program': ['node', 'tools/buildDesktop.mjs'],
  'build of what stands in for Electron': ['node', 'tools/buildStandin.mjs'],
});
// One after the other: each takes the whole machine, and its progress is worth seeing.
const projects = [
  ['unit', 'server'],
  ...(findChromium() ? [['browser']] : []),
  ...(hasDesktop && !lack ? [['desktop']] : []),
];
for (const project of projects) {
  const { ok } = await run('vitest', ['run', ...project.flatMap((name) => ['--project', name])], { quiet: false, env });
  if (!ok) giveUp(`Failed: ${project.join(' and ')} tests.`);
}
if (lack) giveUp(`All of this is right, but not everything was checked. ${lack}`);
if (!hasDesktop) console.log('\nThe desktop program was built but not tried: its tests run on Linux alone.');
console.log(`\nAll checks passed in ${Math.round((Date.now() - started) / 1000)} s.`);
