/*
 * Checks what a checkout does when its remote is away, hangs, goes by another name or is gone. The
 * plain checkout still switches to a branch that exists here, while a new one needs a start point
 * and may have to fail or tell where it began. `beforeEach` gives each test a new `shop` whose
 * main line is `stable`, and the steps within a test build on one another.
 */
import { existsSync, renameSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { checkoutIn, current } from '#testing/checkoutIn.ts';
import { interruptGit } from '#testing/interruptGit.ts';
import { testRepository, type TestRepository } from '#testing/testRepository.ts';
import { pullRequestAnswers } from '../pullRequests/pullRequests.ts';
import { checkoutAnswers } from './checkout.ts';

let shop: TestRepository;
beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  shop = testRepository('shop', undefined, 'stable');
});

test('without a connection work goes on, on the right branch, and nothing is forced afterwards', async () => {
  shop.git('branch', 'known');
  shop.commitThere('theirs', 'task');
  renameSync(shop.remote, `${shop.remote}-away`);
  expect(await checkoutIn(shop, 'known')).not.toHaveProperty('notes');
  shop.commit('mine');

  const notes = ['"origin" could not be reached. The new branch begins at what was last fetched.'];
  expect(await checkoutIn(shop, 'task')).toMatchObject({ success: true, notes });
  // `known` is ahead by the commit of `mine` and was checked out until now; the new branch has to
  // begin without it.
  expect(shop.git('rev-parse', 'task')).toBe(shop.git('rev-parse', 'origin/stable'));
  shop.write('mine', 'changed');
  // Forcing passes no `goOn`, so the failed fetch rejects before anything is discarded, even for a
  // branch that is here.
  expect(await checkoutIn(shop, 'known', 'git-force-checkout')).toMatchObject({ success: false });
  expect([current(shop), shop.read('mine')]).toEqual(['## task\n?? mine', 'changed']);

  renameSync(`${shop.remote}-away`, shop.remote);
  shop.commit('mine');
  const { results } = await pullRequestAnswers(shop.settings)['git-update-pr']('task', 'Mine', null);
  const reason = 'The remote has commits on this branch that this machine lacks. Pull them first.';
  expect(results).toMatchObject([{ success: false, reason }]);
  expect(shop.git('--git-dir', shop.remote, 'log', '-1', '--format=%s', 'task')).toBe('theirs');
});

test('a remote that takes long keeps nobody on the last branch, nor does a submodule that lacks its commit', async () => {
  const lib = testRepository('lib', shop);
  shop.settings.set('git.globalRepos', ['shop']);
  shop.git('submodule', '--quiet', 'add', lib.remote, 'lib');
  shop.git('commit', '--quiet', '--message', 'Add lib');
  shop.git('switch', '--quiet', '--create', 'known');
  // Mode 160000 records a submodule's commit, and forty ones name one that `lib` lacks.
  shop.git('update-index', '--cacheinfo', `160000,${'1'.repeat(40)},lib`);
  shop.git('commit', '--quiet', '--message', 'Newer lib');
  shop.git('switch', '--quiet', 'stable');
  interruptGit(shop, '--prune', 'touch "$HOME/begun"; sleep 600');
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const checkout = checkoutIn(shop, 'known');
  // The marker shows that the fetch has begun to hang. Moving the clock before the checkout waits
  // would end nothing.
  await vi.waitUntil(() => existsSync(join(shop.home, 'begun')), 30_000);
  // As long as `WORTH_WAITING_MS`: the checkout goes on while the fetch is still running.
  vi.advanceTimersByTime(10_000);
  expect(await checkout).toMatchObject({ success: true });
  expect(shop.git('branch', '--show-current')).toBe('known');
  vi.advanceTimersByTime(60_000); // ends the fetch
});

test('no new branch begins anywhere for want of a remote that goes by another name', async () => {
  shop.git('branch', 'known');
  shop.git('remote', 'rename', 'origin', 'github');
  expect(await checkoutIn(shop, 'known')).toMatchObject({ success: true });
  // A new branch without a remote `origin` gets no `goOn`, so the error of the fetch comes
  // through.
  expect(await checkoutIn(shop, 'new')).toMatchObject({ success: false, error: expect.stringContaining("'origin'") });
  shop.git('remote', 'remove', 'github');
  const notes = ['The new branch begins at the current commit: there is no branch "main".'];
  expect(await checkoutIn(shop, 'new')).toMatchObject({ success: true, notes });
});

test.each(['git-checkout-branch', 'git-force-checkout'] as const)(
  'a repository without a remote has nothing to fetch (%s)',
  async (way) => {
    shop.git('remote', 'remove', 'origin');
    shop.git('branch', 'known');
    const repos = [{ name: 'shop', path: 'shop', baseBranch: 'stable' }];
    shop.settings.set('git.projectConfigs', { 5: { repos } });
    // Forcing throws on any `problem` of the start point, so a base without a remote must not
    // count as one.
    for (const branch of ['known', 'new']) {
      const { results } = await checkoutAnswers(shop.settings)[way](branch, '5');
      expect(results).toEqual([{ repo: 'shop', success: true, message: expect.any(String), branch }]);
    }
  },
);
