import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';
import { beforeEach, expect, test, vi } from 'vitest';
import { hostAt, playCodeHosts } from '#testing/playCodeHosts.ts';
import { testRepository, type TestRepository } from '#testing/testRepository.ts';
import { pullRequestAnswers } from './pullRequests.ts';

const inThisFolder = (name: string) => fileURLToPath(new URL(name, import.meta.url));

let shop: TestRepository;
beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue();
  shop = testRepository();
  playCodeHosts(shop);
  hostAt('github.com', shop);
});

function commit({ git, write }: TestRepository, text: string): void {
  write('till.txt', text);
  git('add', '.');
  git('commit', '--quiet', '--message', `WIP: ${text}`);
}

/** Puts a repository on the task's branch. */
function begin({ git }: TestRepository): void {
  git('checkout', '--quiet', '-b', 'fix-till');
}

const create = (branch = 'fix-till') => pullRequestAnswers(shop.settings)['git-create-pr'](branch, 'Fix it', null);
const update = (branch = 'fix-till', committed?: readonly string[]) =>
  pullRequestAnswers(shop.settings)['git-update-pr'](branch, 'Round up', null, committed);

/** What GitHub has of a repository's only pull request. */
function pullRequest({ home, name }: TestRepository, field: 'title' | 'head' | 'base' | 'body' | 'comments'): string {
  const pulls = join(home, 'pulls/tallow', name);
  expect(readdirSync(pulls)).toEqual(['1']);
  return readFileSync(join(pulls, '1', field), 'utf8');
}

/** The names of the branches that the shop's remote has. */
function branchesThere(): string {
  const published = shop.git('ls-remote', '--heads', 'origin').matchAll(/refs\/heads\/(.*)/g);
  return [...published].map(([, name]) => name).join(' ');
}

const OF_SHOP = 'https://github.com/tallow/shop/pull/1';
const OF_SITE = 'https://github.com/tallow/site/pull/1';
const PUSHED = { success: true, hasPushed: true };

test('a task has one pull request in each repository, and they name each other', async () => {
  const site = testRepository('site', shop);
  const api = testRepository('api', shop);
  hostAt('github.com', site);
  hostAt('bitbucket.org', api);
  for (const repository of [shop, site, api]) {
    begin(repository);
    commit(repository, 'Round');
  }
  shop.git('branch', 'next-task', 'main');
  shop.git('checkout', '--quiet', 'next-task');

  expect(await create()).toEqual({
    success: true,
    results: [
      { repo: 'shop', message: 'Pull request created', prUrl: OF_SHOP, hasOpened: true, ...PUSHED },
      { repo: 'site', message: 'Pull request created', prUrl: OF_SITE, hasOpened: true, ...PUSHED },
      {
        repo: 'api',
        message: 'Branch pushed to Bitbucket',
        prUrl: 'https://bitbucket.org/tallow/api/pull-requests/new?source=fix-till',
        ...PUSHED,
      },
    ],
  });
  expect(pullRequest(shop, 'title')).toBe('Fix it');
  expect(pullRequest(shop, 'body')).toContain(`\n- **site**: ${OF_SITE}\n<!--`);
  expect(pullRequest(site, 'body')).toContain(`\n- **shop**: ${OF_SHOP}\n<!--`);

  // The next commit, while another task's branch is current in one repository.
  commit(site, 'Round up');
  expect(await update()).toEqual({
    success: true,
    results: [
      { repo: 'shop', message: 'PR updated with new commit', prUrl: OF_SHOP, success: true, hasPushed: false },
      { repo: 'site', message: 'PR updated with new commit', prUrl: OF_SITE, ...PUSHED },
      { repo: 'api', message: 'Changes pushed to Bitbucket', success: true, hasPushed: false },
    ],
  });
  expect(pullRequest(site, 'comments')).toBe('✅ New commit pushed: Round up');
  const elsewhere = await update('fix-till', ['api']); // a commit that the others don't have
  expect(elsewhere.results).toMatchObject([{ repo: 'api', success: true, message: 'Changes pushed to Bitbucket' }]);
  for (const { git } of [shop, site, api]) {
    expect(git('ls-remote', '--heads', 'origin').split(/\s/)).toEqual([
      git('rev-parse', 'fix-till'),
      'refs/heads/fix-till',
      git('rev-parse', 'main'),
      'refs/heads/main',
    ]);
    expect(git('rev-parse', '--abbrev-ref', 'fix-till@{upstream}')).toBe('origin/fix-till');
  }
  expect(shop.git('branch', '--show-current')).toBe('next-task');
});

