// Starts Tallowmere with its demo company: `npm start`, or `npm start -- --fresh` to begin the demo anew.
import { rmSync } from 'node:fs';
import { resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { findRuntime, openWindow } from './desktopWindow.mjs';
import { giveUp, installPackages, run } from './prepare.mjs';

installPackages();
const runtime = findRuntime();
const hasWindow = runtime === 'electron' || runtime === 'stand-in';
const env = { OPERATOR_USER_IDS: process.env.OPERATOR_USER_IDS ?? '3' }; // the demo's operator
const builds = [
  ['vite', 'build', '--mode', 'production'],
  ['vite', 'build', '--mode', 'sandbox'],
  ...(hasWindow ? [['node', 'tools/buildDesktop.mjs']] : []),
  ...(runtime === 'stand-in' ? [['node', 'tools/buildStandin.mjs']] : []),
];
const results = await Promise.all(builds.map(([program, ...args]) => run(program, args, { env })));
const failed = results.find(({ ok }) => !ok);
if (failed) giveUp(`${failed.output.trim()}\n\nThe build failed.`);
if (process.argv.includes('--fresh')) rmSync('.sandbox', { recursive: true, force: true });

await import(pathToFileURL(resolve('dist/sandbox/main.js')).href);
if (process.exitCode) process.exit(); // the server has said why
if (hasWindow) {
  openWindow(runtime);
  console.log('  The desktop program opens in a window of its own. Closing it leaves this server running.\n');
} else if (runtime === 'no runtime') {
  console.log('  For a window of its own, fetch Electron once: npx install-electron\n');
}
