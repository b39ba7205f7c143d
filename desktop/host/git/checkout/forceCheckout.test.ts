/*
 * Checks what a forced checkout throws away, what it spares and when it refuses. The first tests
 * let the switch succeed and look at what is left; the table at the end makes it fail at different
 * stages and compares the work tree before and after. Secrets are also checked through the list
 * that people see beforehand, since it must agree with what the checkout then does. `beforeEach`
 * makes a new `shop`, which the helpers for arranging share.
 */
import { existsSync, renameSync, symlinkSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import { checkoutIn, current } from '#testing/checkoutIn.ts';
import { testRepository, type TestRepository } from '#testing/testRepository.ts';
import { workTreeAnswers } from '../changes/workTree.ts';
import { checkoutAnswers } from './checkout.ts';

let shop: TestRepository;
beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  shop = testRepository();
});
const force = (branch: string) => checkoutIn(shop, branch, 'git-force-checkout');

test('discards all that is not committed, and nothing that is ignored', async () => {
  const { git, write } = shop;
  git('branch', 'task');
  // `task` was made before this commit and has no .gitignore, so the switch turns .env from
  // ignored to untracked.
  shop.commit('.gitignore', '.env');
  // Taken as a pattern, this name would also match i.js and d.js.
  shop.commit('[id].js');
  git('switch', '--quiet', '--create', 'other');
  shop.commit('README.md', 'other');
  git('switch', '--quiet', 'main');
  shop.commit('README.md', 'main');
  // Leaves a conflict and a MERGE_HEAD. Unlike a rebase, a merge under way does not stop a forced
  // checkout.
  expect(() => git('merge', 'other')).toThrow();
  write('.env', 'secret');
  write('[id].js', 'changed');
  write('staged.txt', '');
  git('add', 'staged.txt');
  write('new/ä b.txt', '');

  expect(await force('task')).toEqual({
    repo: 'shop',
    success: true,
    message: 'Successfully force checked out branch (uncommitted changes discarded)',
    branch: 'task',
  });
  expect(current(shop)).toBe('## task\n?? .env'); // this branch does not ignore it
  expect(existsSync(join(shop.folder, 'new'))).toBe(false);
  expect(existsSync(join(shop.folder, '.git/MERGE_HEAD'))).toBe(false);
});

test("new files with secrets stay, but for those in the branch's own way", async () => {
  const { git, write, read, settings } = shop;
  git('switch', '--quiet', '--create', 'task');
  shop.commit('dev.env', 'theirs');
  // A file on `task`, where `main` will have a folder: keys/site.pem lies in the obstacle `keys`
  // and can't be spared.
  shop.commit('keys', 'a file');
  git('push', '--quiet', 'origin', 'task');
  git('switch', '--quiet', 'main');
  const arrange = () => {
    for (const path of ['.env', 'app/id_ecdsa', 'dev.env', 'keys/site.pem', 'app/new.txt']) write(path, 'mine');
  };
  const listSpared = async () => {
    const { repos } = await workTreeAnswers(settings)['git-check-uncommitted-changes'](null, 'task');
    return repos[0]!.files.filter(({ isSpared }) => isSpared).map(({ path }) => path);
  };
  arrange();
  expect(await listSpared()).toEqual(['.env', 'app/id_ecdsa']);
  expect(await force('task')).toMatchObject({ success: true });
  expect(git('status', '--short', '--untracked-files=all')).toBe('?? .env\n?? app/id_ecdsa');
  expect([read('.env'), read('dev.env'), read('keys')]).toEqual(['mine', 'theirs', 'a file']);

  // As long as only the remote has the branch, nobody can be told what is in its way.
  git('switch', '--quiet', 'main');
  git('branch', '--quiet', '-D', 'task');
  git('update-ref', '-d', 'refs/remotes/origin/task');
  arrange();
  // All but app/new.txt, which holds no secret. Without a ref for `task`, its start point is the
  // base, which has nothing at these paths.
  expect(await listSpared()).toHaveLength(4);
  const refusal = async (...lost: readonly string[]) => {
    const named = lost.map((path) => ({ repo: 'shop', path }));
    const { results } = await checkoutAnswers(settings)['git-force-checkout']('task', null, named);
    return results[0]!.error;
  };
  // An empty list means that the person agreed to lose nothing, so the one file that is no secret
  // stops the checkout.
  expect(await refusal()).toBe('More has changed meanwhile: app/new.txt');
  // Now the secrets alone are left as spared. The fetch has brought the branch back, so two of
  // them turn out to be in its way.
  expect(await refusal('app/new.txt')).toContain('dev.env, keys/site.pem');
  expect([current(shop).split('\n')[0], read('dev.env'), read('app/new.txt')]).toEqual([
    '## main...origin/main',
    'mine',
    'mine',
  ]);
  // The refused checkouts have fetched `origin/task`, so the obstacles can be told again before
  // any local branch exists.
  expect(await listSpared()).toEqual(['.env', 'app/id_ecdsa']);
});

