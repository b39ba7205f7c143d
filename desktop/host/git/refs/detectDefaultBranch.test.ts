/*
 * Takes one repository through the search step by step: the answer git remembers, the remote's
 * own, then the usual names. Each step leaves the refs as the next one needs them, so the order of
 * the lines matters.
 */
import { renameSync } from 'node:fs';
import { expect, test, vi } from 'vitest';
import { testRepository } from '#testing/testRepository.ts';
import { detectDefaultBranch } from './detectDefaultBranch.ts';

test('the branch that others start from is the one that the remote names, else the usual one that there is', async () => {
  const { folder, remote, git } = testRepository();
  git('push', '--quiet', 'origin', 'main:develop', 'main:master', 'main:main-old');
  git('remote', 'set-head', 'origin', 'develop');
  expect(await detectDefaultBranch(folder)).toBe('develop');

  // The remote has another name for it by now, and is asked once.
  git('--git-dir', remote, 'symbolic-ref', 'HEAD', 'refs/heads/main-old');
  git('update-ref', '-d', 'refs/remotes/origin/develop');
  expect(await detectDefaultBranch(folder)).toBe('main-old');
  // With the remote out of reach, only what set-head stored a moment ago can still tell
  // "main-old".
  renameSync(remote, `${remote}-gone`);
  expect(await detectDefaultBranch(folder)).toBe('main-old');

  vi.spyOn(console, 'error').mockReturnValue();
  git('remote', 'set-head', 'origin', '--delete');
  expect(await detectDefaultBranch(folder)).toBe('main');
  // The local master now wins over origin/main: within one line of USUAL_NAMES, the place counts
  // before the name.
  git('branch', '--move', 'main', 'master');
  expect(await detectDefaultBranch(folder)).toBe('master');
  git('branch', '--move', 'master', 'develop');
  // With origin/main gone too, origin/master still comes before the local develop, which is of the
  // second line.
  git('update-ref', '-d', 'refs/remotes/origin/main');
  expect(await detectDefaultBranch(folder)).toBe('master');
  git('update-ref', '-d', 'refs/remotes/origin/master');
  expect(await detectDefaultBranch(folder)).toBe('develop');
  git('branch', '--move', 'develop', 'task');
  expect(await detectDefaultBranch(folder)).toBe('main');
});
