/*
 * Runs both ways of checking out a branch against real git repositories and compares the answers
 * with what git itself then reports. Before each test `testRepository` makes a new `shop`, which
 * the helpers share. `checkout` and `force` ask through `checkoutAnswers` and hand back the first
 * repository's result. The tests arrange a state with plain git commands, ask for a branch, and
 * then read branch, status and files again. The forced way has its own group, where much of the
 * work is to show what must survive a refusal.
 */
import { existsSync, renameSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { testRepository, type TestRepository } from '#testing/testRepository.ts';
import { checkoutAnswers } from './checkout.ts';
import { fetchRemote } from './git.ts';

/**
 * What a refusal for uncommitted changes looks like without the name of its repository, so that a
 * test can spread it into an expected result.
 */
const DIRTY = {
  success: false,
  message: 'Repository has uncommitted changes. Please commit or stash them first.',
  error: 'Uncommitted changes present',
};

vi.setConfig({ testTimeout: 60_000 }); // each runs dozens of programs

let shop: TestRepository;
beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  shop = testRepository();
});

/** Asks for the branch in all repositories, and answers the first one's result. */
async function checkout(branch: string, way: 'git-checkout-branch' | 'git-force-checkout' = 'git-checkout-branch') {
  // The `null` stands for no project, so the settings alone decide which repositories are asked.
  // `shop` comes first among them, which is why one result is enough for the callers.
  const { results } = await checkoutAnswers(shop.settings)[way](branch, null);
  return results[0]!;
}
const force = (branch: string) => checkout(branch, 'git-force-checkout');

/**
 * Branch, upstream and changes in one string: the first line is `## main...origin/main`, and each
 * changed file adds a line. A bare `## task` therefore proves a clean tree on a branch without
 * upstream.
 */
const current = ({ git }: TestRepository) => git('status', '--short', '--branch');
/**
 * The text defaults to the path, so a file's content tells which commit wrote it.
 */
const commit = ({ git, write }: TestRepository, path: string, text = path) => {
  write(path, text);
  // `--force` lets a test commit a path that is ignored, such as `.env`.
  git('add', '--force', path);
  git('commit', '--quiet', '--message', path);
};
/** Somebody else's commit: only the remote has it. */
const commitThere = (repository: TestRepository, path: string, branch: string) => {
  // The commit is made here, pushed, and then taken back by `reset`. Whatever else is uncommitted
  // in tracked files would go with it, so call this on a clean tree.
  commit(repository, path);
  repository.git('push', '--quiet', 'origin', `HEAD:refs/heads/${branch}`);
  repository.git('reset', '--quiet', '--hard', 'HEAD~');
  // The push also left a remote-tracking ref. Without its removal the branch would be known here
  // already, and a checkout that never fetches would pass.
  repository.git('update-ref', '-d', `refs/remotes/origin/${branch}`);
};

test('each repository fares for itself', async () => {
  const [site, api, gone] = ['site', 'api', 'gone'].map((name) => testRepository(name, shop)) as [
    TestRepository,
    TestRepository,
    TestRepository,
  ];
  // One state for each repository: `shop` can get the branch from the remote only, `site` has it
  // locally, `api` has an uncommitted file, and the folder of `gone` is moved away. The space and
  // the umlaut matter because git quotes such paths in much of its output.
  commitThere(shop, 'ä b.txt', 'task/1');
  site.git('branch', 'task/1');
  api.write('new.txt', 'mine');
  renameSync(gone.folder, `${gone.folder}-moved`);

  const answer = await checkoutAnswers(shop.settings)['git-checkout-branch']('task/1', null);
  const done = { success: true, message: 'Successfully checked out branch', branch: 'task/1' };
  // The answer as a whole succeeds although two of the four repositories fail, so a caller has to
  // look at each result. The results keep the order of the repositories.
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
  // `shop` follows the remote's branch since it was made from it, the local branch of `site` has
  // no upstream, and `api` is still on `main` with its file.
  expect([shop, site, api].map(current)).toEqual([
    '## task/1...origin/task/1',
    '## task/1',
    '## main...origin/main\n?? new.txt',
  ]);
  expect(shop.read('ä b.txt')).toBe('ä b.txt');
});