test('restores a folder that was moved, with a link in its place', async () => {
  for (const file of ['src/a', 'src/b']) shop.commit(file);
  shop.git('branch', 'task');
  renameSync(join(shop.folder, 'src'), join(shop.folder, 'old'));
  // Through the link, src/a still reads as before, so git can take it for checked out. Once link
  // and `old` are removed, `completeFiles` has to bring the files back.
  symlinkSync('old', join(shop.folder, 'src'));
  expect(await force('task')).toMatchObject({ success: true });
  expect([current(shop), shop.read('src/a'), existsSync(join(shop.folder, 'old'))]).toEqual([
    '## task',
    'src/a',
    false,
  ]);
});

const toConflict = ({ git }: TestRepository) => {
  git('switch', '--quiet', '--create', 'other');
  shop.commit('README.md', 'other');
  git('switch', '--quiet', 'main');
  shop.commit('README.md', 'main');
};
const toOverwrite = ({ git }: TestRepository, path: string) => {
  git('switch', '--quiet', '--create', 'task');
  shop.commit(path, 'theirs');
  git('switch', '--quiet', 'main');
};
// Each row gives the cause, a part of the expected message, the arrangement and, where it isn't
// `task`, the branch to ask for.
test.each<[cause: string, error: string, arrange: (repository: TestRepository) => void, branch?: string]>([
  ['the remote is dead', 'not appear to be a git repository', ({ remote }) => renameSync(remote, `${remote}-gone`)],
  ['the name is refused', '"--detach" is not a valid branch name', () => {}, '--detach'],
  ['another branch is in the way of the name', "'refs/heads/a' exists", ({ git }) => git('branch', 'a'), 'a/b'],
  [
    'another work tree has the branch',
    'already',
    ({ git, home }) => git('worktree', 'add', '--quiet', '-b', 'task', join(home, 'elsewhere')),
  ],
  [
    'the base cannot be pulled',
    'have diverged',
    (repository) => {
      repository.commitThere('theirs.txt', 'main');
      // One commit on either side: `rev-list` counts 1 and 1, which `findNewest` reports as a
      // problem, and forcing throws on it.
      repository.commit('ours.txt');
    },
  ],
  [
    'a rebase is under way',
    'under way',
    (repository) => {
      toConflict(repository);
      // Both branches changed README.md, so the rebase stops halfway and leaves its state in the
      // repository.
      expect(() => repository.git('rebase', 'other')).toThrow();
    },
  ],
  ['a bisect is under way', 'under way', ({ git }) => git('bisect', 'start')],
  [
    'an ignored file is in the way',
    'overwrite what is not its own: mine.txt',
    (repository) => {
      toOverwrite(repository, 'mine.txt');
      // An exclude file belongs to no branch, so mine.txt is ignored whatever is checked out.
      repository.write('.git/info/exclude', 'mine.txt');
    },
  ],
  [
    'a file is in the way that git was to forget',
    'overwrite what is not its own: mine.txt',
    (repository) => {
      repository.commit('mine.txt', 'once');
      // Gone from the index but still on disk. `task` is not made here and would begin at `main`,
      // whose commit has the file.
      repository.git('rm', '--quiet', '--cached', 'mine.txt');
      repository.write('.git/info/exclude', 'mine.txt');
    },
  ],
  [
    'another repository is in the way',
    'overwrite what is not its own: lib/mine.txt',
    (repository) => {
      toOverwrite(repository, 'lib/mine.txt');
      // `isInRepository` finds lib/.git above lib/mine.txt, so the file counts as the other
      // repository's.
      repository.git('init', '--quiet', 'lib');
      repository.write('lib/mine.txt', 'mine');
    },
  ],
])('discards nothing when %s', async (_cause, error, arrange, branch = 'task') => {
  arrange(shop);
  shop.write('README.md', 'changed');
  // Has to come after `arrange`: switching back to `main` there removes the mine.txt that was
  // committed on `task`.
  shop.write('mine.txt', 'mine');
  // Status would show the same letters if other text stood in a changed file, so the contents are
  // compared as well.
  const state = () => [
    shop.git('rev-parse', '--abbrev-ref', 'HEAD'),
    shop.git('status', '--short'),
    shop.read('README.md'),
    shop.read('mine.txt'),
  ];
  const before = state();
  expect(await force(branch)).toMatchObject({ success: false, message: expect.stringContaining(error) });
  expect(state()).toEqual(before);
});
