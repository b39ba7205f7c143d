/*
 * Prepares a signed-in page that lists one task, whose project is tied to two test repositories.
 * The repositories and settings come first, then they are offered to the browser context, and only
 * then is the page opened. The returned helpers work on that page and those repositories.
 */
import { expect, onTestFinished, vi } from 'vitest';
import { testRepository } from '#testing/testRepository.ts';
import { fillSignIn, openWorld } from '#testing/world.ts';
import { offerGit } from './gitHost.ts';

const TITLE = 'Rebuild the trail-finder map';

/** A page on which somebody has found a task, whose project has two repositories here. */
export async function openTaskWithGit() {
  const world = await openWorld();
  // Registered before anything else can fail, so the world is closed in that case too. It needs a
  // running test, so this function can't be called from outside one.
  onTestFinished(() => world.close());
  vi.spyOn(console, 'log').mockReturnValue();
  const site = testRepository('site', undefined, 'trunk');
  const api = testRepository('api', site, 'develop');
  const { project_id } = world.sandbox.records.tasks.find(({ title }) => title.startsWith(TITLE))!;
  const repos = [site, api].map(({ name, folder }) => ({ name, path: folder }));
  // The task's own project id is the key, so the entry belongs to the project of the task found
  // below.
  site.settings.set('git.projectConfigs', { [project_id!]: { repos } });
  await offerGit(world.context, site.settings);
  const page = await world.open('/login');
  await fillSignIn(page, 9);

  const results = page.getByRole('list', { name: 'Results' });
  async function findTask(): Promise<void> {
    await page.keyboard.press('Control+K');
    await page.getByLabel('Search tasks').fill('trail-finder !cri');
    await page.keyboard.press('Enter');
    await expect.poll(() => results.getByRole('listitem').count()).toBe(1); // all are listed until the search is answered
  }
  await findTask();
  return {
    world,
    page,
    site,
    api,
    findTask,
    press: (name: string) => page.getByRole('button', { name, exact: true }).click(),
    timer: (name: string) => results.getByRole('button', { name }),
    // Gives the branches of site and api in this order, read anew at each call. Git prints nothing
    // here for a detached HEAD.
    branches: () => [site, api].map(({ git }) => git('branch', '--show-current')),
  };
}
