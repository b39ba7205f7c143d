// Measures in a real browser how much is drawn again when the application's state changes, what typing costs, and how
// soon the pages can be used where an owner's day begins. Fails on a broken promise.
import { findChromium, giveUp, installPackages, needPackages } from './prepare.mjs';

// Static imports run before any statement, so playwright-core, vite and timePages.mjs are imported
// dynamically below, after these calls. As a static import, an absent package would end the script
// before this line.
installPackages();
const lack = needPackages(['chromium']);
if (lack) giveUp(lack);
const executablePath = findChromium();
const { chromium } = await import('playwright-core');
const { build } = await import('vite');
const { timePages } = await import('./timePages.mjs');

const ADDRESS = 'http://bench.test/';

/**
 * Each run is awaited before the next begins, so no two of these builds or browsers compete for
 * the machine.
 */
const { changeOneKey, burst } = await run('e2e/bench/store.html');
const tasks = await run('e2e/bench/tasks.html');
const projects = await run('e2e/bench/projects.html');
const pickers = await run('e2e/bench/pickers.html');
const planning = await run('e2e/bench/planning.html');
const lists = await run('e2e/bench/lists.html');
const { home, homeOfSlowServer, homeOfManyTasks, standup, allTasks } = await timePages(executablePath);

const exactly = (promised) => ({ promised, isKept: (figure) => figure === promised });
/**
 * Figures are rounded before they are judged: 2.504 becomes 2.5 and keeps atMost(2.5), while 2.506
 * becomes 2.51 and breaks it.
 */
const rounded = (ratio) => Number(ratio.toFixed(2));
/**
 * The limit itself still keeps the promise. A figure that is undefined or NaN breaks it, since
 * such a comparison is false.
 */
const atMost = (promised) => ({ promised: `at most ${promised}`, isKept: (figure) => figure <= promised });

/** What was measured, the figure, and what it has to be. */
const promises = [
  ['One key changes: renders of its readers', changeOneKey.rendersOfKey, exactly(changeOneKey.readersOfKey)],
  ['One key changes: renders of other readers', changeOneKey.rendersOfOthers, exactly(0)],
  ['Burst of live events: applied', burst.applied, exactly(burst.sent)],
  ['Burst of live events: heard in their order', burst.heardInOrder, exactly(burst.sent)],
  ['Burst of live events: most renders of a reader in a frame', burst.mostRendersInOneFrame, exactly(1)],
  ['A list of 5,000 tasks: rows in the page', tasks.many.rowsInPage, atMost(tasks.few.rowsInPage)],
  ['One of these tasks changes: rows drawn', tasks.many.rowsOfChange, exactly(1)],
  ['A key press in the row for a new task: rows drawn', tasks.many.rowsOfKeyPress, exactly(0)],
  [
    '300 projects, 3,000 tasks, 2,000 files: rows in the page',
    projects.many.rowsInPage,
    atMost(projects.few.rowsInPage),
  ],
  ['One of these tasks changes: rows drawn', projects.many.rowsOfChange, exactly(1)],
  ['A letter in the search for one of them: rows drawn', projects.many.rowsOfKeyPress, exactly(0)],
  ...Object.entries(planning).flatMap(([view, { few, many }]) => [
    [`1,000 open tasks, ${view}: cards in the page`, many.rowsInPage, atMost(few.rowsInPage)],
    ['One of these tasks changes: cards drawn', many.rowsOfChange, exactly(1)],
    ['A key press in the composer: cards drawn', many.rowsOfKeyPress, exactly(0)],
  ]),
  ...Object.entries(lists).flatMap(([list, { few, many }]) => [
    [`${many.count.toLocaleString('en')} ${list}: rows in the page`, many.rowsInPage, atMost(few.rowsInPage)],
    ...(many.rowsOfChange === undefined ? [] : [['One of them changes: rows drawn', many.rowsOfChange, exactly(1)]]),
    ...(many.rowsOfKeyPress === undefined
      ? []
      : [['A letter in the search for one of them: rows drawn', many.rowsOfKeyPress, exactly(0)]]),
  ]),
  ...Object.entries(pickers).map(([many, ratio]) => [
    `A key press among ${many}: times that of 20`,
    rounded(ratio),
    atMost(2),
  ]),
  [`An owner's home, after ${home.milliseconds} ms: times a bare React page`, rounded(home.ratio), atMost(2.5)],
  [
    '… with a summary that takes the server 100 ms: milliseconds more',
    homeOfSlowServer.milliseconds - home.milliseconds,
    atMost(90),
  ],
  [
    '… with 5,000 open tasks: times that of the demo',
    rounded(homeOfManyTasks.milliseconds / home.milliseconds),
    atMost(1.5),
  ],
  [
    `An owner's standup, after ${standup.milliseconds} ms: times a bare React page`,
    rounded(standup.ratio),
    atMost(5.5),
  ],
  [`All Tasks, after ${allTasks.milliseconds} ms: times a bare React page`, rounded(allTasks.ratio), atMost(6.5)],
];
for (const [what, figure, { promised, isKept }] of promises) {
  const verdict = isKept(figure) ? 'ok' : `BROKEN, promised ${promised}`;
  console.log(`${what.padEnd(72)}${String(figure).padStart(5)}  ${verdict}`);
}
// Set only after every row is printed, so one broken promise doesn't hide the others.
process.exitCode = promises.every(([, figure, { isKept }]) => isKept(figure)) ? 0 : 1;