test('a remote can be fetched for two at once', async () => {
  const branches = Array.from({ length: 50 }, (_, at) => `theirs/${at}`);
  // Both rounds push all 50 branches, so the remote ends with each of them at `new`.
  for (const text of ['old', 'new']) {
    commit(shop, 'a', text);
    shop.git('push', '--quiet', 'origin', ...branches.map((branch) => `main:refs/heads/${branch}`));
  }
  // Sets the remote-tracking refs back to the commit `old`. Both fetches then have 50 refs to
  // move, which makes them likely to meet at the same ref locks.
  for (const branch of branches) shop.git('update-ref', `refs/remotes/origin/${branch}`, 'HEAD~');
  await Promise.all([fetchRemote(shop.folder, 'origin'), fetchRemote(shop.folder, 'origin')]);
});

test.each([checkout, force])('a new branch begins at the newest base, not at the task before (%#)', async (ask) => {
  // The remote's `main` is now one commit ahead of the local one, and the branch `before` has a
  // commit that must not get into the new branch.
  commitThere(shop, 'newest.txt', 'main');
  shop.git('switch', '--quiet', '--create', 'before');
  commit(shop, 'before.txt');
  expect(await ask('task')).toMatchObject({ success: true, branch: 'task' });
  expect(current(shop)).toBe('## task');
  expect(shop.git('ls-files')).toBe('README.md\nnewest.txt');
  // The local base was brought forward too. A new branch at the remote's commit with `main` left
  // behind would fail here.
  expect(shop.git('rev-parse', 'main')).toBe(shop.git('rev-parse', 'task'));
});

test('a new branch begins at the current commit when there is no base, even before the first', async () => {
  // The base `gone` exists neither here nor at the remote, and `empty` has no base configured at
  // all.
  const [repos, empty] = [[{ name: 'shop', path: 'shop', baseBranch: 'gone' }], testRepository('empty', shop)];
  shop.settings.set('git.projectConfigs', { 5: { repos: [...repos, { name: 'empty', path: 'empty' }] } });
  commit(shop, 'here.txt');
  // Takes `empty` back to before its first commit. With its refs deleted the index still lists the
  // files, so `rm --cached` empties it, and only then are they untracked and can be removed by
  // `clean`.
  empty.git('--git-dir', empty.remote, 'update-ref', '-d', 'refs/heads/main');
  empty.git('update-ref', '-d', 'HEAD');
  empty.git('rm', '--quiet', '--cached', '-r', '.');
  empty.git('clean', '--quiet', '--force');

  const { results } = await checkoutAnswers(shop.settings)['git-checkout-branch']('task', '5');
  expect(results).toMatchObject([{ success: true }, { success: true }]);
  expect(current(shop)).toBe('## task');
  expect(existsSync(join(shop.folder, 'here.txt'))).toBe(true);
  expect(current(empty)).toBe('## No commits yet on task');
});

test('submodules follow, and none is in the way', async () => {
  const lib = testRepository('lib', shop);
  // Branched off before the submodule is added, so going there has to remove `lib` and coming back
  // has to bring it again.
  shop.git('branch', 'without');
  shop.git('submodule', '--quiet', 'add', lib.remote, 'lib');
  shop.git('commit', '--quiet', '--message', 'Add lib');
  shop.git('switch', '--quiet', '--create', 'newer');
  // `newer` records a later commit of `lib` than `main` does. The file `newer.txt` thus tells
  // which of the two commits the submodule has checked out.
  commitThere(lib, 'newer.txt', 'main');
  shop.git('submodule', '--quiet', 'update', '--remote');
  shop.git('commit', '--quiet', '--all', '--message', 'Newer lib');

  const newer = join(shop.folder, 'lib/newer.txt');
  expect(await checkout('main')).toMatchObject({ success: true });
  // `[ahead 1]` is the commit `Add lib`, which was never pushed. A submodule left at the wrong
  // commit would add a line for `lib`.
  expect([current(shop), existsSync(newer)]).toEqual(['## main...origin/main [ahead 1]', false]);
  expect(await checkout('without')).toMatchObject({ success: true });
  expect(await checkout('newer')).toMatchObject({ success: true });
  expect([current(shop), existsSync(newer)]).toEqual(['## newer', true]);

  // An untracked file inside the submodule outlasts even a forced checkout of a branch without
  // `lib`. In the last status ` ? lib` says that the submodule has untracked content.
  shop.write('lib/mine.txt', 'mine');
  expect(await force('without')).toMatchObject({ success: true });
  expect(await force('main')).toMatchObject({ success: true });
  expect([current(shop), shop.read('lib/mine.txt')]).toEqual(['## main...origin/main [ahead 1]\n ? lib', 'mine']);
});

