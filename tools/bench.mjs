// Measures in a real browser how much is drawn again when the application's state changes. Fails on a broken promise.
import { installPackages, needChromium } from './prepare.mjs';

installPackages();
const executablePath = needChromium();
const { chromium } = await import('playwright-core');
const { build } = await import('vite');

const ADDRESS = 'http://bench.test/';
const PAGE = 'e2e/bench/index.html';

const { changeOneKey, burst, changeOneTask } = await runInBrowser(await buildPage());

/** What was measured, the figure, and what it has to be. */
const promises = [
  ['One key changes: renders of its readers', changeOneKey.rendersOfKey, changeOneKey.readersOfKey],
  ['One key changes: renders of other readers', changeOneKey.rendersOfOthers, 0],
  ['Burst of live events: applied', burst.applied, burst.sent],
  ['Burst of live events: heard in their order', burst.heardInOrder, burst.sent],
  ['Burst of live events: most renders of a reader in a frame', burst.mostRendersInOneFrame, 1],
  [`One of ${changeOneTask.tasks} tasks changes: rows drawn`, changeOneTask.rowsDrawn, 1],
];
for (const [what, figure, promised] of promises) {
  const verdict = figure === promised ? 'ok' : `BROKEN, promised ${promised}`;
  console.log(`${what.padEnd(60)}${String(figure).padStart(5)}  ${verdict}`);
}
process.exitCode = promises.every(([, figure, promised]) => figure === promised) ? 0 : 1;

/** The built page, by path. */
async function buildPage() {
  const { output } = await build({ logLevel: 'warn', build: { write: false, rolldownOptions: { input: PAGE } } });
  return new Map(output.map((file) => [file.fileName, file.type === 'chunk' ? file.code : file.source]));
}

async function runInBrowser(files) {
  const browser = await chromium.launch({ executablePath });
  try {
    const page = await browser.newPage();
    page.on('pageerror', (error) => console.error(error));
    await page.route(`${ADDRESS}**`, (route) => {
      const path = new URL(route.request().url()).pathname.slice(1);
      const contentType = path.endsWith('.js') ? 'text/javascript' : path.endsWith('.css') ? 'text/css' : 'text/html';
      const body = files.get(path);
      return body === undefined ? route.fulfill({ status: 404 }) : route.fulfill({ body, contentType });
    });
    await page.goto(ADDRESS + PAGE);
    return await (await page.waitForFunction(() => window.benchResult)).jsonValue();
  } finally {
    await browser.close();
  }
}
