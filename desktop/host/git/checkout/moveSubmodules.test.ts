/*
 * Checks, by running git on test repositories, that a checkout takes submodules to the commits
 * which the entered branch records, and that no work gets lost on the way. The outer `beforeEach`
 * makes a new `shop` for each test, and the one within the `describe` adds `lib` to it and pushes
 * that. The tests bring the two out of step with plain git commands, ask for a checkout through
 * `checkoutIn` or for a commit through `workTreeAnswers`, and read the outcome back from git.
 */
import { existsSync, renameSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { checkoutIn, current } from '#testing/checkoutIn.ts';
import { interruptGit } from '#testing/interruptGit.ts';
import { testRepository, type TestRepository } from '#testing/testRepository.ts';
import { workTreeAnswers } from '../changes/workTree.ts';

let shop: TestRepository;
beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  shop = testRepository();
});
const checkout = (branch: string) => checkoutIn(shop, branch);
const force = (branch: string) => checkoutIn(shop, branch, 'git-force-checkout');

test('submodules follow, and none is in the way', async () => {
  const lib = testRepository('lib', shop);
  // Branches off before the submodule is added, so the way to `without` and back crosses commits
  // that know nothing of `lib`.
  shop.git('branch', 'without');
  shop.git('submodule', '--quiet', 'add', lib.remote, 'lib');
  shop.git('commit', '--quiet', '--message', 'Add lib');
  shop.git('switch', '--quiet', '--create', 'newer');
  lib.commitThere('newer.txt', 'main');
  shop.git('submodule', '--quiet', 'update', '--remote');
  shop.git('commit', '--quiet', '--all', '--message', 'Newer lib');

  // Only the newer commit of `lib` has this file, so its presence tells which of the two commits
  // is checked out there.
  const newer = join(shop.folder, 'lib/newer.txt');
  expect(await checkout('main')).toMatchObject({ success: true });
  expect([current(shop), existsSync(newer)]).toEqual(['## main...origin/main [ahead 1]', false]);
  expect(await checkout('without')).toMatchObject({ success: true });
  expect(await checkout('newer')).toMatchObject({ success: true });
  expect([current(shop), existsSync(newer)]).toEqual(['## newer', true]);

  shop.write('lib/mine.txt', 'mine');
  expect(await force('without')).toMatchObject({ success: true });
  expect(await force('main')).toMatchObject({ success: true });
  // ` ? lib` is how the short status shows a submodule that has untracked files but sits on the
  // recorded commit. So the file outlived the forced way through a branch without `lib`.
  expect([current(shop), shop.read('lib/mine.txt')]).toEqual(['## main...origin/main [ahead 1]\n ? lib', 'mine']);
});

