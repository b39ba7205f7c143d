/*
 * Exercises both checkout requests on real repositories: where a new branch begins, which files
 * are kept or refused, and what remains after a failure. `checkoutIn` asks for `shop`, while tests
 * that need several repositories or a project's base call `checkoutAnswers` themselves. Several
 * tests run once for each way, since both must agree on the base and on cleaning up. Broken
 * filters, hooks and objects are arranged in the repository, so the errors come from git.
 */
import { chmodSync, existsSync, renameSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import { checkoutIn, current } from '#testing/checkoutIn.ts';
import { interruptGit } from '#testing/interruptGit.ts';
import { testRepository, type TestRepository } from '#testing/testRepository.ts';
import type { Settings } from '../../settings.ts';
import { fetchRemote } from '../refs/fetchRemote.ts';
import { checkoutAnswers } from './checkout.ts';

/**
 * The fields that a refusal for uncommitted changes shares in whatever repository it happens.
 */
const DIRTY = {
  success: false,
  message: 'Repository has uncommitted changes. Please commit or stash them first.',
  error: 'Uncommitted changes present',
};

let shop: TestRepository;
beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  shop = testRepository();
});

const checkout = (branch: string) => checkoutIn(shop, branch);
const force = (branch: string) => checkoutIn(shop, branch, 'git-force-checkout');

test('each repository fares for itself', async () => {
  const [site, api, gone] = ['site', 'api', 'gone'].map((name) => testRepository(name, shop)) as [
    TestRepository,
    TestRepository,
    TestRepository,
  ];
  shop.commitThere('ä b.txt', 'task/1');
  // `site` is on the wanted branch already, so its uncommitted file is no reason to refuse. The
  // same kind of file in `api` is one, because there the branch would have to change.
  site.git('switch', '--quiet', '--create', 'task/1');
  site.write('half.txt', 'of the task');
  api.write('new.txt', 'mine');
  renameSync(gone.folder, `${gone.folder}-moved`);

  const answer = await checkoutAnswers(shop.settings)['git-checkout-branch']('task/1', null);
  const done = { success: true, message: 'Successfully checked out branch', branch: 'task/1' };
  // `success` at the top says that the request was carried out, not that each repository got the
  // branch: `api` and `gone` report their own failures.
  expect(answer).toEqual({
    success: true,
    results: [
      { repo: 'shop', ...done },
      { repo: 'site', ...done },
      { repo: 'api', ...DIRTY },
      {
        repo: 'gone',
        success: false,
        message: `Repository directory does not exist: ${gone.folder}`,
        error: `Directory not found: ${gone.folder}`,
      },
    ],
  });
  expect([shop, site, api].map(current)).toEqual([
    '## task/1...origin/task/1',
    '## task/1\n?? half.txt',
    '## main...origin/main\n?? new.txt',
  ]);
  expect(shop.read('ä b.txt')).toBe('ä b.txt');
});

test('a remote can be fetched for two at once', async () => {
  const branches = Array.from({ length: 50 }, (_, at) => `theirs/${at}`);
  for (const text of ['old', 'new']) {
    shop.commit('a', text);
    shop.git('push', '--quiet', 'origin', ...branches.map((branch) => `main:refs/heads/${branch}`));
  }
  // `HEAD~` is the commit `old`, while the remote has `new`. Each fetch therefore finds 50 refs to
  // move, and neither may fail over a ref that the other has locked.
  for (const branch of branches) shop.git('update-ref', `refs/remotes/origin/${branch}`, 'HEAD~');
  await Promise.all([fetchRemote(shop.folder, 'origin'), fetchRemote(shop.folder, 'origin')]);
});

test.each([checkout, force])('a new branch begins at the newest base, not at the task before (%#)', async (ask) => {
  shop.commitThere('newest.txt', 'main');
  shop.git('switch', '--quiet', '--create', 'before');
  shop.commit('before.txt');
  expect(await ask('task')).toMatchObject({ success: true, branch: 'task' });
  expect(current(shop)).toBe('## task');
  // `before.txt` is missing, although its branch was checked out when the new one was asked for.
  expect(shop.git('ls-files')).toBe('README.md\nnewest.txt');
  expect(shop.git('rev-parse', 'main')).toBe(shop.git('rev-parse', 'task'));
});

/** Leaves the repository on another task's branch, with a commit of its own. */
const workOn = (repository: TestRepository, branch: string) => {
  repository.git('switch', '--quiet', '--create', branch);
  repository.commit(branch);
};