test.each(['pr create', 'pr edit'])(
  'a run that was killed after its first "gh %s" is finished by the next',
  async (last) => {
    const site = testRepository('site', shop);
    hostAt('github.com', site);
    for (const repository of [shop, site]) {
      begin(repository);
      commit(repository, 'Round');
    }
    const program = join(shop.home, 'program');
    await build({
      configFile: false,
      logLevel: 'warn',
      define: { __GIT_BASE_DIR__: '""' },
      build: {
        ssr: inThisFolder('pullRequests.ts'),
        outDir: program,
        emptyOutDir: true,
        rolldownOptions: { output: { format: 'es' } },
      },
    });
    const values = { 'git.baseDir': join(shop.home, 'projects'), 'git.globalRepos': ['shop', 'site'] };
    writeFileSync(
      join(program, 'run.mjs'),
      `import { pullRequestAnswers } from './pullRequests.js';
    const values = ${JSON.stringify(values)};
    await pullRequestAnswers({ get: (key) => values[key] })['git-create-pr']('fix-till', 'Fix it', null);`,
    );
    const killed = spawn(process.execPath, [join(program, 'run.mjs')], {
      env: { ...process.env, GH_KILLS_AFTER: last },
      stdio: 'ignore',
    });
    expect(await once(killed, 'exit')).toEqual([null, 'SIGKILL']);

    expect(await create()).toMatchObject({
      results: [{ message: 'PR already exists', prUrl: OF_SHOP }, { prUrl: OF_SITE }],
    });
    expect(pullRequest(shop, 'body').split(OF_SITE)).toHaveLength(2);
    expect(pullRequest(site, 'body').split(OF_SHOP)).toHaveLength(2);
  },
);

/** As this program names the branch of a task. */
const NAMED = 'task-3f9c2a1b-fix-till';
const REMOVED = `Branch ${NAMED} deleted (no commits found).`;
const TYPED = 'No commits on fix-till to publish.';

test.each<[string, branch: string, arrange: () => void, message: string, here: string, there: string]>([
  [
    'of a task without a commit goes',
    NAMED,
    () => shop.git('push', '--quiet', '--set-upstream', 'origin', NAMED),
    `${REMOVED} Switched back to main.`,
    '* main',
    'main',
  ],
  [
    'that was left goes, and the current one stays current',
    NAMED,
    () => shop.git('checkout', '--quiet', '-b', 'next-task'),
    REMOVED,
    '  main\n* next-task',
    'main',
  ],
  [
    'stays on the remote with what others have pushed to it',
    NAMED,
    () => {
      commit(shop, 'Round');
      shop.git('push', '--quiet', 'origin', NAMED);
      shop.git('reset', '--quiet', '--hard', 'main');
    },
    `${REMOVED} Switched back to main.`,
    '* main',
    `main ${NAMED}`,
  ],
  [
    'stays on this machine while nothing is committed',
    NAMED,
    () => shop.write('draft.ts', 'half a thought'),
    `No commits on ${NAMED} to publish`,
    `  main\n* ${NAMED}`,
    'main',
  ],
  [
    'stays with a commit that the base has only here',
    NAMED,
    () => {
      commit(shop, 'Round');
      shop.git('branch', '--force', 'main', NAMED);
    },
    'Pull request created',
    `  main\n* ${NAMED}`,
    `main ${NAMED}`,
  ],
  [
    'stays with the commits that the base has as one',
    NAMED,
    () => {
      commit(shop, 'Round');
      commit(shop, 'Round up');
      shop.git('checkout', '--quiet', 'main');
      shop.git('merge', '--quiet', '--squash', NAMED);
      shop.git('commit', '--quiet', '--message', 'Fix it');
      shop.git('push', '--quiet', 'origin', 'main');
      shop.git('checkout', '--quiet', NAMED);
    },
    'Pull request created',
    `  main\n* ${NAMED}`,
    `main ${NAMED}`,
  ],
  [
    'whose name somebody typed stays, here and on the remote',
    'fix-till',
    () => shop.git('push', '--quiet', 'origin', 'fix-till'),
    `${TYPED} Switched back to main.`,
    '  fix-till\n* main',
    'fix-till main',
  ],
  ['that is the base stays', 'main', () => {}, 'main is the base branch, and has no pull request', '* main', 'main'],
  [
    "that is another project's base stays",
    NAMED,
    () => {
      shop.settings.set('git.projectConfigs', { 7: { repos: [{ name: 'till', path: 'shop', baseBranch: NAMED }] } });
      shop.git('push', '--quiet', 'origin', NAMED);
    },
    `No commits on ${NAMED} to publish. Switched back to main.`,
    `* main\n  ${NAMED}`,
    `main ${NAMED}`,
  ],
  [
    'stays, here and on the remote, while another work tree has it',
    NAMED,
    () => {
      shop.git('push', '--quiet', 'origin', NAMED);
      shop.git('checkout', '--quiet', 'main');
      shop.git('worktree', 'add', '--quiet', join(shop.home, 'beside'), NAMED);
    },
    `No commits on ${NAMED} to publish. Switched back to main.`,
    `* main\n+ ${NAMED}`,
    `main ${NAMED}`,
  ],
  [
    'stays with a commit that is made while the repository leaves it',
    NAMED,
    () => {
      const commitMeanwhile = `git update-ref refs/heads/${NAMED} "$(git commit-tree -p main -m Round 'main^{tree}')"`;
      writeFileSync(join(shop.folder, '.git/hooks/post-checkout'), `#!/bin/sh\n${commitMeanwhile}\n`, { mode: 0o755 });
    },
    'Pull request created',
    `* main\n  ${NAMED}`,
    `main ${NAMED}`,
  ],
])('a branch %s', async (_, branch, arrange, message, here, there) => {
  if (branch !== 'main') shop.git('checkout', '--quiet', '-b', branch);
  arrange();
  expect(await create(branch)).toMatchObject({ results: [{ message }] });
  expect(shop.git('branch')).toBe(here);
  expect(branchesThere()).toBe(there);
});

