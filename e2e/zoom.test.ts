import { afterEach, expect, test } from 'vitest';
import { findBarriers } from '#testing/findBarriers.ts';
import { openWorld, signIn, type World } from '#testing/world.ts';

let world: World;
afterEach(() => world.close());

test('at 400 % every page of the menu fits and can be read, and a timer is corrected', async () => {
  world = await openWorld();
  const page = await world.open('/login');
  await page.setViewportSize({ width: 320, height: 256 }); // what is left of 1280 × 1024
  await signIn(page);
  const menu = page.getByRole('button', { name: 'Menu', exact: true });
  const links = page.getByRole('menu', { name: 'Menu' }).locator('a');
  await menu.click();
  const titles = await links.allTextContents();
  await page.keyboard.press('Escape');
  const shownTitle = async () => (await page.title()).replace(/^\(\d+\) /, ''); // without the unread messages
  for (const title of titles) {
    await menu.click();
    const link = links.filter({ hasText: title });
    const path = (await link.getAttribute('href'))!;
    const [before, isThere] = [await shownTitle(), new URL(page.url()).pathname === path];
    await link.click();
    await page.waitForURL(`**${path}`);
    if (!isThere) await expect.poll(shownTitle).not.toBe(before); // until its code is there the former page stays
    const main = page.getByRole('main');
    const width = await page.evaluate(() => document.documentElement.scrollWidth);
    expect({ title, width, barriers: await findBarriers(page, main) }).toEqual({ title, width: 320, barriers: [] });
  }

  await page.getByRole('button', { name: 'Timer', exact: true }).click();
  const drawer = page.getByRole('dialog', { name: 'Timers' });
  const stop = page.getByRole('button', { name: /^Stop timer/ });
  const card = drawer.getByRole('article').filter({ has: stop });
  await expect.poll(async () => (await card.locator(stop).boundingBox())?.y).toBeLessThan(200);
  await card.getByRole('button', { name: /^Edit/ }).click();
  const dialog = page.getByRole('dialog', { name: 'Edit Timer' });
  await dialog.getByLabel('Invoice Notes').fill('Two maps');
  await dialog.getByRole('button', { name: 'Save' }).click();
  await dialog.waitFor({ state: 'hidden' });
  await drawer.getByRole('button', { name: 'Close' }).click();

  await page.mouse.wheel(0, 200);
  await expect.poll(async () => (await menu.boundingBox())!.y).toBeLessThan(0); // the page has the window to itself
  expect(world.complaints).toEqual([]);
});