/**
 * The one path names both the entry of the build and the address opened, so the build has to emit
 * the HTML under that same path.
 */
async function run(page) {
  return runInBrowser(page, await buildPage(page));
}

/** The built page, by path. */
async function buildPage(page) {
  // With `write: false` the files stay in memory; the map made of them is all that the browser is
  // served.
  const { output } = await build({ logLevel: 'warn', build: { write: false, rolldownOptions: { input: page } } });
  return new Map(output.map((file) => [file.fileName, file.type === 'chunk' ? file.code : file.source]));
}

async function runInBrowser(address, files) {
  const browser = await chromium.launch({ executablePath });
  try {
    const page = await browser.newPage();
    // Init scripts run before the page's own. React looks for this hook once, while it loads, so a
    // hook set later would hear of no render.
    await page.addInitScript(() => {
      const hear = () => {}; // rendersOf.ts puts its own in the place of one
      window.__REACT_DEVTOOLS_GLOBAL_HOOK__ = {
        supportsFiber: true,
        // React keeps the returned number as the id of its renderer and passes it to the calls
        // below.
        inject: () => 1,
        onScheduleFiberRoot: hear,
        onCommitFiberRoot: hear,
        onPostCommitFiberRoot: hear,
        onCommitFiberUnmount: hear,
      };
    });
    await page.route(`${ADDRESS}**`, (route) => {
      const path = new URL(route.request().url()).pathname.slice(1);
      // The type matters, because browsers refuse module scripts that aren't served as JavaScript.
      const contentType = path.endsWith('.js') ? 'text/javascript' : path.endsWith('.css') ? 'text/css' : 'text/html';
      const body = files.get(path);
      // Compared with undefined, so that an empty file is still served and not answered with 404.
      return body === undefined ? route.fulfill({ status: 404 }) : route.fulfill({ body, contentType });
    });
    // Listens before the page is opened, so that errors during loading count too. The wait below
    // has no time limit; without this race, a page that throws before it sets its result would
    // hang the bench.
    const failure = new Promise((_, reject) => page.once('pageerror', reject));
    await Promise.race([failure, page.goto(ADDRESS + address)]);
    const result = page.waitForFunction(() => window.benchResult, undefined, { timeout: 0 }); // busy machines take long
    // The await has to stay: without it, `finally` would close the browser before the value is
    // read from the page.
    return await (await Promise.race([failure, result])).jsonValue();
  } finally {
    await browser.close();
  }
}