// `files` are the tracked files of the new branch, joined by spaces. They show its starting point:
// `develop.txt` comes from `develop`, `last` from the task before.
test.each<[state: string, arrange: (repository: TestRepository) => void, files: string, note?: string]>([
  ['the base is "develop"', ({ settings }) => useBase(settings, 'develop'), 'README.md develop.txt'],
  ['the base is gone', ({ settings }) => useBase(settings, 'gone'), 'README.md', 'begins at "main"'],
  [
    'the base is gone, and the last task merged',
    (repository) => {
      // The remote's `main` now holds `last` and one commit more. The branch begins at the current
      // commit all the same, so `last` is among its files and `newer.txt` is not.
      useBase(repository.settings, 'gone');
      repository.git('push', '--quiet', 'origin', 'last:main');
      repository.commitThere('newer.txt', 'main');
    },
    'README.md last',
    'begins at the current commit',
  ],
  [
    'the default branch has another name by now, and the base is the old one',
    ({ git, remote, settings }) => {
      useBase(settings, 'main');
      // Renamed at the remote only, so the ref `origin/main` here is out of date. The push then
      // gives `trunk` the commit of `develop`, and `develop.txt` tells it from the old `main`.
      git('--git-dir', remote, 'branch', '--move', 'main', 'trunk');
      git('push', '--quiet', 'origin', 'refs/remotes/origin/develop:refs/heads/trunk');
    },
    'README.md develop.txt',
    'begins at "trunk"',
  ],
  [
    'the remote was never asked for its default branch',
    ({ git, remote }) => {
      // Removes the local record of the default branch and changes the default at the remote, so
      // the right answer can only come from asking there.
      git('remote', 'set-head', 'origin', '--delete');
      git('--git-dir', remote, 'symbolic-ref', 'HEAD', 'refs/heads/develop');
    },
    'README.md develop.txt',
  ],
])('a new branch has nothing of the last task when %s', async (_state, arrange, files, note) => {
  shop.git('switch', '--quiet', '--create', 'develop');
  shop.commit('develop.txt');
  shop.git('push', '--quiet', 'origin', 'develop');
  shop.git('switch', '--quiet', 'main');
  // The branch stays at the remote alone. `-D` is needed because `main` does not contain its
  // commit.
  shop.git('branch', '-D', 'develop');
  workOn(shop, 'last');
  arrange(shop);

  const { results } = await checkoutAnswers(shop.settings)['git-checkout-branch']('task', '5');
  // A row without `note` leaves `notes` unchecked.
  expect(results).toMatchObject([{ success: true, ...(note && { notes: [expect.stringContaining(note)] }) }]);
  expect(shop.git('ls-files').replaceAll('\n', ' ')).toBe(files);
});

function useBase(settings: Settings, baseBranch: string) {
  settings.set('git.projectConfigs', { 5: { repos: [{ name: 'shop', path: 'shop', baseBranch }] } });
}

test('a new branch may begin before the first commit', async () => {
  shop.git('--git-dir', shop.remote, 'update-ref', '-d', 'refs/heads/main');
  // Deleting the branch under `HEAD` leaves its files in the index. `rm --cached` makes them
  // untracked, and `clean` can then remove them.
  shop.git('update-ref', '-d', 'HEAD');
  shop.git('rm', '--quiet', '--cached', '-r', '.');
  shop.git('clean', '--quiet', '--force');
  expect(await checkout('task')).toMatchObject({ success: true });
  expect(current(shop)).toBe('## No commits yet on task');
});

test('a clone of one branch learns of others, and misses none that is gone', async () => {
  shop.commitThere('theirs.txt', 'task');
  shop.commitThere('newest.txt', 'develop');
  // As in a clone of a single branch: a plain fetch would bring `main` and never learn of `task`
  // or `develop`.
  shop.git('config', 'remote.origin.fetch', '+refs/heads/main:refs/remotes/origin/main');
  useBase(shop.settings, 'develop');
  const start = async (branch: string) => {
    const { results } = await checkoutAnswers(shop.settings)['git-checkout-branch'](branch, '5');
    expect(results).toMatchObject([{ success: true }]);
    return shop.git('ls-files').split('\n');
  };
  expect(await start('task')).toContain('theirs.txt');
  shop.commit('ours.txt');
  // A push without arguments has to reach the remote's `task`, which shows that the branch was set
  // up to follow it.
  shop.git('push', '--quiet');
  expect(shop.git('--git-dir', shop.remote, 'rev-parse', 'task')).toBe(shop.git('rev-parse', 'task'));

  // The configured refspec still names `main`, and git fails a fetch that names a branch the
  // remote lacks. The refs of both deleted branches must be gone from here afterwards.
  shop.git('--git-dir', shop.remote, 'branch', '--quiet', '-D', 'main', 'task');
  expect(await start('new')).toEqual(['README.md', 'newest.txt']);
  expect(shop.git('branch', '--remotes')).toBe('  origin/develop');
});

