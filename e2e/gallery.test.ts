import axe from 'axe-core';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openWorld } from './world.ts';

/** Whose colours are fixed: people and clients choose theirs, and the text on it is dark or white. */
const FIXED_COLOURS = '.tlm-avatar, .tlm-project';

test.each(['Light', 'Dark'])('%s: every component is named, in order and readable', async (theme) => {
  const world = await openWorld();
  const page = await world.open('/gallery');
  await page.getByRole('button', { name: theme, exact: true }).click();
  await page.getByRole('heading', { level: 2, name: 'Print' }).waitFor();
  expect(await findBarriers(page)).toEqual([]);
  expect(world.complaints).toEqual([]);
  await world.close();
});

/** What keeps somebody from reading or using the page, by rule and element. */
async function findBarriers(page: Page): Promise<string[]> {
  await page.evaluate(axe.source);
  return page.evaluate(async (fixedColours) => {
    const { violations } = await window.axe.run();
    return violations.flatMap(({ id, nodes }) =>
      nodes
        .filter(
          ({ target }) => id !== 'color-contrast' || !document.querySelector(`${target[0]}`)?.closest(fixedColours),
        )
        .map(({ target, failureSummary }) => `${id}: ${target.join(' ')}: ${failureSummary}`),
    );
  }, FIXED_COLOURS);
}

declare global {
  interface Window {
    readonly axe: typeof axe;
  }
}
