// A coding agent that the program's page starts, with its real tools and the real way to the server.
import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { taskId } from '#sandbox/demoIds.ts';
import { hostAt, playCodeHosts } from '#testing/playCodeHosts.ts';
import { type TestRepository, testRepository } from '#testing/testRepository.ts';
import { fillSignIn, signOut } from '#testing/world.ts';
import { openDesktop } from './openDesktop.ts';

/** The program with an open task, whose project has these repositories, and an agent that does as the script says. */
async function openTask(repositories: readonly TestRepository[], script: string) {
  const desktop = await openDesktop();
  onTestFinished(desktop.end);
  mkdirSync(join(desktop.home, '.claude/local'), { recursive: true });
  writeFileSync(join(desktop.home, '.claude/local/claude'), `#!/bin/sh\n${script}\n`, { mode: 0o755 });
  const { page, ended } = await desktop.openProgram();
  await fillSignIn(page);

  const { title, project_id } = desktop.sandbox.records.tasks.find((task) => task.id === taskId(2))!;
  await page.evaluate(
    async ([project, repos]) => {
      await window.ipc!.gitSetProjectConfig!(project!, { repos });
      await window.ipc!.claudeSetEnabled!(true);
    },
    [project_id, repositories.map(({ name, folder }) => ({ name, path: folder }))] as const,
  );
  await page.getByText(title).first().click();
  const open = page.getByRole('dialog', { name: title });
  const execute = async () => {
    await open.getByRole('button', { name: /^Run Claude Code on this task/ }).click();
    await page.getByRole('menuitem', { name: 'Execute now' }).click();
  };
  return { ...desktop, page, ended, open, execute, title };
}

// The first one: others of a file don't get the tray.
test('an agent is at work until the person agrees to its end, and its commits stay here until they agree to publish them', async () => {
  const site = testRepository('site', undefined, 'trunk');
  playCodeHosts(site);
  hostAt('github.com', site);
  const script = `git commit --quiet --allow-empty --message "By the agent"; until [ -e "$HOME/done" ]; do sleep 0.1; done`;
  const { page, ended, open, execute, title, sandbox, home, ...desktop } = await openTask([site], script);
  const stop = open.getByRole('button', { name: /^Stop Claude Code session/ });
  const chat = () => sandbox.records.messages.filter(({ chat_id }) => chat_id === taskId(2)).at(-1)!.message;
  await execute();
  await page.getByLabel('Git Branch Name').fill('task-map');
  await page.keyboard.press('Enter');
  await stop.waitFor();

  const asked = page.waitForEvent('dialog');
  await desktop.choose(/^Quit/);
  expect((await asked).message()).toContain(`Claude is still working on "${title}".`);
  await (await asked).dismiss();
  expect(sandbox.records.taskLeases).toHaveLength(1);

  writeFileSync(join(home, 'done'), '');
  const question = page.getByRole('alertdialog', { name: "Publish Claude's commits?" });
  await question.waitFor();
  expect(chat()).toContain('on the branch "task-map" of site. They aren\'t published yet.');
  expect(site.git('ls-remote', 'origin', 'task-map')).toBe('');
  await page.reload();
  await question.getByRole('button', { name: 'Publish' }).click();
  await page.getByText('Pushed task-map of site and opened a pull request.').waitFor();
  expect(site.git('ls-remote', 'origin', 'task-map')).toContain(site.git('rev-parse', 'task-map'));

  rmSync(join(home, 'done'));
  await execute();
  await stop.waitFor();
  page.once('dialog', (question) => void question.accept());
  await desktop.choose(/^Quit/);
  expect(await ended).toBe(0);
  expect(chat()).toContain('Tallowmere was closed on the computer where it worked.');
});

test("an agent works without the person's tokens, and ends when the person signs out", async () => {
  const script = `exec '${process.execPath}' '${resolve('e2e/desktop/curiousAgent.mjs')}' "$@"`;
  const { page, open, execute, home, sandbox } = await openTask([testRepository()], script);
  const { records } = sandbox;
  sandbox.steering.expireAccessTokens(); // the page has been open for an hour
  await execute();
  await page.getByRole('button', { name: 'Create Branch & Start Claude' }).click();
  await open.getByRole('button', { name: /^Stop Claude Code session/ }).waitFor();
  await open.getByRole('button', { name: 'Close', exact: true }).click();

  const found = await vi.waitFor(() => readFileSync(join(home, 'found'), 'utf8'), 30_000);
  expect(found).toContain('Theo Okafor'); // is on the task
  expect(found).toContain('TALLOWMERE_API_TOKEN=');
  const tokens = records.sessions.flatMap(({ access_token, refresh_token }) => [access_token, refresh_token]);
  expect(tokens.filter((token) => found.includes(token))).toEqual([]);

  expect(records.taskLeases).toHaveLength(1);
  await signOut(page);
  await expect.poll(() => records.taskLeases).toEqual([]);
});

test("an agent commits to its own task's branch, and says why it failed", async () => {
  const site = testRepository('site', undefined, 'trunk');
  const api = testRepository('api', site, 'develop');
  const script = `git commit --quiet --allow-empty --message "By the agent"; echo "Credit <b>is</b> too low" >&2; exit 1`;
  const { page, execute, title, sandbox } = await openTask([site, api], script);
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  const branches = () => [site, api].map(({ git }) => git('branch', '--show-current'));
  site.write('README.md', 'half a thought');

  await execute();
  await page.getByLabel('Git Branch Name').fill('task-map');
  await page.keyboard.press('Enter');
  const question = page.getByRole('dialog', { name: 'Uncommitted Changes Detected' });
  await question.getByText('Claude starts when its branch is checked out.').waitFor();
  await press('Cancel Checkout');
  await question.waitFor({ state: 'detached' });
  expect(branches()).toEqual(['trunk', 'develop']);
  expect(sandbox.steering.received('POST tasks/<id>/lease/claim')).toEqual([]);

  await execute();
  await press('Stash & Continue');
  const reason = 'Claude Code session exited with code 1: Credit <b>is</b> too low';
  await page.getByText(`Claude has stopped working on "${title}". ${reason}`).waitFor();
  await press('Open chat');
  await page.getByRole('dialog', { name: title }).getByText(reason).waitFor();
  expect(branches()).toEqual(['task-map', 'task-map']);
  const subjects = (branch: string) => site.git('log', '--format=%s', branch);
  expect([subjects('task-map'), subjects('trunk')]).toEqual(['By the agent\nBegin', 'Begin']);
  const said = sandbox.records.messages.filter(({ chat_id }) => chat_id === taskId(2)).slice(-2);
  expect(said.map(({ message }) => /Claude [^.]+/.exec(message)![0])).toEqual([
    'Claude is working on this task',
    'Claude has stopped working on this task',
  ]);
});