test.each([checkout, force])(
  'a checkout that breaks off leaves nothing of the branch among the changes (%#)',
  async (ask) => {
    shop.git('switch', '--quiet', '--create', 'task');
    shop.commit('README.md', 'theirs');
    shop.commit('.gitattributes', '*.bin filter=lfs');
    // Committed before the filter is configured below, so the file gets in unfiltered and only a
    // later checkout runs into the missing program.
    shop.commit('large.bin');
    shop.git('switch', '--quiet', 'main');
    shop.git('config', 'filter.lfs.smudge', 'git-lfs-is-missing');
    shop.git('config', 'filter.lfs.required', 'true');
    const { success, message } = await ask('task');
    // `README.md` differs between the branches, so a half-done checkout could leave its new text
    // behind as a change. A status without further lines proves that it did not.
    expect([success, current(shop)]).toEqual([false, '## main...origin/main']);
    expect(message).toMatch(/smudge filter lfs failed[^]*in the stash "Unfinished checkout of task/);
  },
);

test.each([checkout, force])('files that git could not write are named (%#)', async (ask) => {
  workOn(shop, 'task');
  // The file `task` on the branch `task`. Its object is deleted from the store below, so git can
  // switch but has nothing to write for this one path.
  const blob = shop.git('rev-parse', 'task:task');
  shop.git('switch', '--quiet', 'main');
  rmSync(join(shop.folder, '.git/objects', blob.slice(0, 2), blob.slice(2)));
  const message = 'Git error: These files could not be checked out: task';
  expect(await ask('task')).toMatchObject({ success: false, message });
});

test.each([checkout, force])('a hook that fails afterwards does not keep a branch from its steps (%#)', async (ask) => {
  shop.commitThere('newest.txt', 'main');
  // Git has switched already when this hook runs, but passes the hook's exit code on as its own.
  // An error code alone thus does not mean that the branch was not checked out.
  shop.write('.git/hooks/post-checkout', '#!/bin/sh\necho git-lfs was not found\nexit 2');
  chmodSync(join(shop.folder, '.git/hooks/post-checkout'), 0o755);
  // Gives the forced way something to discard; the other way would refuse to start with it.
  if (ask === force) shop.write('mine.txt', 'mine');
  expect(await ask('task')).toMatchObject({ success: true });
  expect(current(shop)).toBe('## task');
  // The steps after the switch were done too, since the local base has reached the newest commit.
  expect(shop.git('rev-parse', 'main')).toBe(shop.git('rev-parse', 'task'));
  expect(vi.mocked(console.error).mock.calls.join()).toContain('git-lfs was not found');

  // Now the hook also leaves a file behind before it fails, and for the keeping way this counts as
  // a failure with the hook's output as its message.
  shop.write('.git/hooks/post-checkout', '#!/bin/sh\necho half > made.txt\necho Broken\nexit 2');
  if (ask === checkout) expect(await ask('other')).toMatchObject({ success: false, message: 'Git error: Broken' });
});

test('what somebody commits to a new branch outlasts a checkout that fails', async () => {
  // Makes a commit on top of `main` with the same files and points `task` at it, without touching
  // the work tree.
  const commitMeanwhile = `git update-ref refs/heads/task "$(git commit-tree -p main -m Mine 'main^{tree}')"`;
  // The commit arrives while the switch is under way, and the switch then fails. Tidying up a new
  // branch must not delete one that somebody has used by then.
  interruptGit(shop, 'switch', `${commitMeanwhile}; exit 1`);
  expect(await checkout('task')).toMatchObject({ success: false });
  expect(shop.git('log', '-1', '--format=%s', 'task')).toBe('Mine');
});

test('new files with secrets stay where they are, on whatever branch', async () => {
  shop.write('keys/site.pem', 'secret');
  expect(await checkout('task')).toMatchObject({ success: true });
  // The untracked secret neither blocks the checkout nor moves with a stash: it is still in its
  // folder on the new branch.
  expect([current(shop), shop.read('keys/site.pem')]).toEqual(['## task\n?? keys/', 'secret']);
  shop.git('branch', 'other');
  // Once staged, the same file counts as an uncommitted change and the checkout is refused.
  shop.git('add', '.');
  expect(await checkout('other')).toMatchObject(DIRTY);
});

test('a merge that changed nothing yet is not left, nor an ignored file overwritten', async () => {
  shop.git('switch', '--quiet', '--create', 'task');
  shop.commit('.env', 'theirs');
  shop.git('switch', '--quiet', 'main');
  shop.write('.git/info/exclude', '.env');
  shop.write('.env', 'mine');
  expect(await checkout('task')).toMatchObject({ success: false, error: expect.stringContaining('.env') });

  // Merging with `ours` leaves no changed file, so the merge shows only in `MERGE_HEAD`.
  shop.git('merge', '--quiet', '--no-commit', '--strategy', 'ours', 'task');
  expect(await checkout('other')).toMatchObject({ success: false, error: expect.stringContaining('while merging') });
  expect(existsSync(join(shop.folder, '.git/MERGE_HEAD'))).toBe(true);
  // The refusal comes without traces: the ignored file has its old text and no branch `other` was
  // made.
  expect([shop.read('.env'), shop.git('branch', '--list', 'other')]).toEqual(['mine', '']);
});
