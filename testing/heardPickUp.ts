import type { Page } from 'playwright-core';

/** Resolves when arrow keys move what the space bar has picked up: that is announced a moment before. */
export const heardPickUp = (page: Page): Promise<void> =>
  page.evaluate(
    () => new Promise<void>((done) => requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(done)))),
  );
