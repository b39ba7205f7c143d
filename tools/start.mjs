// Starts Tallowmere with its demo company: `npm start`, or `npm start -- --fresh` to begin the demo anew.
import { rmSync } from 'node:fs';
import { resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { giveUp, installPackages, run } from './prepare.mjs';

installPackages();
const env = { OPERATOR_USER_IDS: process.env.OPERATOR_USER_IDS ?? '3' }; // the demo's operator
for (const mode of ['production', 'sandbox']) {
  const { ok, output } = await run('vite', ['build', '--mode', mode], { env });
  if (!ok) giveUp(`${output.trim()}\n\nThe build failed.`);
}
if (process.argv.includes('--fresh')) rmSync('.sandbox', { recursive: true, force: true });

await import(pathToFileURL(resolve('dist/sandbox/main.js')).href);
