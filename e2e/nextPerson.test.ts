/*
 * Checks what stays in a shared browser when one person leaves and another signs in. Each test
 * begins signed in, leaves traces or unsaved text, ends the session in some way and then looks at
 * storage, cache, page memory and the server's records. Two rules pull against each other: nothing
 * may pass to the next person, yet typed text may not vanish without a question. Requests are
 * aborted or held in the browser itself, so the tests decide when the server hears of them.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { taskId } from '#sandbox/demoIds.ts';
import { readMemory } from '#testing/readMemory.ts';
import { readStorage } from '#testing/readStorage.ts';
import { chooseLogout, fillSignIn, openWorld, signInForm, signOut, type World } from '#testing/world.ts';

/** Saves a note. */
const SAVE = '**/api/timer/save/*';

let world: World;
let page: Page;
beforeEach(async () => {
  world = await openWorld();
  page = await world.signIn();
});
afterEach(() => world.close());

/**
 * The default is read at each call, so it means the page of the running test; another tab can be
 * passed instead.
 */
const kept = (tab = page) => readStorage(tab);

/** Those of the addresses whose answers the browser gives without the server. */
const cached = (urls: readonly string[]) =>
  page.evaluate(async (asked) => {
    // The browser accepts only-if-cached just together with same-origin, and then answers from its
    // cache or not at all.
    const readCache = (url: string) => fetch(url, { cache: 'only-if-cached', mode: 'same-origin' });
    // Each miss is caught on its own; otherwise the first one would reject the whole batch.
    const answers = await Promise.all(asked.map((url) => readCache(url).catch(() => undefined)));
    return asked.filter((_url, at) => answers[at]?.ok);
  }, urls);

async function writeNote(text: string) {
  await page.getByRole('button', { name: 'Timer', exact: true }).click();
  const note = page.getByRole('textbox', { name: 'Note' }).first();
  await note.fill('');
  await note.pressSequentially(text);
}
const notesOnServer = () => world.sandbox.records.timers.map(({ notes }) => notes);

async function expire() {
  // Both are needed: with only the access tokens expired, the page could renew its session
  // unnoticed.
  world.sandbox.steering.expireAccessTokens();
  world.sandbox.steering.fail('POST auth/refresh', 401);
  await page.keyboard.press('Control+Shift+Enter');
  await page.getByText('Your session has ended.').waitFor();
}

/** In a chat that the next person doesn't take part in. */
const WORD = 'I will choose the harbour picture in the next two days.';

/**
 * Each way ends with the first tab at the sign-in form. The third signs out in a second tab, so
 * the first has to follow without being touched.
 */
