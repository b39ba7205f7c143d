// A timer is stopped in the tray while the window is minimised, on real repositories with changed files.
import { expect, onTestFinished, test } from 'vitest';
import { who } from '#sandbox/demoIds.ts';
import { readStorage } from '#testing/readStorage.ts';
import { testRepository } from '#testing/testRepository.ts';
import { fillSignIn } from '#testing/world.ts';
import { openDesktop } from './openDesktop.ts';

test('a timer stops in the tray at once; then the window comes forward with the question about the files', async () => {
  const shop = testRepository('shop', undefined, 'trunk');
  const site = testRepository('site', shop, 'trunk');
  const desktop = await openDesktop();
  onTestFinished(desktop.end);
  const { page } = await desktop.openProgram();
  await fillSignIn(page);
  const { records } = desktop.sandbox;
  const running = records.timers.find((row) => row.status === 'running' && row.company_user_id === who.mara)!;
  // Looks the row up by its id at each call, so that a check sees the present row even where a
  // change has put a new object in its place.
  const stored = () => records.timers.find((row) => row.id === running.id)!;
  const { project_id, title } = records.tasks.find((task) => task.id === running.task_id)!;
  // The title enters the pattern unescaped, so it must hold no character with a meaning in regular
  // expressions.
  const timer = new RegExp(` ${title} - `);
  const repos = [shop, site].map(({ name, folder }) => ({ name, path: folder }));
  // The function runs inside the page and sees no variables of the test, so project and
  // repositories travel as one argument.
  await page.evaluate(([project, config]) => window.ipc!.gitSetProjectConfig!(project, config), [
    project_id!,
    { repos },
  ] as const);
  // Joins the entries of the menus into one text, a line for each; the ▶️ in it tells that a timer
  // runs.
  const tray = async () => (await desktop.menus()).flat().join('\n');
  await expect.poll(tray).toContain('▶️');

  // Nothing is asked, so the window stays where it is.
  await desktop.minimizeWindow();
  await expect.poll(desktop.isWindowShown).toBe(false);
  await desktop.choose(timer, /^Stop Timer$/);
  await expect.poll(() => stored().status).toBe('paused');
  await expect.poll(tray).not.toContain('▶️');
  // Without this wait the next check could pass too early, before the search for changed files had
  // a chance to bring the window forward.
  await expect.poll(() => readStorage(page)).not.toMatch(/"\d+ (stop|ended timer) /); // it has looked for changed files
  expect(desktop.isWindowShown()).toBe(false);

  // Gives the second stop something to ask about: a new file on trunk in one repository, a new
  // file on another branch in the other, and an .env that must stay out of the commit.
  shop.write('till.ts', 'new');
  shop.write('.env', 'secret');
  site.git('switch', '--quiet', '--create', 'experiment');
  site.write('map.ts', 'new');
  await desktop.choose(timer, /^Start Timer$/);
  await expect.poll(tray).toContain('▶️');
  await desktop.choose(timer, /^Stop Timer$/);
  await expect.poll(() => stored().status).toBe('paused');
  // The window was minimised above and nothing in the test restores it, so it can only have come
  // forward by itself.
  await expect.poll(desktop.isWindowShown).toBe(true);
  const question = page.getByRole('dialog', { name: 'Commit Changes?' });
  await question.getByText('The timer has stopped. Would you like to commit').waitFor();
  for (const branch of ['trunk', 'experiment']) await question.getByText(`Target Branch: ${branch}`).waitFor();
  await question.getByText('Not committed, because it may hold secrets: .env').waitFor();
  await expect.poll(tray).not.toContain('▶️');

  await page.getByLabel('Commit Message').fill('Count the till');
  await page.getByRole('button', { name: 'Commit Changes' }).click();
  await expect.poll(() => stored().notes).toContain('Count the till');
  expect(stored().status).toBe('paused');
  // Prints the subject, an empty line and the names of the files in the commit. Comparing the
  // whole text therefore also proves that no further file, such as .env, went in.
  const lastOn = ({ git }: typeof shop, branch: string) => git('log', '-1', '--format=%s', '--name-only', branch);
  expect(lastOn(shop, 'trunk')).toBe('WIP: Count the till\n\ntill.ts');
  expect(lastOn(site, 'experiment')).toBe('WIP: Count the till\n\nmap.ts');
  // The file that was held back is still there, untracked, and nothing else is left over.
  expect(shop.git('status', '--short')).toBe('?? .env');
  expect(desktop.notifications).toEqual([]);
});
