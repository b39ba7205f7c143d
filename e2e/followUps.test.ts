/*
 * Tests the follow-up list and its neighbours on the CRM page: local times and sorting, long
 * lists, putting leads back, and saving ads. `openLeads` stops at the sign-in, which lets each
 * test change records or order failures before `fillSignIn` brings the data onto the page.
 * Failures ordered from the sandbox hit one request, so the same action can be refused first and
 * succeed on the second try.
 */
import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { change } from '#sandbox/rows.ts';
import type { SandboxOptions } from '#sandbox/startSandbox.ts';
import { fillSignIn, openWorld, type World } from '#testing/world.ts';

async function openLeads(options?: SandboxOptions): Promise<{ world: World; page: Page }> {
  const world = await openWorld(options);
  // Registered at once, so that the world is closed even if a later step fails.
  onTestFinished(world.close);
  // The clock must be in place before any of the app's code runs, hence an empty page first.
  const page = await world.open('about:blank');
  if (options?.clock) await page.clock.install({ time: options.clock.now() });
  await page.goto('/crm');
  return { world, page };
}

const tab = (page: Page, name: string) => page.getByRole('tab', { name }).click();
const rowsOf = (page: Page) => page.getByRole('list', { name: 'Follow-ups' }).getByRole('listitem');
/** Milliseconds. */
const UNTIL_LUNCH = 110_000;

test('in Tokyo, leads elsewhere have their own time, which goes on and sorts them, but moves no row that is aimed at', async () => {
  // An offset rather than a fixed time, so the sandbox's clock goes on running. The start is
  // 01:28:10 on 11 November in Tokyo, which is why the cadence below starts on the 11th.
  let ahead = Date.parse('2026-11-10T16:28:10Z') - Date.now();
  const clock = { now: () => new Date(Date.now() + ahead) };
  const { world, page } = await openLeads({ clock, zone: 'Asia/Tokyo' });
  const { records } = world.sandbox;
  const set = (id: number, fields: Partial<(typeof records.leads)[number]>) =>
    change(
      records.leads,
      records.leads.find((lead) => lead.id === id)!,
      fields,
    );
  set(2, { timezone: 'America/Chicago', cadence_id: 1, cadence_started_on: '2026-11-11', passed_steps: [] });
  set(3, { timezone: 'Europe/Oslo', city: 'Oslo' });
  set(8, { phone: '+47 21 25 55 01', city: 'Bergen' });
  await fillSignIn(page);
  await tab(page, 'Follow-ups');

  const row = (name: string) => rowsOf(page).filter({ hasText: name });
  // Both names must be on drawn rows: a missing one has the index -1 and would count as first.
  const isBefore = async (one: string, other: string) => {
    const texts = await rowsOf(page).allTextContents();
    return texts.findIndex((text) => text.includes(one)) < texts.findIndex((text) => text.includes(other));
  };
  await row('Ida Holm')
    .getByText(/^5:2\d PM$/)
    .waitFor();
  expect(await row('Jonas Petri').textContent()).not.toMatch(/[AP]M|Bergen/);
  expect(await isBefore('Otto Lehmann', 'Nadia Karim')).toBe(true);

  await row('Otto Lehmann')
    .getByText(/^11:2\d AM$/)
    .hover();
  await page.getByText('good time to call · America/New_York').waitFor();
  // Server and browser keep separate clocks, so both are moved by the same amount.
  ahead += UNTIL_LUNCH;
  await page.clock.fastForward(UNTIL_LUNCH);
  await page.getByText('around lunch · America/New_York').waitFor();
  // Lunch has begun and Otto should sink, but his row is still aimed at.
  expect(await isBefore('Otto Lehmann', 'Nadia Karim')).toBe(true);

  await page.getByRole('heading', { name: 'CRM' }).hover();
  // With the mouse gone the list may sort itself, and Nadia comes first.
  await expect.poll(() => isBefore('Nadia Karim', 'Otto Lehmann')).toBe(true);
  expect(world.complaints).toEqual([]);
});

test('of 1,000 leads no more rows are drawn than of 50; a failed load is no empty list', async () => {
  const { world, page } = await openLeads({ leads: 1000 });
  world.sandbox.steering.fail('GET crm/due', 500, {}, 1);
  await fillSignIn(page);
  await tab(page, 'Follow-ups');
  await page.getByText("Couldn't load your follow-ups.").waitFor();
  expect(await rowsOf(page).count()).toBe(0);
  await page.getByRole('button', { name: 'Try again' }).click();
  await rowsOf(page).first().waitFor();
  // The full length is still announced, three digits or more, though fewer than 50 rows are in the
  // page.
  expect(await rowsOf(page).first().getAttribute('aria-setsize')).toMatch(/^\d{3,}$/);
  expect(await rowsOf(page).count()).toBeLessThan(50);
});

test('a lead is put back, unless the server refuses; "Open" leads to it', async () => {
  const { world, page } = await openLeads();
  await fillSignIn(page);
  await tab(page, 'Removed');
  const henrik = page.getByRole('listitem').filter({ hasText: 'Henrik Dahl' });
  world.sandbox.steering.fail('POST crm/leads/<id>/restore', 422, { message: 'Not today.' });
  await henrik.getByRole('button', { name: 'Put back' }).click();
  await page.getByText('Not today.').waitFor();
  // The refused lead must still be in the list, or this second click would find nothing.
  await henrik.getByRole('button', { name: 'Put back' }).click();
  await page.getByText('Henrik Dahl is back on the list.').waitFor();
  await henrik.waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Open', exact: true }).click();
  await page.getByRole('dialog').waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await tab(page, 'Follow-ups');
  await rowsOf(page).filter({ hasText: 'Henrik Dahl' }).waitFor();
});

test("an ad's picture is attached once it is saved; a refused save and a reload lose no typed headline", async () => {
  const { world, page } = await openLeads();
  const { records, steering } = world.sandbox;
  await fillSignIn(page);
  const card = page.getByRole('button', { name: /^Creatives/ });
  await card.click();
  const headline = page.getByLabel('Headline of Kiln video');
  await headline.fill('Sell between the markets.');
  // Choosing a picture saves the ad as well, so this refusal hits the save that follows the
  // upload.
  steering.fail('PUT crm/creatives', 422, { message: 'Not today.' });
  const picture = { name: 'ad.png', mimeType: 'image/png', buffer: Buffer.from(PIXEL, 'base64') };
  await page.getByLabel('Picture of Kiln video', { exact: true }).setInputFiles(picture);
  await page.getByText('Not today.').waitFor();
  // Checked once the refusal is visible; before that, a count of 0 would prove nothing.
  expect(await page.getByText('Image attached.').count()).toBe(0);

  await page.reload(); // the section opens by itself for what was left in it
  await expect.poll(() => headline.inputValue()).toBe('Sell between the markets.');
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await page.getByText('Saved Kiln video.').waitFor();
  const saved = records.creatives.find(({ name }) => name === 'Kiln video')!;
  expect(saved.headline).toBe('Sell between the markets.');
  expect(saved.image_url).toContain(`${world.sandbox.url}/`);
  const isShown = () =>
    page.getByAltText('Kiln video').evaluate((image) => image instanceof HTMLImageElement && image.naturalWidth > 0);
  await expect.poll(isShown).toBe(true);

  // The same file again, now with a save that is accepted, so this time the message must come.
  await page.getByLabel('Picture of Kiln video', { exact: true }).setInputFiles(picture);
  await page.getByText('Image attached.').waitFor();
});

/**
 * Declared after its use, which works because the tests run only once the whole module has been
 * evaluated.
 */
const PIXEL = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';