const waysOut: Record<string, () => Promise<unknown>> = {
  'by the menu': () => signOut(page),
  'by an expired session': expire,
  'in another tab': async () => signOut(await world.open('/settings')),
  'by the next sign-in': () => page.goto('/login'),
};
test.each(Object.entries(waysOut))('whoever signs in next finds nothing of a person who left %s', async (_, leave) => {
  // Taken before leaving, because the token is searched for in memory afterwards. The rest pattern
  // makes a copy, which later changes to the record do not reach.
  const { user_id, ...former } = world.sandbox.records.sessions.at(-1)!;
  await page.goto('/timer-review?client=a');
  await page.getByRole('heading', { level: 1 }).waitFor();
  // Belongs to the browser and not to the person. It must still be there at the end, so leaving
  // may not simply empty the storage.
  await page.evaluate(() => localStorage.setItem('task-branch-t1', 'fix-map'));
  // Shows that there is a trace to remove; without it the later search for nothing would prove
  // nothing.
  expect(await kept()).toContain('report_filters_timer-review');
  await page.goto('/home?chat=open&dm=1');
  await page.getByLabel('Search chats').fill('Priya');
  await page.getByText(WORD).waitFor();
  const file = '/files/demo/pin-colours.png';
  await page.evaluate(async (url) => (await fetch(url)).text(), file);

  await leave();
  await signInForm(page).waitFor();
  await fillSignIn(page, 4);
  await expect.poll(() => world.sandbox.listening(4)).toBeGreaterThan(0);
  // The former person's live connection must be closed too, or their news would go on arriving in
  // this tab.
  await expect.poll(() => world.sandbox.listening(user_id)).toBe(0);
  expect(await kept()).toContain('task-branch-t1');
  expect(await kept()).not.toMatch(/report_filters|timer-review|user1@|"1 101|dm=1|Priya|harbour/);
  expect(page.url()).not.toContain('dm=');

  const asked = world.sandbox.steering.requests.filter(({ method }) => method === 'GET');
  expect(await cached([file, ...asked.map(({ url }) => url)])).toEqual([]);

  const memory = await readMemory(page);
  // A name that the second person may see has to be found first. It proves that the memory could
  // be read, so that the missing token and chat text mean something.
  expect(memory.includes('Theo Okafor')).toBe(true);
  expect([former.access_token, WORD].filter((word) => memory.includes(word))).toEqual([]);
});

test('a note that could not be saved is sent before its writer signs out, or asked about', async () => {
  // The save fails inside the browser, so the note exists only there.
  await world.context.route(SAVE, (route) => route.abort());
  await writeNote('Call the ferry company');
  const question = page.getByRole('alertdialog', { name: 'Sign out and lose what you typed?' });
  await chooseLogout(page);
  await question.getByText('“Call the ferry company”').waitFor();
  await question.getByRole('button', { name: 'Cancel' }).click();
  expect(await kept()).toContain('Call the ferry company');

  // With the way open again, signing out must first deliver the note and then clear it from
  // storage, this time without a question.
  await world.context.unroute(SAVE);
  await signOut(page);
  expect(notesOnServer()).toContain('Call the ferry company');
  expect(await kept()).not.toContain('ferry');
});

test('an expired session keeps a note for its writer, and nobody deletes it unasked', async () => {
  await world.context.route(SAVE, (route) => route.abort());
  await writeNote('Call the ferry company');
  await expire();
  await signInForm(page).getByLabel('Email').fill('user4@demo.test');
  await signInForm(page).getByLabel('Password').fill('demo-Pass1');
  await page.keyboard.press('Enter');
  const question = page.getByRole('alertdialog', { name: 'Sign in and delete what somebody else typed?' });
  // Cancelling stops the sign-in of the other person, and the note stays where it was.
  await question.getByRole('button', { name: 'Cancel' }).click();
  expect(await kept()).toContain('Call the ferry company');

  // Opened before the writer returns, because the note is sent as soon as they are signed in.
  await world.context.unroute(SAVE);
  await fillSignIn(page, 1);
  await expect.poll(notesOnServer).toContain('Call the ferry company');
});

test('what waits for a slow server is neither sent in the name of whoever signs in next, nor kept for them', async () => {
  await page.goto(`/home?task_id=${taskId(2)}`);
  const title = page.getByRole('textbox', { name: 'Title' });
  await title.waitFor();
  let held: (() => void)[] = [];
  await page.route(/\/api\/(new_task_messages|tasks\/[^/]+)$/, (route) => {
    if (route.request().method() === 'GET') return route.continue();
    // Keeps the request waiting until its function is called. Reading requests pass, so the page
    // itself goes on working.
    return void held.push(() => void route.continue());
  });
  await page.getByRole('textbox', { name: /^Message/ }).fill('Where are the pins?');
  await page.keyboard.press('Enter');
  for (const text of ['Rebuild the map', 'Rebuild the map with pins']) {
    await title.fill(text);
    await title.press('Enter');
  }
  // Three things were entered but only two requests are under way: the message and the first
  // title. The second title waits in the page for the first to be answered.
  await expect.poll(() => held.length).toBe(2);

  const other = await world.open('/settings');
  await chooseLogout(other);
  await other.getByRole('alertdialog', { name: 'and lose' }).getByRole('button', { name: 'Sign out' }).click();
  await signInForm(page).waitFor();
  let loads = 0;
  await page.route('**/*', (route) => {
    // Playwright asks the newest handler first; fallback passes everything but page loads on to
    // the one that holds requests.
    if (!route.request().isNavigationRequest()) return route.fallback();
    // Counted and left unanswered, so the old document stays alive with its waiting title while
    // somebody else signs in.
    loads++; // from a slow server
  });
  await fillSignIn(other, 4);
  await expect.poll(() => loads).toBeGreaterThan(0);
  const answered = held;
  // A fresh list separates what is released now from anything the old page might send in response.
  held = [];
  for (const go of answered) go();
  await expect.poll(() => world.sandbox.steering.received('POST new_task_messages')).toMatchObject([{ status: 200 }]);
  // That something does not happen cannot be polled for, so late requests get half a second to
  // show up.
  await other.waitForTimeout(500);
  // Still empty: the second title was not sent after the first was answered, by which time the
  // session belonged to somebody else.
  expect(held).toEqual([]);
  expect(await kept(other)).not.toContain('pins');
});
