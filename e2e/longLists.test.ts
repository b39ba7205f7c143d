/*
 * Checks lists that draw just part of their rows, with real focus, pointer and wheel input on one
 * shared page. The first test looks at which rows stay in the document, the second at whether a
 * message keeps its place while the list grows at both ends.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openWorld, type World } from '#testing/world.ts';

let world: World;
let page: Page;
beforeAll(async () => {
  world = await openWorld();
  page = await world.open('/gallery/long-lists');
});
afterAll(() => world.close());

test('of 10,000 rows those in view are drawn, and the ones with the focus and under the pressed pointer', async () => {
  const rows = page.getByRole('list', { name: 'Files' }).getByRole('listitem');
  const row = (id: number) => rows.filter({ has: page.getByLabel(`File ${id}`, { exact: true }) });
  await page.getByLabel('File 2', { exact: true }).focus();
  await row(3).hover();
  await page.mouse.down();
  // Scrolls again at each poll, as the rows' real heights may put the end further away than one
  // turn of the wheel.
  await expect
    .poll(async () => {
      await page.mouse.wheel(0, 100_000);
      return row(9999).isVisible();
    })
    .toBe(true);
  await page.mouse.up();
  expect(await rows.count()).toBeLessThan(20);
  // Row 2 has had the focus and row 3 the pointer. Row 4, their neighbour, has neither and is
  // gone, so the first two weren't kept for being near the top.
  expect([await row(2).count(), await row(3).count(), await row(4).count()]).toEqual([1, 1, 0]);
});

test('a conversation opens at its end, and what is read stays in place while others come before and after it', async () => {
  const messages = page.getByRole('list', { name: 'Messages' });
  // Gives the top edge of a message, or undefined when it is not drawn.
  const heightOf = async (id: number) => (await messages.getByText(`${id}`, { exact: true }).boundingBox())?.y;
  const { y, height } = (await messages.locator('..').boundingBox())!;
  // The list starts with 40 messages, 10,000 to 10,039, so this is the last.
  expect(await heightOf(10_039)).toBeLessThan(y + height);

  await messages.hover();
  await expect
    .poll(async () => {
      await page.mouse.wheel(0, -10_000);
      return heightOf(10_000);
    })
    .toBeGreaterThan(y);
  const read = await heightOf(10_000);
  for (const [press, listed] of [
    ['Load 40 older', 80],
    ['Load 40 older', 120], // no longer drawn whole
    ['Add a message', 121],
  ] as const) {
    await page.getByRole('button', { name: press }).click();
    await page.getByText(`${listed} messages`).waitFor();
    // With 0 digits, toBeCloseTo allows less than half a pixel of difference.
    expect(await heightOf(10_000)).toBeCloseTo(read!, 0);
  }
  expect(world.complaints).toEqual([]);
});
