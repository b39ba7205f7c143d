/*
 * Takes two Git repositories of one task through starting and stopping its timer, and checks in
 * the repositories what was committed, left out and pushed. The first stop goes through the
 * dialog, with one repository on a branch other than the task's and the other switched while the
 * dialog is open. The second stop commits by itself, after a setting is changed. The steps build
 * on each other, as each uses the branches and files the one before has left.
 */
import { expect, test } from 'vitest';
import { hostAt, playCodeHosts } from '#testing/playCodeHosts.ts';
import type { TestRepository } from '#testing/testRepository.ts';
import { openTaskWithGit } from './openTaskWithGit.ts';

/**
 * Asks the remote itself, so a branch counts only once it has been pushed. Of each line the part
 * behind heads/ is kept, up to the line's end.
 */
const branchesThere = ({ git }: TestRepository) =>
  [...git('ls-remote', '--heads', 'origin').matchAll(/heads\/(.*)/g)].map(([, branch]) => branch);

test('a commit goes where the person has read, no secret leaves the machine, and nothing is pushed unsaid', async () => {
  const { world, page, site, api, timer } = await openTaskWithGit();
  playCodeHosts(site);
  for (const repository of [site, api]) hostAt('github.com', repository);
  await timer('Start timer').click();
  await page.getByLabel('Git Branch Name').fill('trail-finder');
  await page.keyboard.press('Enter');
  await page.getByText("Checked out branch 'trail-finder' in all 2 repos").waitFor();

  // One repository leaves the task's branch and the other stays on it, so the dialog has to name a
  // target for each.
  site.git('switch', '--quiet', 'trunk');
  site.write('map.ts', 'new');
  site.write('.env', 'secret');
  api.write('routes.ts', 'new');
  await timer('Stop timer').click();
  const dialog = page.getByRole('dialog', { name: 'Commit Changes?' });
  const item = (name: string) => dialog.getByRole('listitem').filter({ has: page.getByText(name, { exact: true }) });
  await item('site').getByText('Target Branch: trunk').waitFor();
  await item('site').getByText("Not the task's branch, trail-finder").waitFor();
  await item('site').getByText('Not committed, because it may hold secrets: .env').waitFor();
  await item('api').getByText('Target Branch: trail-finder').waitFor();
  await dialog.getByText('Then the commits on trail-finder are pushed and a pull request is opened.').waitFor();

  api.git('switch', '--quiet', 'develop'); // in a terminal, meanwhile
  await page.getByLabel('Commit Message').fill('Draw the map');
  await page.getByRole('button', { name: 'Commit Changes' }).click();
  await dialog.getByText('Nothing was committed, because the branch has changed meanwhile in api.').waitFor();
  await item('api').getByText('Target Branch: develop').waitFor();
  api.git('switch', '--quiet', 'trail-finder');
  // The dialog still shows develop, so this press is refused too and only brings the shown branch
  // up to date. The next one commits.
  await page.getByRole('button', { name: 'Commit Changes' }).click();
  await item('api').getByText('Target Branch: trail-finder').waitFor();
  await page.getByRole('button', { name: 'Commit Changes' }).click();

  await dialog.waitFor({ state: 'detached' });
  // Git prints the subject, an empty line and then the files, so this also proves that .env is not
  // in the commit.
  expect(site.git('log', '-1', '--format=%s', '--name-only', 'trunk')).toBe('WIP: Draw the map\n\nmap.ts');
  expect(site.git('status', '--short')).toBe('?? .env');
  await expect.poll(() => branchesThere(api)).toEqual(['develop', 'trail-finder']);
  // The parent of the new local commit is still the tip on the remote's side: the commit on trunk
  // was not pushed.
  expect(site.git('rev-parse', 'origin/trunk')).toBe(site.git('rev-parse', 'trunk~'));

  // The `.env` is neither in the way of the next start, nor is anybody asked about it again.
  site.settings.set('git.timerStopBehavior', 'auto-commit');
  await timer('Start timer').click();
  // Starting the timer has brought this repository from trunk to the task's branch, with the
  // untracked .env still lying there.
  await expect.poll(() => site.git('branch', '--show-current')).toBe('trail-finder');
  site.write('map.ts', 'newer');
  await timer('Stop timer').click();
  await page.getByText('Committed 1 file to trail-finder in site. Left out: site/.env.').waitFor();
  await page.getByText('Pushed trail-finder of site and opened a pull request.').waitFor();
  expect(site.git('status', '--short')).toBe('?? .env');
  expect(world.complaints).toEqual([]);
});