test.each([
  ['as it is here', []],
  ['with a later commit of somebody else', ['-p', 'fix-till']],
])('a task that was merged %s is published again with new commits alone', async (_, onTop) => {
  begin(shop);
  commit(shop, 'Round');
  expect(await create()).toMatchObject({ results: [{ prUrl: OF_SHOP }] });
  const make = (...parents: readonly string[]) =>
    shop.git('commit-tree', '-m', 'Fix it', ...parents, 'fix-till^{tree}');
  shop.git('push', '--quiet', 'origin', `${make('-p', 'main')}:main`, ':fix-till'); // as one commit
  const last = onTop.length > 0 ? make(...onTop) : shop.git('rev-parse', 'fix-till');
  writeFileSync(join(shop.home, 'pulls/tallow/shop/1/merged'), last);

  expect(await create()).toEqual({
    success: true,
    results: [{ repo: 'shop', success: true, message: 'The pull request of fix-till is merged' }],
  });
  expect(branchesThere()).toBe('main');
  commit(shop, 'Round up');
  expect(await create()).toMatchObject({ results: [{ prUrl: OF_SHOP.replace('/1', '/2'), hasOpened: true }] });
});

test.each(['github.com', 'bitbucket.org'])('a push to the base itself is told, at %s', async (host) => {
  hostAt(host, shop);
  commit(shop, 'Round');
  expect(await pullRequestAnswers(shop.settings)['git-get-publish-targets']('main', null)).toMatchObject({
    targets: [{ repo: 'shop', hasCommits: true, isBase: true }],
  });
  const { results } = await create('main');
  expect(results).toEqual([{ repo: 'shop', message: expect.any(String), isBase: true, ...PUSHED }]);
  expect(shop.git('ls-remote', 'origin', 'main')).toContain(shop.git('rev-parse', 'main'));
  expect(await update('main')).toMatchObject({ results: [{ hasPushed: false }] }); // with the commit of that stop
});

test('no commit is pushed whose submodule has its own on this machine alone', async () => {
  vi.stubEnv('LC_ALL', 'C.UTF-8');
  vi.stubEnv('LANGUAGE', 'de');
  const parts = testRepository('parts', shop);
  shop.settings.set('git.globalRepos', ['shop']);
  begin(shop);
  shop.git('submodule', '--quiet', 'add', parts.remote, 'parts');
  const inParts = (...args: readonly string[]) => shop.git('-C', 'parts', ...args);
  inParts('commit', '--quiet', '--allow-empty', '--message', 'Turn');
  commit(shop, 'Round');
  const reason = 'Some of its submodules have commits that no remote has. Push these submodules first: parts.';
  expect(await create()).toMatchObject({ results: [{ success: false, reason }] });
  expect(branchesThere()).toBe('main');
  inParts('config', 'remote.origin.fetch', '+refs/heads/main:refs/remotes/origin/main'); // a clone of one branch
  inParts('switch', '--quiet', '--create', 'turn');
  inParts('push', '--quiet', 'origin', 'turn');
  expect(await create()).toMatchObject({ results: [PUSHED] });
});

