import { expect, test, vi } from 'vitest';
import { change } from '#sandbox/rows.ts';
import { hostAt, playCodeHosts } from '#testing/playCodeHosts.ts';
import { readStorage } from '#testing/readStorage.ts';
import { openTaskWithGit } from './openTaskWithGit.ts';

test("the first start asks for the task's branch, and all repositories change to it", async () => {
  const { world, page, site, press, timer, branches } = await openTaskWithGit();
  await timer('Start timer').click();
  const field = page.getByLabel('Git Branch Name');
  expect(await field.inputValue()).toMatch(/^task-[0-9a-f]{8}-rebuild-the-trail-finder-map/);
  await page.keyboard.press('Escape');
  await timer('Start timer').and(page.locator('[aria-busy=false]:focus')).waitFor();
  expect(world.sandbox.steering.received('POST timer/start-project-timer')).toEqual([]);

  await page.keyboard.press('Enter');
  await field.fill('trail finder');
  await page.keyboard.press('Enter');
  await page.getByText('Git takes no such name.').waitFor();
  await field.fill(' trail-finder ');
  await page.keyboard.press('Enter');
  const toast = page.locator('.tlm-toast', { hasText: "Checked out branch 'trail-finder' in all 2 repos" });
  await toast.getByRole('button', { name: 'Close' }).evaluate((button: HTMLElement) => button.click());
  await toast.waitFor({ state: 'detached' });
  await timer('Stop timer').waitFor();
  expect(branches()).toEqual(['trail-finder', 'trail-finder']);

  await timer('Stop timer').click();
  await expect.poll(() => readStorage(page)).not.toMatch(/"\d+ (stop|ended timer|promised push) /); // it has looked for changed files
  site.git('switch', '--quiet', '--detach');
  site.git('commit', '--quiet', '--allow-empty', '--message', 'On no branch');
  const kept = `kept-${site.git('rev-parse', 'HEAD').slice(0, 8)}`;
  site.write('README.md', 'half a thought');
  await timer('Start timer').click(); // on the remembered branch
  await page.getByRole('dialog', { name: 'Uncommitted Changes Detected' }).waitFor();
  await press('Stash & Continue');
  await toast.waitFor();
  await page.getByText('Stashed in site. `git stash pop` brings them back.').waitFor();
  site.git('stash', 'pop');
  expect(site.read('README.md')).toBe('half a thought');
  await page.getByText(`Commits made on no branch are kept in "${kept}".`).waitFor();
  expect(branches()).toEqual(['trail-finder', 'trail-finder']);
  expect(world.complaints).toEqual([]);
});

test('what stands in the way is resolved in each repository, and the timer runs all the while', async () => {
  const { world, page, site, api, press, timer, branches } = await openTaskWithGit();
  site.settings.set('git.timerStopBehavior', 'leave-as-is');
  site.write('README.md', 'half a thought');
  site.write('.env', 'secret');
  api.write('README.md', 'a mistake');
  api.write('notes.txt', 'more of it');
  api.write('prod.env', 'secret');
  await timer('Start timer').click();
  await press('Create Branch & Start Timer');
  await timer('Stop timer').waitFor();
  const dialog = page.getByRole('dialog', { name: 'Git Checkout Failed' });
  const item = (name: string) => dialog.getByRole('listitem').filter({ has: page.getByRole('heading', { name }) });
  await dialog.getByText('0 of 2 repos resolved').waitFor();
  await dialog.getByText('The timer is running, whatever you choose here.').waitFor();
  await item('site').getByRole('button', { name: 'Retry', exact: true }).click();
  await item('site').getByText('Processing...').waitFor({ state: 'hidden' });
  await dialog.getByText('0 of 2 repos resolved').waitFor();

  await item('site').getByRole('button', { name: 'Stash & Retry' }).click();
  await dialog.getByText('1 of 2 repos resolved').waitFor();
  expect(site.git('stash', 'list')).toContain('Selective stash');
  await page.getByText('Stashed in site. `git stash pop` brings them back.').waitFor();
  expect(api.read('README.md')).toBe('a mistake');

  await item('api').getByRole('button', { name: 'Force Checkout' }).click();
  const question = page.getByRole('alertdialog', { name: 'Discard the changes in api?' });
  await question.getByText('notes.txt').waitFor();
  expect(await question.getByText('prod.env').count()).toBe(0);
  await question.getByRole('button', { name: 'Cancel' }).click();
  expect(api.read('notes.txt')).toBe('more of it');
  await item('api').getByRole('button', { name: 'Force Checkout' }).click();
  await press('Discard changes');
  await dialog.getByText('All repositories resolved!').waitFor();
  await press('Proceed');
  await page.getByText(/^Checked out branch 'task-.*' in all 2 repos$/).waitFor();
  expect(branches()).toEqual([expect.stringMatching(/^task-/), expect.stringMatching(/^task-/)]);
  expect([site, api].map(({ git }) => git('status', '--short'))).toEqual(['?? .env', '?? prod.env']);
  expect(world.complaints).toEqual([]);
});

test('what a stop pushes is told, and what it could not, once until the program starts anew', async () => {
  const { world, page, site, api, findTask, timer, branches } = await openTaskWithGit();
  playCodeHosts(site);
  hostAt('github.com', site);
  site.settings.set('git.timerStopBehavior', 'leave-as-is');
  vi.stubEnv('GH_REFUSES', '--version');
  const message = (text: string) => page.locator('.tlm-toast', { hasText: text });
  const stop = async () => {
    await timer('Stop timer').click();
    await timer('Start timer').waitFor();
  };

  await timer('Start timer').click();
  await page.getByLabel('Git Branch Name').fill('trail-finder');
  await page.keyboard.press('Enter');
  await timer('Stop timer').waitFor();
  await expect.poll(branches).toEqual(['trail-finder', 'trail-finder']);
  for (const repository of [site, api]) repository.commit('map.txt');
  site.write('.env', 'secret');
  api.git('remote', 'remove', 'origin');
  vi.spyOn(console, 'error').mockReturnValue(); // it is noted, too
  await stop();
  await message("Couldn't open a pull request for site. GitHub CLI (gh) not installed.").waitFor();
  await message("Couldn't open a pull request for api. The repository has no remote.").waitFor();
  expect(site.git('ls-remote', '--heads', 'origin')).not.toContain('trail-finder');

  await page.reload();
  await page.getByRole('heading', { level: 1 }).first().waitFor();
  await findTask();
  await timer('Start timer').click();
  await timer('Stop timer').waitFor();
  vi.stubEnv('GH_REFUSES', undefined);
  await stop();
  const published = message('Pushed trail-finder of site and opened a pull request.');
  await published.waitFor();
  expect(await message("Couldn't").count()).toBe(0);
  const files = site.git('--git-dir', site.remote, 'ls-tree', '--name-only', 'trail-finder');
  expect(files.split('\n')).toEqual(['README.md', 'map.txt']);
  await world.context.route('https://github.com/**', (route) => route.fulfill({ body: 'The pull request' }));
  const opened = world.context.waitForEvent('page');
  await published.getByRole('button', { name: 'Open' }).click();
  await (await opened).waitForURL('https://github.com/tallow/site/pull/1');
  expect(world.complaints).toEqual([]);
});

test('after a break, "Resume" in the drawer brings back the branch that the stop took away; a new timer asks about its files', async () => {
  const { world, page, site, api, timer, branches } = await openTaskWithGit();
  playCodeHosts(site);
  for (const repository of [site, api]) hostAt('github.com', repository);
  await timer('Start timer').click();
  await page.getByLabel('Git Branch Name').fill('trail-finder');
  await page.keyboard.press('Enter');
  await expect.poll(branches).toEqual(['trail-finder', 'trail-finder']);
  await timer('Stop timer').click();
  await expect.poll(branches).toEqual(['trunk', 'develop']);

  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Timer', exact: true }).click();
  await page.getByRole('button', { name: /^Resume timer: Rebuild/ }).click();
  await expect.poll(branches).toEqual(['trail-finder', 'trail-finder']);

  site.write('README.md', 'half a thought');
  await page.getByRole('button', { name: 'Start New Timer' }).click();
  await page.keyboard.type('Called the ferry company about the timetable', { delay: 40 }); // the question waits for it
  await page.getByLabel('Commit Message').fill('Sketch the map');
  const running = world.sandbox.records.timers.at(-1)!;
  expect(running).toMatchObject({ status: 'running', notes: 'Called the ferry company about the timetable' });
  await page.keyboard.press('Control+Enter');
  await expect.poll(() => site.git('log', '-1', '--format=%s', 'trail-finder')).toBe('WIP: Sketch the map');
  expect(world.complaints).toEqual([]);
});

test('the next task is timed at once; its branch waits for an answer about the changes, also over a reload', async () => {
  const { world, page, site, press, timer, branches } = await openTaskWithGit();
  const { tasks, timers } = world.sandbox.records;
  await timer('Start timer').click();
  await page.getByLabel('Git Branch Name').fill('trail-finder');
  await page.keyboard.press('Enter');
  await page.getByText("Checked out branch 'trail-finder' in all 2 repos").waitFor();
  site.write('map.ts', 'new');

  const first = tasks.find(({ id }) => id === timers.at(-1)!.task_id)!;
  const next = tasks.find(({ id, project_id }) => project_id === first.project_id && id !== first.id)!;
  change(tasks, first, { title: 'Draw the map' });
  change(tasks, next, { ...first, id: next.id, title: 'Colour the pins' });
  await page.getByLabel('Search tasks').fill('Colour the pins');
  await page.keyboard.press('Enter');
  await timer('Start timer').click();
  await page.getByLabel('Git Branch Name').fill('pins');
  await page.keyboard.press('Enter');
  const question = page.getByRole('dialog', { name: 'Commit Changes from Previous Task?' });
  await question.waitFor();
  expect(timers.slice(-2).map(({ status }) => status)).toEqual(['paused', 'running']);
  await page.reload();
  await question.waitFor();
  expect(branches()).toEqual(['trail-finder', 'trail-finder']);
  await page.getByLabel('Commit Message').fill('Draw the map');
  await press('Commit & Continue');
  await expect.poll(branches).toEqual(['pins', 'pins']);
  expect(site.git('log', '--format=%s', 'trunk..trail-finder')).toBe('WIP: Draw the map');
  expect(site.git('log', '--format=%s', 'trunk..pins')).toBe('');
  expect(world.complaints).toEqual([]);
});