describe('with a submodule', () => {
  let lib: TestRepository;
  // Gives a branch name, or `HEAD` where `lib` is detached, so the comparison also notices when
  // the submodule returns to the right commit but not to its branch.
  const libHead = () => shop.git('-C', 'lib', 'rev-parse', '--abbrev-ref', 'HEAD');
  beforeEach(() => {
    lib = testRepository('lib', shop);
    shop.settings.set('git.globalRepos', ['shop']);
    shop.git('submodule', '--quiet', 'add', lib.remote, 'lib');
    shop.git('commit', '--quiet', '--message', 'Add lib');
    // The tests that clone the remote get `lib` only because this commit is pushed.
    shop.git('push', '--quiet');
  });

  test.each([checkout, force])('all or nothing changes (%#)', async (ask) => {
    const { git } = shop;
    git('switch', '--quiet', '--create', 'task');
    git('-C', 'lib', 'commit', '--quiet', '--allow-empty', '--message', 'Here alone');
    const lost = git('-C', 'lib', 'rev-parse', 'HEAD');
    git('commit', '--quiet', '--all', '--message', 'Newer lib');
    git('switch', '--quiet', 'main');
    // Takes the commit off the branch of `lib`. With the reflog expired as well, `gc` can delete
    // it, and it was never pushed. So `task` records a commit that is neither here nor at the
    // remote.
    git('-C', 'lib', 'reset', '--quiet', '--hard', 'HEAD~');
    git('-C', 'lib', 'reflog', 'expire', '--expire=now', '--all');
    git('-C', 'lib', 'gc', '--quiet', '--prune=now');
    git('switch', '--quiet', '--detach');
    // A checkout that succeeds would make a `kept-` branch for this commit. The list of branches
    // in `before` shows that none remains after a failure.
    shop.commit('on no branch');
    const before = [git('rev-parse', 'HEAD'), git('branch'), libHead(), current(shop)];
    if (ask === force) shop.write('README.md', 'changed');

    const { success, message } = await ask('task');
    expect([success, message]).toEqual([false, expect.stringContaining('The submodule "lib" cannot follow')]);
    expect(message).toContain(`Its commit ${lost.slice(0, 8)} is not here`);
    if (ask === force) {
      expect(shop.read('README.md')).toBe('changed');
      // The change has proved to be still there. It has to go before the comparison, because
      // `before` was taken ahead of it.
      git('restore', 'README.md');
    }
    expect([git('rev-parse', 'HEAD'), git('branch'), libHead(), current(shop)]).toEqual(before);
  });

  test('commits made on no branch are kept, there too', async () => {
    const { git } = shop;
    git('-C', 'lib', 'switch', '--quiet', '--detach');
    git('-C', 'lib', 'commit', '--quiet', '--allow-empty', '--message', 'On no branch');
    git('switch', '--quiet', '--detach');
    git('commit', '--quiet', '--all', '--message', 'Newer lib');
    const [made, madeInLib] = [git('rev-parse', 'HEAD'), git('-C', 'lib', 'rev-parse', 'HEAD')];
    const [kept, keptInLib] = [`kept-${made.slice(0, 8)}`, `kept-${madeInLib.slice(0, 8)}`];

    // The order of the notes counts: commits in the submodule are kept before those of the
    // repository around it.
    expect(await checkout('task')).toMatchObject({
      success: true,
      notes: [
        `Commits made on no branch in "lib" are kept in "${keptInLib}".`,
        `Commits made on no branch are kept in "${kept}".`,
      ],
    });
    expect([git('rev-parse', kept), git('-C', 'lib', 'rev-parse', keptInLib)]).toEqual([made, madeInLib]);
    // HEAD is on no branch again, but this time a branch holds its commit. `rev-list` then finds
    // nothing outside the branches, so `keepCommits` returns early, and there is still one `kept-`
    // branch.
    git('switch', '--quiet', '--detach', kept);
    expect(await checkout('task')).not.toHaveProperty('notes');
    expect(git('branch', '--list', 'kept-*').split('\n')).toHaveLength(1);
  });

  test.each([
    ['git is killed over it', 'rev-parse --verify --quiet HEAD', 'kill -9 $$'],
    ['it is made while submodules go ahead', 'cat-file', 'git -C .. commit --quiet --allow-empty --message Mine'],
  ])('a commit made on no branch is not left behind when %s', async (_, step, command) => {
    shop.git('switch', '--quiet', '--detach');
    shop.git('commit', '--quiet', '--allow-empty', '--message', 'Mine');
    // In the second case the command runs where `fetchCommit` calls `cat-file`, which is the
    // folder of `lib`. From there, `-C ..` commits to the repository around it when the checkout
    // has already begun.
    const restart = interruptGit(shop, step, command);
    await checkout('task');
    restart();
    // The reflog of HEAD also names commits that are on no branch, so this finds the one made
    // above and the one that the second case adds midway.
    const made = shop
      .git('reflog', '--format=%H %s')
      .split('\n')
      .filter((line) => line.endsWith(' Mine'));
    // A commit counts as held if a branch has it or if it is still checked out, since an
    // interrupted checkout may rightly end in either state.
    const held = shop.git('rev-list', '--branches', 'HEAD');
    expect(made.filter((line) => !held.includes(line.split(' ')[0]!))).toEqual([]);
  });

  test('it fetches what it lacks, whatever is wrong on other branches', async () => {
    const { git, remote } = shop;
    const theirs = join(shop.home, 'theirs');
    git('clone', '--quiet', '--recurse-submodules', remote, theirs);
    for (const branch of ['task', 'broken']) {
      git('-C', join(theirs, 'lib'), 'commit', '--quiet', '--allow-empty', '--message', 'Newer');
      // Only the commit for `task` gets to the remote of `lib`. `broken` records one that cannot
      // be had from there, so a fetch that went into the submodules of all branches would fail
      // over it.
      if (branch === 'task') git('-C', join(theirs, 'lib'), 'push', '--quiet', 'origin', `HEAD:refs/heads/${branch}`);
      git('-C', theirs, 'switch', '--quiet', '--create', branch);
      git('-C', theirs, 'commit', '--quiet', '--all', '--message', 'Newer lib');
      git('-C', theirs, 'push', '--quiet', 'origin', branch);
    }
    expect(await checkout('task')).toMatchObject({ success: true });
    expect(git('-C', 'lib', 'rev-parse', 'HEAD')).toBe(git('rev-parse', 'HEAD:lib'));
  });

  test('without a connection it stays behind, rather than the repository on the last task', async () => {
    const { git, remote } = shop;
    const theirs = join(shop.home, 'theirs');
    git('clone', '--quiet', '--recurse-submodules', remote, theirs);
    git('-C', join(theirs, 'lib'), 'commit', '--quiet', '--allow-empty', '--message', 'Newer');
    git('-C', theirs, 'commit', '--quiet', '--all', '--message', 'Newer lib');
    git('-C', theirs, 'push', '--quiet');
    // Brings the newer commit of the repository but not that of `lib`, so `origin/main` now
    // records a submodule commit that isn't here.
    git('fetch', '--quiet', '--no-recurse-submodules');
    // Without the folder of the remotes, a fetch fails from here on, as it would without a
    // connection.
    renameSync(join(shop.home, 'remotes'), join(shop.home, 'away'));
    const { success, notes } = await checkout('task');
    expect([success, notes?.at(-1)]).toEqual([true, expect.stringContaining('"lib" could not be fetched')]);

    shop.write('mine.txt', 'mine');
    await workTreeAnswers(shop.settings)['git-commit-changes']('work', null);
    // `lib` is behind what HEAD records, and yet the new commit contains `mine.txt` alone. Its
    // parent is `origin/main`, so the task did begin at the newest commit that was known.
    expect([git('show', '--format=', '--name-only', 'task'), git('rev-parse', 'task~')]).toEqual([
      'mine.txt',
      git('rev-parse', 'origin/main'),
    ]);
  });

  test('no commit sets it back', async () => {
    const { git } = shop;
    lib.commitThere('newer.txt', 'main');
    git('submodule', '--quiet', 'update', '--remote');
    git('commit', '--quiet', '--all', '--message', 'Newer lib');
    // The next steps put `lib` one commit behind this one. Left unstaged, that counts as no
    // change. Staged and alone, it gets an error. Staged beside another file, it is left out while
    // the file is committed.
    const recorded = git('rev-parse', 'HEAD:lib');
    const ask = workTreeAnswers(shop.settings);
    git('-C', 'lib', 'switch', '--quiet', '--detach', 'HEAD~'); // as after a pull
    expect(await ask['git-commit-changes']('work', null)).toMatchObject({
      results: [{ message: 'No changes to commit' }],
    });
    git('add', 'lib');
    const message = 'Git commit error: No commit sets a submodule back: lib';
    expect(await ask['git-commit-changes']('work', null)).toMatchObject({ results: [{ message }] });
    shop.write('mine.txt', 'mine');
    expect(await ask['git-commit-changes']('work', null)).toMatchObject({ results: [{ success: true }] });
    expect([git('rev-parse', 'HEAD:lib'), git('show', '--format=', '--name-only')]).toEqual([recorded, 'mine.txt']);

    git('reset', '--quiet');
    expect(await checkout('task')).toMatchObject({ success: true });
    expect(git('-C', 'lib', 'rev-parse', 'HEAD')).toBe(git('rev-parse', 'HEAD:lib'));
  });
});
