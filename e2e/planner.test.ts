import type { Locator, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openWorld, signIn, type World } from '#testing/world.ts';

let world: World;
let page: Page;
beforeAll(async () => {
  world = await openWorld();
  page = await world.open('/login');
  await signIn(page);
});
afterAll(() => world.close());

const day = (name: string) => page.getByRole('region', { name: new RegExp(`^${name}, `) });
const titles = (name: string) => day(name).locator('.plan-card-name').allTextContents();

/** The browser's own drag: from the title of a card to the middle of something else. */
async function drag(card: Locator, to: Locator): Promise<void> {
  const [start, end] = [(await card.boundingBox())!, (await to.boundingBox())!];
  await page.mouse.move(start.x + 30, start.y + start.height - 10);
  await page.mouse.down();
  await page.mouse.move(start.x + 40, start.y + start.height, { steps: 3 });
  await page.mouse.move(end.x + end.width / 2, end.y + end.height / 2, { steps: 5 });
  await page.mouse.up();
}

test('a task goes from the pool to a day by pointer, and on to its place by keyboard; a reload shows the same week', async () => {
  await page.goto('/my-tasks');
  await page.getByRole('button', { name: 'Week', exact: true }).click();
  await page.getByRole('button', { name: /^All/ }).click();
  const card = page.getByRole('region', { name: 'Unplanned work' }).locator('.plan-card').first();
  const title = (await card.locator('.plan-card-name').textContent())!;
  const planned = await titles('Tomorrow');

  await drag(card, day('Tomorrow').locator('.plan-day'));
  await expect.poll(() => titles('Tomorrow')).toEqual([...planned, title]);

  const menu = page.getByRole('button', { name: `Move: ${title}` });
  await menu.press('Enter');
  await page.getByRole('menuitem', { name: 'Up' }).press('Enter');
  const expected = [...planned.slice(0, -1), title, ...planned.slice(-1)];
  await expect.poll(() => titles('Tomorrow')).toEqual(expected);
  await expect.poll(() => page.evaluate(() => document.activeElement?.textContent)).toBe(title);

  await page.reload();
  await expect.poll(() => titles('Tomorrow')).toEqual(expected);
  expect(world.complaints).toEqual([]);
});
