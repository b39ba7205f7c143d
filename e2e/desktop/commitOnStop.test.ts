// A timer is stopped through the dialog that deals with its project's changed files, on a real repository.
import { expect, onTestFinished, test } from 'vitest';
import { buildTaskBranchName } from '#core/desktop/buildTaskBranchName.ts';
import { who } from '#sandbox/demoIds.ts';
import { hostAt, playCodeHosts } from '#testing/playCodeHosts.ts';
import { testRepository } from '#testing/testRepository.ts';
import { fillSignIn } from '#testing/world.ts';
import { openDesktop } from './openDesktop.ts';

/** The program with a running timer on a task whose repository has changed files. */
async function openWithChanges(files: Readonly<Record<string, string>>) {
  const shop = testRepository();
  playCodeHosts(shop);
  hostAt('bitbucket.org', shop);
  for (const [path, text] of Object.entries(files)) shop.write(path, text);

  let ahead = 0;
  const clock = { now: () => new Date(Date.now() + ahead * 1000) };
  const desktop = await openDesktop(undefined, { clock });
  onTestFinished(desktop.end);
  const program = await desktop.openProgram();
  const { page } = program;
  await fillSignIn(page);
  const { records } = desktop.sandbox;
  const running = records.timers.find((row) => row.status === 'running' && row.company_user_id === who.mara)!;
  const { project_id, title } = records.tasks.find((task) => task.id === running.task_id)!;
  const branch = buildTaskBranchName(running.task_id!, title);
  shop.git('switch', '--quiet', '--create', branch);
  await page.evaluate(
    ([project, path]) => window.ipc!.gitSetProjectConfig!(project!, { repos: [{ name: 'shop', path: path! }] }),
    [project_id, shop.folder],
  );
  await page.getByText('Updated just now').waitFor(); // a page that grows while it loads may move what is above it
  const stored = () => records.timers.find((row) => row.id === running.id)!;
  const pass = (seconds: number) => void (ahead += seconds);
  return { shop, branch, desktop, program, page, running, stored, pass };
}

test('a timer stops with one file committed, one ignored and one discarded', async () => {
  const files = { 'done.ts': 'new', 'draft.ts': 'new', 'README.md': 'a slip' };
  const { shop, page, running, stored } = await openWithChanges(files);
  await page.getByRole('button', { name: 'Stop timer' }).click();
  await page.getByRole('button', { name: 'Files of shop' }).click();
  const choose = (file: string, action: string) =>
    page.getByRole('group', { name: file }).getByRole('button', { name: action }).click();
  await choose('draft.ts', 'Ignore');
  await choose('README.md', 'Discard');
  await page.getByLabel('Commit Message').fill('Count the till');
  await page.getByRole('button', { name: 'Commit Changes' }).click();

  expect(stored().status).toBe('paused');
  await expect.poll(() => stored().notes).toBe(`${running.notes}\nCount the till`);
  expect(shop.git('log', '-1', '--format=%s', '--name-only')).toBe('WIP: Count the till\n\ndone.ts');
  expect(shop.git('status', '--short')).toBe('?? draft.ts');
  expect(shop.read('README.md')).toBe('# shop\n');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
});

test('a timer stops before anybody answers; the question comes again with each page, and the push is done by the next program', async () => {
  const opened = await openWithChanges({ 'done.ts': 'new' });
  const { shop, branch, desktop, program, page, running, stored, pass } = opened;
  const worked = (Date.now() - Date.parse(`${running.restarted_at}Z`)) / 1000;
  await page.getByRole('button', { name: 'Stop timer' }).click();
  await page.getByLabel('Commit Message').waitFor();
  expect(stored().status).toBe('paused');
  pass(15 * 3600);
  await page.reload();
  await page.getByLabel('Commit Message').waitFor();
  program.kill();
  await program.ended;

  const next = await desktop.openProgram();
  await next.page.getByLabel('Commit Message').fill('Count the till');
  await next.page.getByRole('button', { name: 'Commit Changes' }).click();
  await next.page.getByRole('dialog').waitFor({ state: 'detached' });
  next.kill(); // right after the answer
  await next.ended;
  expect(shop.git('log', '-1', '--format=%s')).toBe('WIP: Count the till');
  expect(shop.git('ls-remote', '--heads', 'origin', branch)).toBe('');

  await desktop.openProgram();
  await expect.poll(() => shop.git('ls-remote', '--heads', 'origin', branch)).toContain(shop.git('rev-parse', 'HEAD'));
  await expect.poll(() => stored().notes).toBe(`${running.notes}\nCount the till`);
  expect(Math.abs(stored().duration - running.duration - worked)).toBeLessThan(60);
});
