/*
 * Checks what becomes of commits on the base branch `stable` when a task's branch is started from
 * it. They either move to the new branch, and `stable` returns to `origin/stable`, or they stay
 * because they are a person's own or the base must not be touched. The tests commit with `edit`,
 * start tasks with `start`, and compare branches by their files and commits. `MOVED` and `OWN` are
 * the two notes that tell a person which of the two happened.
 */
import { chmodSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import { interruptGit } from '#testing/interruptGit.ts';
import { testRepository, type TestRepository } from '#testing/testRepository.ts';
import { workTreeAnswers } from '../changes/workTree.ts';
import { checkoutAnswers } from './checkout.ts';

let shop: TestRepository;
beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  shop = testRepository('shop', undefined, 'stable');
});

/** Changes a file, and has the program commit it to whatever is checked out. */
async function edit(path: string) {
  shop.write(path, path);
  await workTreeAnswers(shop.settings)['git-commit-changes'](path, null);
}

/**
 * Names the new branch as the only one of a task unless told otherwise. Table rows without
 * `taskBranches` pass `undefined`, which gives this default, too.
 */
async function start(branch: string, taskBranches: readonly string[] | undefined = [branch]) {
  const { results } = await checkoutAnswers(shop.settings)['git-checkout-branch'](branch, null, taskBranches);
  return results[0]!;
}

/**
 * Leaves out the first name listed, so a branch that has just the file it began with gives `[]`.
 */
const filesOf = (branch: string) => shop.git('ls-tree', '--name-only', branch).split('\n').slice(1);
const at = (ref: string) => shop.git('rev-parse', ref);
const MOVED = { success: true, notes: ['What was committed on the base branch is now on "first" instead.'] };

test.each(['', 'theirs'])('changes made before a start go out with that task alone (%j)', async (theirs) => {
  if (theirs) shop.commitThere(theirs, 'stable');
  await edit('a');
  await edit('b');
  expect(await start('first')).toMatchObject(MOVED);
  expect([filesOf('first'), at('stable')]).toEqual([['a', 'b'], at('origin/stable')]);

  // A squash merge leaves nothing behind either.
  shop.git('switch', '--quiet', 'stable');
  // Puts the work on the remote as one new commit and then sets the local `stable` back behind it.
  // The next start only has to move `stable` forward, so there is nothing to tell.
  shop.git('merge', '--quiet', '--squash', 'first');
  shop.git('commit', '--quiet', '--message', 'First');
  shop.git('push', '--quiet');
  shop.git('reset', '--quiet', '--hard', 'HEAD~');
  expect(await start('second')).not.toHaveProperty('notes');
  expect([at('second'), at('stable')]).toEqual([at('origin/stable'), at('origin/stable')]);
  expect(shop.git('rev-parse', '--abbrev-ref', 'stable@{upstream}')).toBe('origin/stable');
});

const OWN = '"stable" has commits that were not pushed. Each new branch begins with them, and publishes them, too.';

test.each<[state: string, arrange: () => unknown, notes?: readonly string[], taskBranches?: readonly string[]]>([
  ['somebody has committed there, too', () => shop.commit('mine'), [OWN]],
  [
    'somebody has written such a message anew',
    () => shop.git('commit', '--quiet', '--amend', '--message', 'WIP: b'),
    [OWN],
  ],
  [
    'somebody has taken them back from a task',
    async () => {
      await start('before');
      shop.git('switch', '--quiet', 'stable');
      shop.git('merge', '--quiet', 'before');
    },
    [OWN],
  ],
  ['it follows another one', () => shop.git('branch', '--set-upstream-to', 'origin/other')],
  ['it is the branch of a task', () => {}, [OWN], ['stable']],
])('a base keeps its commits when %s', async (_state, arrange, notes, taskBranches) => {
  // Makes `origin/other` before anything is committed, for the row that has the base follow it.
  shop.git('push', '--quiet', 'origin', 'stable:other');
  await edit('a');
  await arrange();
  const begun = at('stable');
  const result = await start('first', taskBranches);
  expect([result.success, result.notes]).toEqual([true, notes]);
  // The new branch begins exactly at the old base. A merge base equal to `begun` means that
  // `stable` still contains that commit, wherever else it may be.
  expect([at('first'), shop.git('merge-base', begun, 'stable')]).toEqual([begun, begun]);
  expect(await start('second', taskBranches)).not.toHaveProperty('notes'); // people know by now
  expect(shop.git('merge-base', begun, 'second')).toBe(begun);
});

