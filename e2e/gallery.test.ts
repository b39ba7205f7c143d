/*
 * Runs the component gallery through `findBarriers` in both themes, first as a whole page and then
 * for what each listed control opens by keyboard. One world serves the whole file, so its list of
 * complaints grows across the tests, and the keyboard tests close their own page at the end.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { findBarriers } from '#testing/findBarriers.ts';
import { openWorld, type World } from '#testing/world.ts';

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

// Each row gives the gallery section, the accessible name of the control and the key that opens
// it. With "@" the control is a text field, and the typed character brings up the suggestions.
test.each([
  ['menus', 'Actions: Invoice 2043', 'Enter'],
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
  ['form-dialogs', 'Edit contract', 'Enter'],
  ['invoice-dialogs', 'Edit invoice settings', 'Enter'],
  ['imports', 'Import Projects', 'Enter'],
  ['task-titles', 'Title of the new task', '@'],
  ['text-editor', 'Write a note', 'Enter'],
])(
  '%s: what "%s" opens by keyboard can be read in both themes, and gives the focus back',
  async (section, name, key) => {
    const named = { name, exact: true };
    const page = await world.open(`/gallery/${section}`);
    // The control may be a button or a combobox; `exact` keeps "Project" from matching "Select
    // Project".
    const opener = page.getByRole('button', named).or(page.getByRole('combobox', named)).first();
    for (const theme of ['Light', 'Dark']) {
      await page.getByRole('button', { name: theme, exact: true }).click();
      if (key !== 'Enter') await opener.fill(''); // without what the other theme left there
      await opener.focus();
      await page.keyboard.press(key);
      const opened = page.getByRole('dialog').or(page.getByRole('listbox')).or(page.getByRole('menu')).first();
      await opened.waitFor();
      expect(await findBarriers(page, opened, opener)).toEqual([]);
      await page.keyboard.press('Escape');
      await opened.waitFor({ state: 'hidden' });
      // The focus must be back on the control before the next round, and not merely somewhere on
      // the page.
      await opener.and(page.locator(':focus')).waitFor();
    }
    await page.close();
  },
);
