/*
 * Sorts tasks in a project's long list while a search hides part of it, and checks that the hidden
 * ones keep their places. The order is read from the page before the search, under it and after it
 * is cleared; each expected order is worked out from those readings.
 */
import type { Locator, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { moveDown } from '#testing/moveDown.ts';
import { openWorld, type World } from '#testing/world.ts';

let world: World;
let page: Page;
beforeAll(async () => {
  world = await openWorld({ tasks: 300 });
  page = await world.signIn();
});
afterAll(() => world.close());

const titles = () => page.locator('[data-task-title]').allTextContents();
const handles = () => page.getByRole('button', { name: /^Drag to reorder/ });
const showing = (text: string) => page.getByText(text).waitFor();

/** From the middle of a handle to that of another. */
async function drag(from: Locator, to: Locator): Promise<void> {
  const [start, end] = [(await from.boundingBox())!, (await to.boundingBox())!];
  await page.mouse.move(start.x + 6, start.y + start.height / 2);
  await page.mouse.down();
  // A short move up within the handle starts the drag before the pointer sets out for the target.
  await page.mouse.move(start.x + 6, start.y, { steps: 3 });
  await page.mouse.move(end.x + 6, end.y + end.height / 2, { steps: 5 });
  await page.mouse.up();
}

test('a task that is moved in a filtered list, by pointer or by key, leaves all others where they stood', async () => {
  await page.goto('/projects?id=b0000001-0000-4000-8000-000000000000');
  await showing('(Showing 50 of');
  await page.locator('[data-task-title]').nth(49).waitFor(); // the list draws first what the window has room for
  const before = await titles();
  await page.getByRole('textbox', { name: 'Search' }).fill('trail');
  // A task without the searched word has to disappear first, or `found` would be read from the
  // unfiltered list.
  await page.getByText('Bridge on the Otter Loop is closed').first().waitFor({ state: 'detached' });
  const found = await titles();

  await drag(handles().nth(2), page.getByRole('heading', { level: 1 })); // out of the list: it stays
  await drag(handles().nth(3), handles().nth(1));
  // The fourth goes before the second: a, b, c, d becomes a, d, b, c. The drag to the heading just
  // before must have changed nothing, or this order would not come out.
  await expect.poll(titles).toEqual(found.toSpliced(3, 1).toSpliced(1, 0, found[3]!));
  // Two steps down take the task from the second place back to the fourth, which restores the
  // order that was found.
  await moveDown(handles().nth(1), 2);
  await expect.poll(titles).toEqual(found);
  await drag(handles().nth(0), handles().nth(1));

  await page.getByRole('button', { name: 'Clear search' }).first().click();
  const [one, other] = [before.indexOf(found[0]!), before.indexOf(found[1]!)];
  // The first two found exchange their places in the full list. If they stood at 4 and 9, those
  // two entries are swapped and every other title stays where it was.
  await expect.poll(titles).toEqual(before.with(one, found[1]!).with(other, found[0]!));
  expect(world.complaints).toEqual([]);
});