test('a base keeps what was committed there during the checkout', async () => {
  await edit('a');
  // The commit lands on `stable` while that is still checked out. `settleBase` then finds the
  // branch at another commit than the one it was given, and leaves it alone.
  interruptGit(shop, 'switch', 'git commit --quiet --allow-empty --message Mine');
  expect(await start('first')).not.toHaveProperty('notes');
  expect(shop.git('log', '--format=%s', 'stable')).toBe('Mine\nWIP: a\nBegin');
});

test('nothing moves when the branches of tasks are not told, nor from a branch that has the name of one', async () => {
  await edit('a');
  const { results } = await checkoutAnswers(shop.settings)['git-checkout-branch']('first', null);
  expect([results[0]!.notes, filesOf('stable')]).toEqual([undefined, ['a']]);
  shop.git('switch', '--quiet', 'stable');
  shop.commit('mine');
  const forced = await checkoutAnswers(shop.settings)['git-force-checkout']('second', null);
  expect(forced.results[0]!.notes).toEqual([OWN]);

  // The name looks like that of a task's branch, but the list of such branches passed below is
  // empty. The base keeps `b` all the same.
  const base = 'task-0a1b2c3d-rework';
  shop.git('switch', '--quiet', '--create', base, 'origin/stable');
  shop.git('push', '--quiet', '--set-upstream', 'origin', base);
  await edit('b');
  shop.settings.set('git.projectConfigs', { 5: { repos: [{ name: 'shop', path: 'shop', baseBranch: base }] } });
  await checkoutAnswers(shop.settings)['git-checkout-branch']('on-top', '5', []);
  expect([filesOf('on-top'), filesOf(base)]).toEqual([['b'], ['b']]);
});

test.each<[cause: string, arrange: () => () => void]>([
  ['the program ends in between', () => interruptGit(shop, 'branch --force')],
  [
    'a hook fails',
    () => {
      // Git reports failure when this hook does, although the branch is checked out by then. The
      // hook also leaves an untracked file, which has to be cleaned up with it.
      const hook = '.git/hooks/post-checkout';
      shop.write(hook, '#!/bin/sh\necho half > made.txt\nexit 2');
      chmodSync(join(shop.folder, hook), 0o755);
      return () => {
        shop.write(hook, '');
        shop.git('clean', '--quiet', '--force');
      };
    },
  ],
  [
    'another work tree has the base open',
    () => {
      const elsewhere = join(shop.home, 'elsewhere');
      // Git opens a branch in one work tree at a time, so `stable` has to be left here first. For
      // the same reason `branch --force` refuses to move it later.
      shop.git('switch', '--quiet', '--detach');
      shop.git('worktree', 'add', '--quiet', elsewhere, 'stable');
      return () => shop.git('worktree', 'remove', elsewhere);
    },
  ],
])('the next start does not take what belongs to the last one, when %s', async (_cause, arrange) => {
  await edit('a');
  const end = arrange();
  await start('first');
  expect([filesOf('first'), filesOf('stable')]).toEqual([['a'], ['a']]);
  end();
  // `MOVED` names `first`, not `second`: the commits left on `stable` are recognized as those of
  // the earlier task. So `second` begins without `a`, and the base can now be moved.
  expect(await start('second')).toMatchObject(MOVED);
  expect([filesOf('first'), filesOf('second'), at('stable')]).toEqual([['a'], [], at('origin/stable')]);
});
