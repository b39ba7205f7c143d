import { chmodSync, existsSync, renameSync, rmSync, symlinkSync } from 'node:fs';
import { join } from 'node:path';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { testRepository, type TestRepository } from '#testing/testRepository.ts';
import type { Settings } from '../../settings.ts';
import { workTreeAnswers } from '../changes/workTree.ts';
import { fetchRemote } from '../refs/fetchRemote.ts';
import { checkoutAnswers } from './checkout.ts';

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
  const { results } = await checkoutAnswers(shop.settings)[way](branch, null);
  return results[0]!;
}
const force = (branch: string) => checkout(branch, 'git-force-checkout');

const current = ({ git }: TestRepository) => git('status', '--short', '--branch');
const commit = ({ git, write }: TestRepository, path: string, text = path) => {
  write(path, text);
  git('add', '--force', path);
  git('commit', '--quiet', '--message', path);
};
/** Somebody else's commit: only the remote has it. */
const commitThere = (repository: TestRepository, path: string, branch: string) => {
  commit(repository, path);
  repository.git('push', '--quiet', 'origin', `HEAD:refs/heads/${branch}`);
  repository.git('reset', '--quiet', '--hard', 'HEAD~');
  repository.git('update-ref', '-d', `refs/remotes/origin/${branch}`);
};

test('each repository fares for itself', async () => {
  const [site, api, gone] = ['site', 'api', 'gone'].map((name) => testRepository(name, shop)) as [
    TestRepository,
    TestRepository,
    TestRepository,
  ];
  commitThere(shop, 'ä b.txt', 'task/1');
  site.git('branch', 'task/1');
  api.write('new.txt', 'mine');
  renameSync(gone.folder, `${gone.folder}-moved`);

  const answer = await checkoutAnswers(shop.settings)['git-checkout-branch']('task/1', null);
  const done = { success: true, message: 'Successfully checked out branch', branch: 'task/1' };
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
    '## task/1',
    '## main...origin/main\n?? new.txt',
  ]);
  expect(shop.read('ä b.txt')).toBe('ä b.txt');
});

test('a remote can be fetched for two at once', async () => {
  const branches = Array.from({ length: 50 }, (_, at) => `theirs/${at}`);
  for (const text of ['old', 'new']) {
    commit(shop, 'a', text);
    shop.git('push', '--quiet', 'origin', ...branches.map((branch) => `main:refs/heads/${branch}`));
  }
  for (const branch of branches) shop.git('update-ref', `refs/remotes/origin/${branch}`, 'HEAD~');
  await Promise.all([fetchRemote(shop.folder, 'origin'), fetchRemote(shop.folder, 'origin')]);
});

test.each([checkout, force])('a new branch begins at the newest base, not at the task before (%#)', async (ask) => {
  commitThere(shop, 'newest.txt', 'main');
  shop.git('switch', '--quiet', '--create', 'before');
  commit(shop, 'before.txt');
  expect(await ask('task')).toMatchObject({ success: true, branch: 'task' });
  expect(current(shop)).toBe('## task');
  expect(shop.git('ls-files')).toBe('README.md\nnewest.txt');
  expect(shop.git('rev-parse', 'main')).toBe(shop.git('rev-parse', 'task'));
});

/** Leaves the repository on another task's branch, with a commit of its own. */
const workOn = (repository: TestRepository, branch: string) => {
  repository.git('switch', '--quiet', '--create', branch);
  commit(repository, branch);
};

