import axe from 'axe-core';
import type { Locator, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { openWorld, type World } from '#testing/world.ts';

/** Whose colours are fixed: people and clients choose theirs, and the text on it is dark or white. */
const FIXED_COLOURS = '.tlm-avatar, .tlm-project';

let world: World;
beforeAll(async () => void (world = await openWorld()));
afterAll(() => world.close());

test.each(['Light', 'Dark'])('%s: every component is named, in order and readable', async (theme) => {
  const page = await world.open('/gallery');
  await page.getByRole('button', { name: theme, exact: true }).click();
  await page.getByRole('heading', { level: 2, name: 'Print' }).waitFor();
  expect(await findBarriers(page)).toEqual([]);
  expect(world.complaints).toEqual([]);
});

test.each([
  ['status-menu', 'Status: In Progress', 'Enter'],
  ['projects', 'Project', 'Enter'],
  ['projects', 'Select Project', 'Enter'],
  ['clients', 'Client', 'Enter'],
  ['search-picker', 'Harbour', 'Enter'],
  ['member-picker', 'Add member', 'Enter'],
  ['member-picker', 'Owner: Theo Okafor', 'Enter'],
  ['colour-picker', 'Color #009688', 'Enter'],
  ['files', 'Description of logo.png', 'Enter'],
  ['resource-viewer', 'Words we use', 'Enter'],
  ['task-titles', 'Title of the new task', '@'],
  ['text-editor', 'Write a note', 'Enter'],
])(
  '%s: what "%s" opens by keyboard can be read in both themes, and gives the focus back',
  async (section, name, key) => {
    const named = { name, exact: true };
    const page = await world.open(`/gallery/${section}`);
    const opener = page.getByRole('button', named).or(page.getByRole('combobox', named)).first();
    for (const theme of ['Light', 'Dark']) {
      await page.getByRole('button', { name: theme, exact: true }).click();
      if (key !== 'Enter') await opener.fill(''); // without what the other theme left there
      await opener.focus();
      await page.keyboard.press(key);
      const opened = page.getByRole('dialog').or(page.getByRole('listbox')).first();
      await opened.waitFor();
      expect(await findBarriers(page, opened, opener)).toEqual([]);
      await page.keyboard.press('Escape');
      await opened.waitFor({ state: 'hidden' });
      await opener.and(page.locator(':focus')).waitFor();
    }
    await page.close();
  },
);

/** What keeps somebody from reading or using the page, or the parts of it that are named, by rule and element. */
async function findBarriers(page: Page, ...parts: readonly Locator[]): Promise<string[]> {
  await page.evaluate(axe.source);
  const elements = await Promise.all(
    (parts.length > 0 ? parts : [page.locator('html')]).map((part) => part.elementHandle()),
  );
  return page.evaluate(
    async ([fixedColours, include]) => {
      // Menus stand at the end of the page, outside its landmarks: their buttons lead to them.
      const { violations } = await window.axe.run(
        { include },
        { rules: { region: { enabled: false } }, resultTypes: ['violations'] }, // naming what is right takes longest
      );
      return violations.flatMap(({ id, nodes }) =>
        nodes
          .filter(
            ({ target }) => id !== 'color-contrast' || !document.querySelector(`${target[0]}`)?.closest(fixedColours),
          )
          .map(({ target, failureSummary }) => `${id}: ${target.join(' ')}: ${failureSummary}`),
      );
    },
    [FIXED_COLOURS, elements] as const,
  );
}

declare global {
  interface Window {
    readonly axe: typeof axe;
  }
}
