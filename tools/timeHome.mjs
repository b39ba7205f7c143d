import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { chromium } from 'playwright-core';
import { build } from 'vite';
import { WITHOUT_OWN_PANELS } from './prepare.mjs';

const ROUNDS = 25;
const BUNDLE = 'dist/bench/client';
const SERVERS = 'dist/bench/servers';
const BARE = 'e2e/bench/bareReact.html';

/**
 * How soon an owner's home can be used, with a server that has its summary at once and with one that takes 100 ms for it:
 * in milliseconds, and as times of what a page with nothing but React takes. Each round measures all three, so that
 * whatever else the machine does slows all of them; the middle one of the rounds counts.
 */
export async function timeHome(executablePath) {
  await build({ logLevel: 'warn', build: { outDir: BUNDLE } });
  await build({ logLevel: 'warn', build: { outDir: BUNDLE, emptyOutDir: false, rolldownOptions: { input: BARE } } });
  await build({ logLevel: 'warn', mode: 'sandbox', build: { outDir: SERVERS, ssr: 'e2e/bench/homeServers.ts' } });

  const browser = await chromium.launch({ executablePath, args: WITHOUT_OWN_PANELS });
  const servers = spawn(process.execPath, [`${SERVERS}/homeServers.js`], {
    env: { ...process.env, BUNDLE },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  try {
    const addresses = Object.entries(JSON.parse((await once(servers.stdout, 'data'))[0]));
    const homes = await Promise.all(
      addresses.map(async ([name, url]) => ({ name, url, session: await signIn(url), times: [], ratios: [] })),
    );
    for (let round = 0; round <= ROUNDS; round++) {
      const bare = await timeToUse(browser, `${homes[0].url}/${BARE}`, ['button']);
      for (const { url, session, times, ratios } of homes) {
        const time = await timeToUse(
          browser,
          `${url}/home`,
          ['[aria-label="Magic Search"]', 'main section li'],
          session,
        );
        if (round === 0) continue; // it warms up the machine
        times.push(time);
        ratios.push(time / bare);
      }
    }
    return Object.fromEntries(
      homes.map(({ name, times, ratios }) => [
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
