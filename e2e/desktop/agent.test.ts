// A coding agent that the program's page starts, with its real tools and the real way to the server.
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { taskId } from '#sandbox/demoIds.ts';
import { testRepository } from '#testing/testRepository.ts';
import { fillSignIn, signOut } from '#testing/world.ts';
import { openDesktop } from './openDesktop.ts';

test("an agent works without the person's tokens, and ends when the person signs out", async () => {
  const shop = testRepository();
  const desktop = await openDesktop();
  onTestFinished(desktop.end);
  const { home, sandbox } = desktop;
  const { records } = sandbox;
  mkdirSync(join(home, '.claude/local'), { recursive: true });
  const agent = `#!/bin/sh\nexec '${process.execPath}' '${resolve('e2e/desktop/curiousAgent.mjs')}' "$@"\n`;
  writeFileSync(join(home, '.claude/local/claude'), agent, { mode: 0o755 });
  const { page } = await desktop.openProgram();
  await fillSignIn(page);

  const { title, project_id } = records.tasks.find((task) => task.id === taskId(2))!;
  await page.evaluate(
    async ([project, path]) => {
      await window.ipc!.gitSetProjectConfig!(project!, { repos: [{ name: 'shop', path: path! }] });
      await window.ipc!.claudeSetEnabled!(true);
    },
    [project_id, shop.folder],
  );
  await page.getByText(title).first().click();
  sandbox.steering.expireAccessTokens(); // the page has been open for an hour
  const open = page.getByRole('dialog', { name: title });
  await open.getByRole('button', { name: /^Run Claude Code on this task/ }).click();
  await page.getByRole('menuitem', { name: 'Execute now' }).click();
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
