// Packages the desktop program into dist/packages, for this system unless told otherwise: `npm run package`, with
// electron-builder's own options after `--`.
import { giveUp, installPackages, run } from './prepare.mjs';

installPackages();
if (!process.env.API_BASE) {
  console.warn('API_BASE is not set: the packaged program will look for its server on the machine that it runs on.');
}
await import('./buildDesktop.mjs');
const { ok } = await run('electron-builder', process.argv.slice(2), { quiet: false });
if (!ok) giveUp('The desktop program could not be packaged; the lines above say why.');