test('a merge that changed nothing yet is not left, nor an ignored file overwritten', async () => {
  shop.git('switch', '--quiet', '--create', 'task');
  commit(shop, '.env', 'theirs');
  shop.git('switch', '--quiet', 'main');
  // Ignored by the repository's own exclude file, `.env` does not show in the status, although
  // `task` tracks a file of that name and would overwrite it.
  shop.write('.git/info/exclude', '.env');
  shop.write('.env', 'mine');
  expect(await checkout('task')).toMatchObject({ success: false, error: expect.stringContaining('.env') });

  // The strategy `ours` keeps the tree as it is, so the status is clean while `MERGE_HEAD` exists.
  // Looking for changed files alone would miss this merge.
  shop.git('merge', '--quiet', '--no-commit', '--strategy', 'ours', 'task');
  expect(await checkout('other')).toMatchObject({ success: false, error: expect.stringContaining('while merging') });
  expect(existsSync(join(shop.folder, '.git/MERGE_HEAD'))).toBe(true);
  expect([shop.read('.env'), shop.git('branch', '--list', 'other')]).toEqual(['mine', '']);
});

describe('by force', () => {
  test('discards all that is not committed, and nothing that is ignored', async () => {
    const { git, write } = shop;
    // `task` is branched off before `.gitignore` is committed, which is why `.env` turns from
    // ignored to untracked at the end.
    git('branch', 'task');
    commit(shop, '.gitignore', '.env');
    // To git `[id].js` is also a pattern that matches `i.js` and `d.js`, so paths handed on to it
    // must still reach the file with the brackets.
    commit(shop, '[id].js');
    git('switch', '--quiet', '--create', 'other');
    commit(shop, 'README.md', 'other');
    git('switch', '--quiet', 'main');
    commit(shop, 'README.md', 'main');
    // Both branches changed `README.md`, so the merge stops with a conflict and git exits with an
    // error. From here there are conflicted, changed, staged and untracked files at once.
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

  // `other` and `main` change the same file in different ways, so joining them in any manner stops
  // halfway.
  const toConflict = ({ git }: TestRepository) => {
    git('switch', '--quiet', '--create', 'other');
    commit(shop, 'README.md', 'other');
    git('switch', '--quiet', 'main');
    commit(shop, 'README.md', 'main');
  };
  // Only `task` tracks the path. Whatever a test then puts there while on `main` is in the way of
  // a checkout.
  const toOverwrite = ({ git }: TestRepository, path: string) => {
    git('switch', '--quiet', '--create', 'task');
    commit(shop, path, 'theirs');
    git('switch', '--quiet', 'main');
  };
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
        // Each side has a commit that the other lacks, so `main` cannot be fast-forwarded.
        commitThere(repository, 'theirs.txt', 'main');
        commit(repository, 'ours.txt');
      },
    ],
    [
      'a rebase is under way',
      'under way',
      (repository) => {
        toConflict(repository);
        expect(() => repository.git('rebase', 'other')).toThrow();
      },
    ],
    ['a bisect is under way', 'under way', ({ git }) => git('bisect', 'start')],
    [
      'an ignored file is in the way',
      'overwrite what is not its own: mine.txt',
      (repository) => {
        toOverwrite(repository, 'mine.txt');
        repository.write('.git/info/exclude', 'mine.txt');
      },
    ],
    [
      'a file is in the way that git was to forget',
      'overwrite what is not its own: mine.txt',
      (repository) => {
        // The last commit has the file as `once`, while the index no longer lists it. The content
        // written later is then ignored by git, yet a checkout of a commit with that path would
        // replace it.
        commit(repository, 'mine.txt', 'once');
        repository.git('rm', '--quiet', '--cached', 'mine.txt');
        repository.write('.git/info/exclude', 'mine.txt');
      },
    ],
    [
      'another repository is in the way',
      'overwrite what is not its own: lib/mine.txt',
      (repository) => {
        toOverwrite(repository, 'lib/mine.txt');
        // A repository nested in the folder hides its files from the outer status, which names the
        // folder at most.
        repository.git('init', '--quiet', 'lib');
        repository.write('lib/mine.txt', 'mine');
      },
    ],
  ])('discards nothing when %s', async (_cause, error, arrange, branch = 'task') => {
    // The arrangement comes first because it switches branches and commits, which the uncommitted
    // changes below might hinder.
    arrange(shop);
    shop.write('README.md', 'changed');
    shop.write('mine.txt', 'mine');
    // The contents are read as well, since the status would show the same line for a file that was
    // changed to something else.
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
});
