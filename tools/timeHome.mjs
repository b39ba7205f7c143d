import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { build } from 'vite';
import { WITHOUT_OWN_PANELS } from './prepare.mjs';

const RUNS = 9;
const BUNDLE = 'dist/bench';
const BARE = 'e2e/bench/bareReact.html';

/** Milliseconds until an owner's home can be used, and until a page with nothing but React can, from the same server. */
export async function timeHome(executablePath) {
  await build({ logLevel: 'warn', build: { outDir: BUNDLE } });
  await build({ logLevel: 'warn', build: { outDir: BUNDLE, emptyOutDir: false, rolldownOptions: { input: BARE } } });
  await build({ logLevel: 'warn', mode: 'sandbox' });

  const browser = await chromium.launch({ executablePath, args: WITHOUT_OWN_PANELS });
  const folder = mkdtempSync(join(tmpdir(), 'tallowmere-'));
  const server = spawn(process.execPath, ['dist/sandbox/main.js'], {
    env: { ...process.env, PORT: '0', SNAPSHOT: join(folder, 'demo.json'), BUNDLE },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  try {
    const [said] = await once(server.stdout, 'data');
    const [url] = /http:\S+/.exec(said);
    const session = await signIn(url);
    const times = { bare: [], home: [] };
    for (let run = 0; run <= RUNS; run++) {
      const bare = await timeToUse(browser, `${url}/${BARE}`, ['button']);
      const home = await timeToUse(browser, `${url}/home`, ['[aria-label="Magic Search"]', 'main section li'], session);
      if (run === 0) continue; // the first one warms up the machine
      times.bare.push(bare);
      times.home.push(home);
    }
    return { bare: median(times.bare), home: median(times.home) };
  } finally {
    await browser.close();
    server.kill();
    await once(server, 'exit');
    rmSync(folder, { recursive: true });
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

const median = (figures) => Math.round(figures.toSorted((a, b) => a - b)[Math.floor(figures.length / 2)]);
