// A timer is stopped through the dialog that deals with its project's changed files, on a real repository.
import { expect, onTestFinished, test } from 'vitest';
import { who } from '#sandbox/demoIds.ts';
import { testRepository } from '#testing/testRepository.ts';
import { fillSignIn } from '#testing/world.ts';
import { openDesktop } from './openDesktop.ts';

test('a timer stops with one file committed, one ignored and one discarded', async () => {
  const shop = testRepository();
  shop.git('config', 'user.name', 'Ada'); // the program has a home folder of its own
  shop.git('config', 'user.email', 'ada@demo.test');
  for (const path of ['done.ts', 'draft.ts']) shop.write(path, 'new');
  shop.write('README.md', 'a slip');

  const desktop = await openDesktop();
  onTestFinished(desktop.end);
  const { page } = await desktop.openProgram();
  await fillSignIn(page);
  const { records } = desktop.sandbox;
  const running = records.timers.find((row) => row.status === 'running' && row.company_user_id === who.mara)!;
  const { id, task_id, notes } = running;
  const { project_id } = records.tasks.find((task) => task.id === task_id)!;
  await page.evaluate(
    ([project, path]) => window.ipc!.gitSetProjectConfig!(project!, { repos: [{ name: 'shop', path: path! }] }),
    [project_id, shop.folder],
  );

  await page.getByText('Updated just now').waitFor(); // a page that grows while it loads may move what is above it
  await page.getByRole('button', { name: 'Stop timer' }).click();
  await page.getByRole('button', { name: 'Files of shop' }).click();
  const choose = (file: string, action: string) =>
    page.getByRole('group', { name: file }).getByRole('button', { name: action }).click();
  await choose('draft.ts', 'Ignore');
  await choose('README.md', 'Discard');
  await page.getByLabel('Commit Message').fill('Count the till');
  await page.getByRole('button', { name: 'Commit Changes' }).click();

  const stored = () => records.timers.find((row) => row.id === id)!;
  await expect.poll(() => stored().status).toBe('paused');
  expect(stored().notes).toBe(`${notes}\nCount the till`);
  expect(shop.git('log', '-1', '--format=%s', '--name-only')).toBe('WIP: Count the till\n\ndone.ts');
  expect(shop.git('status', '--short')).toBe('?? draft.ts');
  expect(shop.read('README.md')).toBe('# shop\n');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
});