test('a task goes back to the base that somebody chose for its repository', async () => {
  shop.settings.set('git.projectConfigs', {
    7: { repos: [{ name: 'shop', path: 'shop', baseBranch: 'develop' }] },
    8: { repos: [{ name: 'shop', path: 'shop', baseBranch: 'gone' }] },
  });
  const createIn = async (projectId: string) => {
    const { results } = await pullRequestAnswers(shop.settings)['git-create-pr']('fix-till', 'Fix it', projectId);
    return results[0]!.message;
  };
  shop.git('checkout', '--quiet', '-b', 'develop');
  commit(shop, 'the next version');
  shop.git('push', '--quiet', 'origin', 'develop');
  begin(shop);
  expect(await createIn('7')).toBe(`${TYPED} Switched back to develop.`);

  shop.git('checkout', '--quiet', 'fix-till');
  commit(shop, 'Round');
  expect(await createIn('7')).toBe('Pull request created');
  expect(pullRequest(shop, 'base')).toBe('develop');
  rmSync(join(shop.home, 'pulls'), { recursive: true });
  expect(await createIn('8')).toBe('Pull request created');
  expect(pullRequest(shop, 'base')).toBe('main');
});

test('what was pushed is told, though GitHub opens no pull request', async () => {
  begin(shop);
  commit(shop, 'Round');
  vi.stubEnv('GH_REFUSES', 'pr create');
  const refused = { success: false, message: 'Failed to create PR: no pr create', reason: 'no pr create' };
  expect(await create()).toMatchObject({ results: [{ ...refused, hasPushed: true }] });
  expect(await create()).toMatchObject({ results: [{ ...refused, hasPushed: false }] });
});

test('a push leaves what others have pushed to the branch, and says what to do', async () => {
  begin(shop);
  shop.commitThere('theirs', 'fix-till');
  commit(shop, 'Round');
  const reason = 'The remote has commits on this branch that this machine lacks. Pull them first.';
  expect(await create()).toMatchObject({ results: [{ success: false, reason }] });
  shop.git('fetch', '--quiet');
  expect(shop.git('log', '-1', '--format=%s', 'origin/fix-till')).toBe('theirs');
});

test.each<[string, arrange: () => void, ask: () => unknown, message: string]>([
  [
    'a service that we do not know, for a new pull request',
    () => hostAt('git.demo.test', shop),
    create,
    'Unsupported git hosting service (only GitHub and Bitbucket are supported)',
  ],
  [
    'a service that we do not know',
    () => hostAt('git.demo.test', shop),
    update,
    'Changes pushed (PR update only supported for GitHub)',
  ],
  [
    'no such remote',
    () => {
      shop.git('remote', 'rename', 'origin', 'github');
      vi.spyOn(console, 'error').mockReturnValue();
    },
    create,
    "No 'origin' remote found (available: github). Check your git remote configuration.",
  ],
  [
    'a remote under its usual name',
    () => {
      const repos = [{ name: 'shop', path: 'shop', remote: 'upstream' }];
      shop.settings.set('git.projectConfigs', { 7: { repos } });
    },
    () => pullRequestAnswers(shop.settings)['git-create-pr']('fix-till', 'Fix it', '7'),
    'Pull request created',
  ],
  [
    'no gh',
    () => vi.stubEnv('GH_REFUSES', '--version'),
    create,
    'GitHub CLI (gh) not installed. Install with: brew install gh',
  ],
  [
    'a gh without an account',
    () => vi.stubEnv('GH_REFUSES', 'auth status'),
    create,
    'GitHub CLI not authenticated. Run: gh auth login',
  ],
  ['a gh that fails', () => vi.stubEnv('GH_REFUSES', 'pr list'), update, 'Failed to update PR: no pr list'],
  ['no pull request', () => {}, update, 'No PR found for this branch'],
  [
    'a remote that is gone, with all that was pushed to it',
    () => {
      hostAt('bitbucket.org', shop);
      shop.git('push', '--quiet', 'origin', 'fix-till');
      rmSync(shop.remote, { recursive: true });
    },
    create,
    expect.stringContaining('Failed to push to Bitbucket: '),
  ],
  [
    'a branch that is nowhere',
    () => {},
    () => update('fix-menu'),
    'Failed to push changes: There is no branch "fix-menu"',
  ],
  [
    'the first push to an empty remote',
    () => {
      hostAt('bitbucket.org', shop);
      shop.git('--git-dir', shop.remote, 'update-ref', '-d', 'refs/heads/main');
      shop.git('update-ref', '-d', 'refs/remotes/origin/main');
    },
    () => create('main'),
    'Branch pushed to Bitbucket',
  ],
  [
    'an option for a branch',
    () => {},
    () => update('--all'),
    'Failed to push changes: "--all" is not a valid branch name',
  ],
])('%s is told', async (_, arrange, ask, message) => {
  begin(shop);
  commit(shop, 'Round');
  arrange();
  expect(await ask()).toMatchObject({ success: true, results: [{ repo: 'shop', message }] });
});