test.each<[state: string, arrange: (repository: TestRepository) => void, files: string, note?: string]>([
  ['the base is "develop"', ({ settings }) => useBase(settings, 'develop'), 'README.md develop.txt'],
  ['the base is gone', ({ settings }) => useBase(settings, 'gone'), 'README.md', 'begins at "main"'],
  [
    'the base is gone, and the last task merged',
    (repository) => {
      useBase(repository.settings, 'gone');
      repository.git('push', '--quiet', 'origin', 'last:main');
      commitThere(repository, 'newer.txt', 'main');
    },
    'README.md last',
    'begins at the current commit',
  ],
  [
    'the default branch has another name by now, and the base is the old one',
    ({ git, remote, settings }) => {
      useBase(settings, 'main');
      git('--git-dir', remote, 'branch', '--move', 'main', 'trunk');
      git('push', '--quiet', 'origin', 'refs/remotes/origin/develop:refs/heads/trunk');
    },
    'README.md develop.txt',
    'begins at "trunk"',
  ],
  [
    'the remote was never asked for its default branch',
    ({ git, remote }) => {
      git('remote', 'set-head', 'origin', '--delete');
      git('--git-dir', remote, 'symbolic-ref', 'HEAD', 'refs/heads/develop');
    },
    'README.md develop.txt',
  ],
])('a new branch has nothing of the last task when %s', async (_state, arrange, files, note) => {
  shop.git('switch', '--quiet', '--create', 'develop');
  commit(shop, 'develop.txt');
  shop.git('push', '--quiet', 'origin', 'develop');
  shop.git('switch', '--quiet', 'main');
  shop.git('branch', '-D', 'develop');
  workOn(shop, 'last');
  arrange(shop);

  const { results } = await checkoutAnswers(shop.settings)['git-checkout-branch']('task', '5');
  expect(results).toMatchObject([{ success: true, ...(note && { notes: [expect.stringContaining(note)] }) }]);
  expect(shop.git('ls-files').replaceAll('\n', ' ')).toBe(files);
});

function useBase(settings: Settings, baseBranch: string) {
  settings.set('git.projectConfigs', { 5: { repos: [{ name: 'shop', path: 'shop', baseBranch }] } });
}

test('a new branch may begin before the first commit', async () => {
  shop.git('--git-dir', shop.remote, 'update-ref', '-d', 'refs/heads/main');
  shop.git('update-ref', '-d', 'HEAD');
  shop.git('rm', '--quiet', '--cached', '-r', '.');
  shop.git('clean', '--quiet', '--force');
  expect(await checkout('task')).toMatchObject({ success: true });
  expect(current(shop)).toBe('## No commits yet on task');
});

test('a clone of one branch learns of others, and misses none that is gone', async () => {
  commitThere(shop, 'theirs.txt', 'task');
  commitThere(shop, 'newest.txt', 'develop');
  shop.git('config', 'remote.origin.fetch', '+refs/heads/main:refs/remotes/origin/main');
  useBase(shop.settings, 'develop');
  const start = async (branch: string) => {
    const { results } = await checkoutAnswers(shop.settings)['git-checkout-branch'](branch, '5');
    expect(results).toMatchObject([{ success: true }]);
    return shop.git('ls-files').split('\n');
  };
  expect(await start('task')).toContain('theirs.txt');
  commit(shop, 'ours.txt');
  shop.git('push', '--quiet');
  expect(shop.git('--git-dir', shop.remote, 'rev-parse', 'task')).toBe(shop.git('rev-parse', 'task'));

  shop.git('--git-dir', shop.remote, 'branch', '--quiet', '-D', 'main', 'task');
  expect(await start('new')).toEqual(['README.md', 'newest.txt']);
  expect(shop.git('branch', '--remotes')).toBe('  origin/develop');
});

test('submodules follow, and none is in the way', async () => {
  const lib = testRepository('lib', shop);
  shop.git('branch', 'without');
  shop.git('submodule', '--quiet', 'add', lib.remote, 'lib');
  shop.git('commit', '--quiet', '--message', 'Add lib');
  shop.git('switch', '--quiet', '--create', 'newer');
  commitThere(lib, 'newer.txt', 'main');
  shop.git('submodule', '--quiet', 'update', '--remote');
  shop.git('commit', '--quiet', '--all', '--message', 'Newer lib');

  const newer = join(shop.folder, 'lib/newer.txt');
  expect(await checkout('main')).toMatchObject({ success: true });
  expect([current(shop), existsSync(newer)]).toEqual(['## main...origin/main [ahead 1]', false]);
  expect(await checkout('without')).toMatchObject({ success: true });
  expect(await checkout('newer')).toMatchObject({ success: true });
  expect([current(shop), existsSync(newer)]).toEqual(['## newer', true]);

  shop.write('lib/mine.txt', 'mine');
  expect(await force('without')).toMatchObject({ success: true });
  expect(await force('main')).toMatchObject({ success: true });
  expect([current(shop), shop.read('lib/mine.txt')]).toEqual(['## main...origin/main [ahead 1]\n ? lib', 'mine']);
});

