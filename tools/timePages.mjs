import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { chromium } from 'playwright-core';
import { build } from 'vite';
import { WITHOUT_OWN_PANELS } from './prepare.mjs';

const ROUNDS = 25;
const BUNDLE = 'dist/bench/client';
const SERVERS = 'dist/bench/servers';
const BARE = 'e2e/bench/bareReact.html';

/** On which server each page is opened, and what has to be there besides the frame. */
const PAGES = {
  home: { server: 'quick', path: '/home', content: 'main section li' },
  homeOfSlowServer: { server: 'slow', path: '/home', content: 'main section li' },
  homeOfManyTasks: { server: 'manyTasks', path: '/home', content: 'main section li' },
  standup: { server: 'quick', path: '/user-tasks', content: 'main [data-task-title]' },
  allTasks: { server: 'quick', path: '/my-tasks?view=all', content: 'main [data-task-title]' },
};

/**
 * How soon an owner can use the pages where their day begins, in milliseconds, and as times of what a page with nothing but
 * React takes. One server takes 100 ms for the summary of the home, another one has many tasks. Each round measures everything,
 * so that whatever else the machine does slows all of it; the middle one of the rounds counts.
 */
export async function timePages(executablePath) {
  await build({ logLevel: 'warn', build: { outDir: BUNDLE } });
  await build({ logLevel: 'warn', build: { outDir: BUNDLE, emptyOutDir: false, rolldownOptions: { input: BARE } } });
  await build({ logLevel: 'warn', mode: 'sandbox', build: { outDir: SERVERS, ssr: 'e2e/bench/homeServers.ts' } });

  const browser = await chromium.launch({ executablePath, args: WITHOUT_OWN_PANELS });
  const servers = spawn(process.execPath, [`${SERVERS}/homeServers.js`], {
    env: { ...process.env, BUNDLE },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  try {
    const addresses = JSON.parse((await once(servers.stdout, 'data'))[0]);
    const sessions = {};
    for (const [name, url] of Object.entries(addresses)) sessions[name] = await signIn(url);
    const pages = Object.entries(PAGES).map(([name, page]) => ({ name, ...page, times: [], ratios: [] }));
    for (let round = 0; round <= ROUNDS; round++) {
      const bare = await timeToUse(browser, `${addresses.quick}/${BARE}`, ['button']);
      for (const { server, path, content, times, ratios } of pages) {
        const expected = ['[aria-label="Magic Search"]', content];
        const time = await timeToUse(browser, addresses[server] + path, expected, sessions[server]);
        if (round === 0) continue; // it warms up the machine
        times.push(time);
        ratios.push(time / bare);
      }
    }
    return Object.fromEntries(
      pages.map(({ name, times, ratios }) => [
        name,
        { milliseconds: Math.round(median(times)), ratio: median(ratios) },
      ]),
    );
  } finally {
    await browser.close();
    servers.kill();
    await once(servers, 'exit');
  }
}

async function signIn(url) {
  const answer = await fetch(`${url}/api/login`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ email: 'user1@demo.test', password: 'demo-Pass1' }),
  });
  return answer.text();
}

/** From the beginning of the navigation until all that is expected is drawn and a click would be answered. */
async function timeToUse(browser, address, expected, session = '') {
  const context = await browser.newContext(); // nothing is cached
  await context.addInitScript(
    ([selectors, userData]) => {
      if (userData) localStorage.setItem('userData', userData);
      new MutationObserver((_, observer) => {
        if (!selectors.every((selector) => document.querySelector(selector))) return;
        observer.disconnect();
        requestAnimationFrame(() => setTimeout(() => console.log('usable after', performance.now())));
      }).observe(document, { childList: true, subtree: true });
    },
    [expected, session],
  );
  const page = await context.newPage();
  // Told by the page itself: to ask it meanwhile would cost the time that is measured.
  const told = page.waitForEvent('console', {
    predicate: (message) => message.text().startsWith('usable after'),
    timeout: 0,
  });
  await page.goto(address, { waitUntil: 'commit' });
  const milliseconds = Number((await told).text().split(' ').at(-1));
  await context.close();
  return milliseconds;
}

const median = (figures) => figures.toSorted((a, b) => a - b)[Math.floor(figures.length / 2)];
