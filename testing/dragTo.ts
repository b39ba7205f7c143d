import type { Locator } from 'playwright-core';

/** Takes a card by its upper left part and drops it on a column, as a mouse does it. */
export async function dragTo(card: Locator, column: Locator): Promise<void> {
  const { mouse } = card.page();
  const [start, end] = [(await card.boundingBox())!, (await column.boundingBox())!];
  await mouse.move(start.x + 40, start.y + 15);
  await mouse.down();
  await mouse.move(end.x + 100, end.y + 100, { steps: 10 });
  await mouse.up();
}
