import { expect, test } from 'vitest';
import { testRepository } from '#testing/testRepository.ts';
import { detectDefaultBranch } from './detectDefaultBranch.ts';

test('the branch that others start from is the one that the remote names, else the usual one that there is', async () => {
  const { folder, git } = testRepository();
  git('push', '--quiet', 'origin', 'main:develop', 'main:master', 'main:main-old');
  git('remote', 'set-head', 'origin', 'develop');
  expect(await detectDefaultBranch(folder)).toBe('develop');

  git('remote', 'set-head', 'origin', '--delete');
  expect(await detectDefaultBranch(folder)).toBe('main');
  git('branch', '--move', 'main', 'master');
  expect(await detectDefaultBranch(folder)).toBe('master');
  git('branch', '--move', 'master', 'task');
  git('update-ref', '-d', 'refs/remotes/origin/main');
  expect(await detectDefaultBranch(folder)).toBe('master');
  git('update-ref', '-d', 'refs/remotes/origin/master');
  expect(await detectDefaultBranch(folder)).toBe('main');
}, 60_000);
