/*
 * Checks when a checked out branch moves on to the remote's commit, together with its submodule,
 * and when everything stays put. Each test starts in `shop` on the pushed branch `task`, with
 * `lib` as submodule and `stable` as the default branch of both. Where `task` has to be behind,
 * `goOnElsewhere` publishes a newer commit from a second clone. The tests then ask for the branch
 * through `checkoutIn` and compare commits, submodule and status.
 */
import { renameSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import { checkoutIn, current } from '#testing/checkoutIn.ts';
import { interruptGit } from '#testing/interruptGit.ts';
import { testRepository, type TestRepository } from '#testing/testRepository.ts';
import { holdBranch } from '../agentBranches.ts';

let shop: TestRepository;
let lib: TestRepository;
beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  shop = testRepository('shop', undefined, 'stable');
  lib = testRepository('lib', shop, 'stable');
  shop.settings.set('git.globalRepos', ['shop']);
  shop.git('submodule', '--quiet', 'add', lib.remote, 'lib');
  shop.git('commit', '--quiet', '--message', 'Add lib');
  // Made after `Add lib`, so `stable` and `task` both have the submodule. Pushing with
  // `--set-upstream` makes each follow its own counterpart.
  shop.git('switch', '--quiet', '--create', 'task');
  shop.git('push', '--quiet', '--set-upstream', 'origin', 'stable', 'task');
});

const at = (ref: string) => shop.git('rev-parse', ref);

/** Goes on with the task at a second machine. */
function goOnElsewhere(path: string): string {
  const elsewhere = join(shop.home, 'elsewhere');
  // An empty `folder` means the clone itself, and `lib` its submodule.
  const git = (folder: string, ...args: readonly string[]) => shop.git('-C', join(elsewhere, folder), ...args);
  shop.git('clone', '--quiet', '--recurse-submodules', '--branch', 'task', shop.remote, elsewhere);
  git('lib', 'commit', '--quiet', '--allow-empty', '--message', 'Newer');
  // The submodule has no branch checked out after the clone, so its commit is pushed to a named
  // one. Without this push `shop` could not fetch the commit that `task` is about to record.
  git('lib', 'push', '--quiet', 'origin', 'HEAD:refs/heads/newer');
  shop.write(`../../elsewhere/${path}`, 'theirs');
  // Stages the file, even an ignored one, and also the submodule's new commit.
  git('', 'add', '--force', '.');
  git('', 'commit', '--quiet', '--message', 'Newer');
  git('', 'push', '--quiet');
  return git('', 'rev-parse', 'HEAD');
}

test.each(['stable', 'task'])(
  'a branch that is only behind is brought forward, with its submodules, from "%s"',
  async (from) => {
    const newest = goOnElsewhere('newer.txt');
    shop.git('switch', '--quiet', from);
    expect(await checkoutIn(shop, 'task')).toMatchObject({ success: true });
    expect([current(shop), at('HEAD')]).toEqual(['## task...origin/task', newest]);
    // `HEAD:lib` is the commit that the branch records for the submodule, so this fails if only
    // the branch moved.
    expect(shop.git('-C', 'lib', 'rev-parse', 'HEAD')).toBe(at('HEAD:lib'));
  },
);

test('a branch without commits goes on at the newest base', async () => {
  // Made by the program, `empty` has a first history entry that names the remote's base. `marked`
  // is made by hand from the local `stable`, so no remote base can be read from its history and it
  // stays at `old`.
  await checkoutIn(shop, 'empty');
  shop.git('branch', 'marked', 'stable');
  shop.git('switch', '--quiet', 'stable');
  shop.commitThere('newer', 'stable');
  const old = at('stable');
  for (const branch of ['empty', 'marked']) expect(await checkoutIn(shop, branch)).toMatchObject({ success: true });
  expect([at('empty'), at('marked')]).toEqual([at('origin/stable'), old]);
});

test.each<[state: string, arrange: () => unknown, note?: string]>([
  ['has commits of its own', () => shop.commit('mine')],
  ['follows another one', () => shop.git('branch', '--set-upstream-to', 'origin/stable')],
  ["is an agent's", () => holdBranch({ taskTitle: 'Mend', branch: 'task', folders: [shop.folder] })],
  ['would write over a new secret', () => shop.write('.env', 'mine'), '.env'],
  [
    'would write over an ignored file',
    () => {
      // Ignored files are missing from the status, so only git's own refusal to overwrite them can
      // stop this.
      shop.write('.git/info/exclude', '.env');
      shop.write('.env', 'mine');
    },
    '.env',
  ],
  [
    'has a submodule that cannot follow',
    () => renameSync(lib.remote, `${lib.remote}-gone`),
    'The submodule "lib" cannot follow',
  ],
  [
    'has a file that git cannot write',
    () => {
      // The filter's program does not exist, and `required` turns that into an error. Git thus
      // fails while it writes files, after the merge has begun.
      shop.write('.git/info/attributes', '.env filter=lfs');
      shop.git('config', 'filter.lfs.smudge', 'git-lfs-is-missing');
      shop.git('config', 'filter.lfs.required', 'true');
    },
    'smudge filter lfs failed',
  ],
])('a branch stays as it is when it %s', async (_state, arrange, note) => {
  // Has to come before `arrange`, since one row moves the remote of `lib` away and the second
  // clone needs it.
  goOnElsewhere('.env');
  arrange();
  const before = [at('task'), shop.git('-C', 'lib', 'rev-parse', 'HEAD'), shop.git('status', '--short')];
  const { success, notes } = await checkoutIn(shop, 'task');
  // The checkout itself still succeeds. Rows without a note expect no `notes` field at all, the
  // others exactly one.
  expect([success, notes]).toEqual([true, note && [expect.stringContaining(note)]]);
  expect([at('task'), shop.git('-C', 'lib', 'rev-parse', 'HEAD'), shop.git('status', '--short')]).toEqual(before);
});

test.each([
  ['it is fetched', 'fetch'],
  ['its submodules go ahead', 'cat-file'],
])('who leaves a branch while %s is not taken back to it, and the other one stays as it is', async (_, step) => {
  goOnElsewhere('newer.txt');
  // Another process switches to `stable` in the middle of the checkout.
  interruptGit(shop, step, `git -C '${shop.folder}' switch --quiet stable`);
  expect(await checkoutIn(shop, 'task')).toMatchObject({ success: false });
  // Neither ahead nor behind: the commits meant for `task` were not merged into the branch that
  // happened to be checked out.
  expect(current(shop)).toBe('## stable...origin/stable');
});
