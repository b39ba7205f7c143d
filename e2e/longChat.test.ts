/*
 * Measures a long chat from inside the browser, where functions sent there count frames, positions
 * and React's work. The two tests share one page: the first reads back to the beginning and
 * returns to the end, and the second types there. Both functions travel as source text, so they
 * may use nothing from this module.
 */
import type { Locator } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openWorld, type World } from '#testing/world.ts';

let world: World;
let chat: Locator;
let messages: Locator;
beforeAll(async () => {
  world = await openWorld();
  // Must come before the page opens, because React looks for the hook when its code loads.
  await world.context.addInitScript(countDrawings);
  const page = await world.open('/gallery/chats');
  chat = page.getByRole('heading', { name: '10,000 messages, 500 at a time' }).locator('..');
  messages = chat.getByRole('list', { name: 'Messages' });
});
afterAll(() => world.close());

test('a room with 10,000 messages opens at what is new, and is read back to its beginning without a jump', async () => {
  // True when the whole row lies within the scrolling box. A row that is in the page but not drawn
  // has no bounding box and counts as out of view.
  const isInView = async (text: string) => {
    const row = await messages.getByText(text).boundingBox();
    const box = await messages.locator('..').boundingBox();
    return row !== null && row.y > box!.y && row.y + row.height < box!.y + box!.height;
  };
  await expect.poll(() => isInView('New Messages')).toBe(true); // 200 messages before the first that came
  expect(await isInView('9300.')).toBe(true);

  const { furthest, mostRows, pages } = await messages.evaluate(readBack);
  // 10,000 messages at 500 a time are 20 pages. Two are there at the start, since the first new
  // message lies 200 before the earliest of the first page, which leaves 18. A furthest of 0 means
  // that the row didn't move by a pixel.
  expect({ furthest, pages }).toEqual({ furthest: 0, pages: 18 });
  // Shows that rows out of view are taken out again, however many messages have been loaded.
  expect(mostRows).toBeLessThan(30);
  await chat.getByText('Beginning of this conversation').waitFor();

  await chat.getByRole('button', { name: 'Jump to latest' }).click();
  await expect.poll(() => isInView('10000.')).toBe(true);
});

test('a typed letter draws no message again', async () => {
  const field = chat.getByRole('textbox');
  await field.click();
  const before = await drawings();
  await field.pressSequentially('Hello');
  expect(await drawings()).toBe(before);

  await field.press('Enter');
  await messages.getByText('Hello').waitFor();
  // Sending has to raise the count. Without this, a counter that had stopped working would pass
  // the check above.
  expect(await drawings()).toBeGreaterThan(before);
  expect(world.complaints).toEqual([]);
});

const drawings = () => chat.evaluate(() => (window as unknown as { readonly drawings: number }).drawings);

/** In the page: goes to the top again and again, and follows the first message there while older ones come above it. */
async function readBack(list: Element) {
  const box = list.parentElement!;
  // Sizes are reported last before a frame is painted, to this observer after those of the list.
  const painted = () =>
    new Promise<void>((resolve) => {
      // The callback runs before the layout of its frame, so a probe added here is reported in
      // that same frame.
      requestAnimationFrame(() => {
        const probe = document.body.appendChild(document.createElement('i'));
        const observer = new ResizeObserver(() => {
          observer.disconnect();
          probe.remove();
          resolve();
        });
        observer.observe(probe);
      });
    });

  let [furthest, mostRows, pages] = [0, 0, 0];
  // Each round loads one page of older messages, so the number of rounds is the number of pages.
  while (!box.textContent.includes('Beginning of this conversation')) {
    box.scrollTop = 0;
    const { top, bottom } = box.getBoundingClientRect();
    const isInView = (row: Element) =>
      row.getBoundingClientRect().top > top && row.getBoundingClientRect().top < bottom;
    const inView = () => [...list.querySelectorAll('article')].find(isInView);
    while (!inView()) await painted(); // the rows there are drawn after the scrolling
    // Keeps the id and not the element, because the list may draw the message in a new element.
    const { id } = inView()!;
    const place = () => document.getElementById(id)!.getBoundingClientRect().top;
    const start = place();
    // At the top, the offset stays 0 until older messages come in above and the list scrolls down
    // by their height.
    while (box.scrollTop === 0) await painted();
    // Goes on for ten frames, since rows can get their measured heights after they were first
    // placed, and a jump may last a single frame.
    for (let frame = 0; frame < 10; frame++) {
      furthest = Math.max(furthest, Math.abs(place() - start));
      mostRows = Math.max(mostRows, list.childElementCount);
      await painted();
    }
    pages++;
  }
  return { furthest, mostRows, pages };
}

/** In the page: counts what React draws within lists of messages. It tells its developer tools the same way. */
function countDrawings(): void {
  interface Fiber {
    readonly alternate: Fiber | null;
    readonly child: Fiber | null;
    readonly sibling: Fiber | null;
    readonly flags: number;
    readonly stateNode: unknown;
  }
  // The bit that React sets on a component whose own code ran. Masking with it gives 1 or 0, which
  // is added to the count as it is.
  const HAS_DRAWN = 1;
  const counted = { drawings: 0 };
  // Walks the tree after a commit. The list itself is not counted, as isWithin turns true for what
  // is below it.
  const look = (fiber: Fiber, isWithin: boolean) => {
    // React keeps the same child when it skips a subtree, and makes copies when it goes into it.
    // Without this return, flags left from earlier commits would be counted again.
    if (fiber.child === fiber.alternate?.child) return; // nothing below has changed
    for (let { child } = fiber; child; child = child.sibling) {
      if (isWithin) counted.drawings += child.flags & HAS_DRAWN;
      const isList = child.stateNode instanceof HTMLUListElement && child.stateNode.ariaLabel === 'Messages';
      look(child, isWithin || isList);
    }
  };
  // A getter, so that each reading gives the count of that moment.
  Object.defineProperty(window, 'drawings', { get: () => counted.drawings });
  Object.assign(window, {
    __REACT_DEVTOOLS_GLOBAL_HOOK__: {
      supportsFiber: true,
      // React takes the returned number as the id of its renderer.
      inject: () => 1,
      onCommitFiberRoot: (_renderer: number, root: { readonly current: Fiber }) => look(root.current, false),
      onCommitFiberUnmount: () => undefined,
    },
  });
}
