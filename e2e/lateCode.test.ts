// The connection is lost in a page's first second, when part of its code hasn't come.
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { taskId } from '#sandbox/demoIds.ts';
import { openWorld, signIn, type World } from '#testing/world.ts';

/** In the code that draws messages. */
const OF_TOASTS = 'Toastify__';

/**
 * Ends in a list, so text that wrongly joined the old one would show up as part of its last item.
 */
const OLD = '<p>The choice should live in the address.</p><ul><li>Reload the page</li></ul>';

let world: World;
let page: Page;
/**
 * The route handlers read this at each request, so one assignment changes the answer for all later
 * ones.
 */
let isReachable: boolean;
beforeEach(async () => {
  world = await openWorld();
  page = await world.context.newPage();
  isReachable = false;
  // Has to be in place before a test opens its first address, or the editor's code could arrive
  // before it is held back.
  await page.route('**/LoadedEditor*.js', (route) => (isReachable ? route.continue() : route.abort()));
});
afterEach(() => world.close());

/**
 * The flag is set before the event. The page asks for the code again when it hears that it is
 * online, and with the flag still false that request would be aborted too.
 */
async function reconnect(): Promise<void> {
  isReachable = true;
  await page.evaluate(() => window.dispatchEvent(new Event('online')));
}

test('who writes below an old text goes on in the editor, in the middle of a word', async () => {
  const task = () => world.sandbox.records.tasks.find(({ id }) => id === taskId(7))!;
  // Changes the stored task before the page is opened, so that the page loads this text.
  Object.assign(task(), { detail: OLD });
  await signIn(page, 1, `/share/task/${taskId(7)}`);
  const section = page.locator('#task-section-details');
  const { keyboard } = page;
  await section.getByText('Reload the page').click();
  await keyboard.type('Is <b> right?\n\nNo, see');

  // An input method composes a word.
  const browser = await page.context().newCDPSession(page);
  await browser.send('Input.imeSetComposition', { text: 'ni hao', selectionStart: 6, selectionEnd: 6 });
  // The wait is set up before reconnecting, because a response that came in between would be
  // missed.
  const loaded = page.waitForResponse('**/LoadedEditor*.js');
  await reconnect();
  await (await loaded).finished();
  await page.waitForTimeout(300); // nothing may happen
  // Ends the composition: the committed characters take the place of "ni hao". The editor's code
  // has been there for a while by now, and swapping the field earlier would have broken the word
  // off.
  await browser.send('Input.insertText', { text: '你好' });
  const text = section.locator('[contenteditable]');
  await text.waitFor();
  await keyboard.type('!');
  const html = () => text.evaluate((element) => (element as { editor?: { getHTML: () => string } }).editor!.getHTML());
  // The old markup stands unchanged in front. Each typed line is a paragraph, the blank line an
  // empty one, and the typed "<b>" is escaped as text.
  await expect.poll(html).toBe(`${OLD}<p>Is &lt;b&gt; right?</p><p></p><p>No, see你好!</p>`);

  await keyboard.press('ControlOrMeta+Enter');
  await expect.poll(() => task().detail).toContain('No, see你好!');
  // Nine steps may be more than there are to undo. That the old text is still there afterwards
  // shows that its arrival in the editor is no step of its own.
  for (let steps = 0; steps < 9; steps++) await keyboard.press('ControlOrMeta+z');
  expect(await html()).toBe(OLD);
});

test('who presses into the text in the moment in which the editor comes writes there', async () => {
  await page.goto('/gallery/text-editor');
  const description = page.locator('.tlm-editor').first();
  await description.getByText('To reproduce').hover();
  // The button stays down while the editor takes the place of the plain text, and comes up on what
  // is there by then. The press and the release may thus meet different elements.
  await page.mouse.down();
  const loaded = page.waitForResponse('**/LoadedEditor*.js');
  await reconnect();
  await (await loaded).finished();
  await page.locator('.ProseMirror').first().waitFor(); // of the other fields
  await page.mouse.up();
  await page.keyboard.type('New');
  await description.locator('.ProseMirror').getByText('New', { exact: true }).waitFor();
});

test('a new task has its description, though the editor never comes', async () => {
  await signIn(page);
  await page.getByRole('button', { name: 'Add Task', exact: true }).click();
  const dialog = page.getByRole('dialog', { name: 'New Task' });
  // The stored title is looked up below as "Print a card", so the last word must have been taken
  // out of it.
  await dialog.getByRole('combobox', { name: 'Task Title' }).fill('Print a card :KES ');
  await dialog.getByRole('textbox', { name: 'Write task description...' }).focus();
  await page.keyboard.type('On A6\nTwo-sided');
  await dialog.getByText("The editor didn't load.").waitFor();
  await dialog.getByRole('button', { name: 'Create' }).click();
  await dialog.waitFor({ state: 'detached' });
  const created = world.sandbox.records.tasks.find(({ title }) => title === 'Print a card');
  // Two typed lines become two paragraphs, though plain typing is all there was to make them from.
  expect(created?.detail).toBe('<p>On A6</p><p>Two-sided</p>');
});

test('a refused change is told once the code is there that draws messages, and the line of drawers stays', async () => {
  // Playwright asks the route that was added last first, so for scripts under assets this handler
  // decides and not the one from beforeEach.
  await page.route('**/assets/*.js', async (route) => {
    const response = await route.fetch();
    // Looks into the fetched script, since the name of a bundle needn't tell what is in it.
    const isLost = !isReachable && (await response.text()).includes(OF_TOASTS);
    await (isLost ? route.abort() : route.fulfill({ response }));
  });
  await signIn(page, 1, '/projects');
  world.sandbox.steering.fail('PUT tasks/<id>', 500);
  await page
    .getByRole('button', { name: /^Status: / })
    .nth(1)
    .click(); // after that of a new task
  await page.getByRole('option', { name: 'On Hold' }).click();
  // Without this wait, the count of zero below could be taken before the change was even sent.
  await expect.poll(() => world.sandbox.steering.received('PUT tasks/<id>')).toHaveLength(1);
  const toasts = page.locator('.tlm-toast');
  expect(await toasts.count()).toBe(0);
  expect(await page.locator('.tlm-drawer-tab').count()).toBe(5);
  await reconnect();
  // A locator's wait is strict, so two messages for the one refusal would fail here.
  await toasts.waitFor();
});
