// The way that hours take: from the search to the exported report, in the program and in a second window.
import { readFileSync } from 'node:fs';
import { chromium } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { testRepository } from '#testing/testRepository.ts';
import { fillSignIn } from '#testing/world.ts';
import { findChromium } from '../../tools/prepare.mjs';
import { openDesktop } from './openDesktop.ts';

/**
 * The title of a task that the sandbox already holds; the search, the cards, the tray and the
 * report are all matched against it.
 */
const TITLE = 'Send Kestrel the pin colours to approve';

test('a task is found, timed, committed, corrected, reported and exported', async () => {
  const site = testRepository('site');
  const desktop = await openDesktop();
  onTestFinished(desktop.end);
  const { page } = await desktop.openProgram();
  await fillSignIn(page);
  const { project_id } = desktop.sandbox.records.tasks.find(({ title }) => title === TITLE)!;
  await page.evaluate(
    ([project, path]) => window.ipc!.gitSetProjectConfig!(project!, { repos: [{ name: 'site', path: path! }] }),
    [project_id, site.folder],
  );

  // A browser apart from the program shares no session with it, so it signs in for itself. What it
  // shows later of the timer has come through the server.
  const browser = await chromium.launch({ executablePath: findChromium() });
  onTestFinished(() => browser.close());
  const second = await browser.newPage({ baseURL: desktop.sandbox.url });
  await second.goto('/login');
  await fillSignIn(second);
  await second.getByRole('button', { name: 'Timer', exact: true }).click();

  // Both windows must be listening before the timer starts, or the second could miss the news of
  // it.
  await expect.poll(() => desktop.sandbox.listening(1)).toBe(2);
  await page.keyboard.press('Control+K');
  await page.getByLabel('Search tasks').fill('pin colours');
  const found = page.getByRole('search').getByRole('listitem').filter({ hasText: TITLE });
  await found.getByRole('button', { name: 'Start timer' }).click();
  await page.getByRole('button', { name: 'Create Branch & Start Timer' }).click();
  // Takes the window as an argument, so that the same card can be acted on in one and checked in
  // the other.
  const card = (window: typeof page) =>
    window.getByRole('complementary', { name: 'Timer' }).getByRole('listitem').filter({ hasText: 'Send Kestrel the' });
  await card(second).getByRole('button', { name: 'Stop timer' }).waitFor();
  await expect.poll(async () => (await desktop.menus()).flat().join()).toContain(`▶️ [KES] ${TITLE}`);
  // The name is made of "task-", eight word characters and the title in lower case with hyphens,
  // as in task-1a2b3c4d-send-kestrel.
  await expect.poll(() => site.git('branch', '--show-current')).toMatch(/^task-\w{8}-send-kestrel/);

  // Puts a change into the repository, so that stopping the timer leads to the question for a
  // commit message.
  site.write('pins.css', 'green');
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Timer', exact: true }).click();
  await card(page).getByLabel('Note').fill('Seven greens');
  await card(page).getByRole('button', { name: 'Stop timer' }).click();
  await page.getByLabel('Commit Message').fill('Colour the pins');
  await page.getByRole('button', { name: 'Commit Changes' }).click();
  await card(second).getByRole('button', { name: 'Resume timer' }).waitFor();
  await expect.poll(() => site.git('log', '-1', '--format=%s')).toBe('WIP: Colour the pins');
  // The message of the commit is added to the note on a line of its own; what was typed before the
  // stop stays above it.
  await expect.poll(() => card(second).getByLabel('Note').inputValue()).toBe('Seven greens\nColour the pins');

  await card(page).getByRole('button', { name: /^Edit/ }).click();
  // Minutes are left alone and stand at 0, as the timer has run for less than one. The emptied
  // seconds count as 0 too, which gives 02:00:00.
  await page.getByLabel('Duration, hours', { exact: true }).fill('2');
  await page.getByLabel('Duration, seconds', { exact: true }).fill('');
  await page.getByRole('dialog').getByRole('button', { name: 'Save' }).click();
  await card(second).getByText('02:00:00').waitFor();

  await second.goto('/daily-report');
  const row = second.getByRole('row').filter({ hasText: TITLE });
  // The report shows the time as a clock and as decimal hours; the exported file below holds the
  // decimal 2.
  await row.getByText('02:00 (2)').waitFor();
  await row.getByRole('checkbox').check();
  await second.getByRole('combobox', { name: 'Bulk action' }).selectOption('Download CSV');
  // The wait for the download is set up together with the click, so that a quick one is not
  // missed.
  const [file] = await Promise.all([
    second.waitForEvent('download'),
    second.getByRole('button', { name: 'Go' }).click(),
  ]);
  // The line has to end right after the quoted title, so the title is the last column.
  expect(readFileSync(await file.path(), 'utf8')).toContain(`,2,"${TITLE}"\r\n`);
});