describe('with a submodule', () => {
  let lib: TestRepository;
  const libHead = () => shop.git('-C', 'lib', 'rev-parse', '--abbrev-ref', 'HEAD');
  beforeEach(() => {
    lib = testRepository('lib', shop);
    shop.settings.set('git.globalRepos', ['shop']);
    shop.git('submodule', '--quiet', 'add', lib.remote, 'lib');
    shop.git('commit', '--quiet', '--message', 'Add lib');
    shop.git('push', '--quiet');
  });

  test.each([checkout, force])('all or nothing changes (%#)', async (ask) => {
    const { git } = shop;
    git('switch', '--quiet', '--create', 'task');
    git('-C', 'lib', 'commit', '--quiet', '--allow-empty', '--message', 'Here alone');
    const lost = git('-C', 'lib', 'rev-parse', 'HEAD');
    git('commit', '--quiet', '--all', '--message', 'Newer lib');
    git('switch', '--quiet', 'main');
    git('-C', 'lib', 'reset', '--quiet', '--hard', 'HEAD~');
    git('-C', 'lib', 'reflog', 'expire', '--expire=now', '--all');
    git('-C', 'lib', 'gc', '--quiet', '--prune=now');
    git('switch', '--quiet', '--detach');
    commit(shop, 'on no branch');
    const before = [git('rev-parse', 'HEAD'), git('branch'), libHead(), current(shop)];
    if (ask === force) shop.write('README.md', 'changed');

    const { success, message } = await ask('task');
    expect([success, message]).toEqual([false, expect.stringContaining('The submodule "lib" cannot follow')]);
    expect(message).toContain(`Its commit ${lost.slice(0, 8)} is not here`);
    if (ask === force) {
      expect(shop.read('README.md')).toBe('changed');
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

    expect(await checkout('task')).toMatchObject({
      success: true,
      notes: [
        `Commits made on no branch are kept in "${kept}".`,
        `Commits made on no branch in "lib" are kept in "${keptInLib}".`,
      ],
    });
    expect([git('rev-parse', kept), git('-C', 'lib', 'rev-parse', keptInLib)]).toEqual([made, madeInLib]);
    git('switch', '--quiet', '--detach', kept);
    expect(await checkout('task')).not.toHaveProperty('notes');
    expect(git('branch', '--list', 'kept-*').split('\n')).toHaveLength(1);
  });

  test('it fetches what it lacks, whatever is wrong on other branches', async () => {
    const { git, remote } = shop;
    const theirs = join(shop.home, 'theirs');
    git('clone', '--quiet', '--recurse-submodules', remote, theirs);
    for (const branch of ['task', 'broken']) {
      git('-C', join(theirs, 'lib'), 'commit', '--quiet', '--allow-empty', '--message', 'Newer');
      if (branch === 'task') git('-C', join(theirs, 'lib'), 'push', '--quiet', 'origin', `HEAD:refs/heads/${branch}`);
      git('-C', theirs, 'switch', '--quiet', '--create', branch);
      git('-C', theirs, 'commit', '--quiet', '--all', '--message', 'Newer lib');
      git('-C', theirs, 'push', '--quiet', 'origin', branch);
    }
    expect(await checkout('task')).toMatchObject({ success: true });
    expect(git('-C', 'lib', 'rev-parse', 'HEAD')).toBe(git('rev-parse', 'HEAD:lib'));
  });

  test('no commit sets it back', async () => {
    const { git } = shop;
    commitThere(lib, 'newer.txt', 'main');
    git('submodule', '--quiet', 'update', '--remote');
    git('commit', '--quiet', '--all', '--message', 'Newer lib');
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

test.each([checkout, force])(
  'a checkout that breaks off leaves nothing of the branch among the changes (%#)',
  async (ask) => {
    shop.git('switch', '--quiet', '--create', 'task');
    commit(shop, 'README.md', 'theirs');
    commit(shop, '.gitattributes', '*.bin filter=lfs');
    commit(shop, 'large.bin');
    shop.git('switch', '--quiet', 'main');
    shop.git('config', 'filter.lfs.smudge', 'git-lfs-is-missing');
    shop.git('config', 'filter.lfs.required', 'true');
    const { success, message } = await ask('task');
    expect([success, current(shop)]).toEqual([false, '## main...origin/main']);
    expect(message).toMatch(/smudge filter lfs failed[^]*in the stash "Unfinished checkout of task/);
  },
);

test.each([checkout, force])('files that git could not write are named (%#)', async (ask) => {
  workOn(shop, 'task');
  const blob = shop.git('rev-parse', 'task:task');
  shop.git('switch', '--quiet', 'main');
  rmSync(join(shop.folder, '.git/objects', blob.slice(0, 2), blob.slice(2)));
  const message = 'Git error: These files could not be checked out: task';
  expect(await ask('task')).toMatchObject({ success: false, message });
});

test.each([checkout, force])('a hook that fails afterwards does not keep a branch from its steps (%#)', async (ask) => {
  commitThere(shop, 'newest.txt', 'main');
  shop.write('.git/hooks/post-checkout', '#!/bin/sh\necho git-lfs was not found\nexit 2');
  chmodSync(join(shop.folder, '.git/hooks/post-checkout'), 0o755);
  if (ask === force) shop.write('mine.txt', 'mine');
  expect(await ask('task')).toMatchObject({ success: true });
  expect(current(shop)).toBe('## task');
  expect(shop.git('rev-parse', 'main')).toBe(shop.git('rev-parse', 'task'));
  expect(vi.mocked(console.error).mock.calls.join()).toContain('git-lfs was not found');

  shop.write('.git/hooks/post-checkout', '#!/bin/sh\necho half > made.txt\necho Broken\nexit 2');
  if (ask === checkout) expect(await ask('other')).toMatchObject({ success: false, message: 'Git error: Broken' });
});

test('a merge that changed nothing yet is not left, nor an ignored file overwritten', async () => {
  shop.git('switch', '--quiet', '--create', 'task');
  commit(shop, '.env', 'theirs');
  shop.git('switch', '--quiet', 'main');
  shop.write('.git/info/exclude', '.env');
  shop.write('.env', 'mine');
  expect(await checkout('task')).toMatchObject({ success: false, error: expect.stringContaining('.env') });

  shop.git('merge', '--quiet', '--no-commit', '--strategy', 'ours', 'task');
  expect(await checkout('other')).toMatchObject({ success: false, error: expect.stringContaining('while merging') });
  expect(existsSync(join(shop.folder, '.git/MERGE_HEAD'))).toBe(true);
  expect([shop.read('.env'), shop.git('branch', '--list', 'other')]).toEqual(['mine', '']);
});

describe('by force', () => {
  test('discards all that is not committed, and nothing that is ignored', async () => {
    const { git, write } = shop;
    git('branch', 'task');
    commit(shop, '.gitignore', '.env');
    commit(shop, '[id].js');
    git('switch', '--quiet', '--create', 'other');
    commit(shop, 'README.md', 'other');
    git('switch', '--quiet', 'main');
    commit(shop, 'README.md', 'main');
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

  test('restores a folder that was moved, with a link in its place', async () => {
    for (const file of ['src/a', 'src/b']) commit(shop, file);
    shop.git('branch', 'task');
    renameSync(join(shop.folder, 'src'), join(shop.folder, 'old'));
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
    commit(shop, 'README.md', 'other');
    git('switch', '--quiet', 'main');
    commit(shop, 'README.md', 'main');
  };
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
        repository.git('init', '--quiet', 'lib');
        repository.write('lib/mine.txt', 'mine');
      },
    ],
  ])('discards nothing when %s', async (_cause, error, arrange, branch = 'task') => {
    arrange(shop);
    shop.write('README.md', 'changed');
    shop.write('mine.txt', 'mine');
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
