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

const REMOVED = 'Branch fix-till deleted (no commits found).';

test.each<[string, arrange: () => void, message: string, here: string, there: string]>([
  [
    'of a task without a commit goes',
    () => shop.git('push', '--quiet', '--set-upstream', 'origin', 'fix-till'),
    `${REMOVED} Switched back to main.`,
    '* main',
    'main',
  ],
  [
    'that was left goes, and the current one stays current',
    () => shop.git('checkout', '--quiet', '-b', 'next-task'),
    REMOVED,
    '  main\n* next-task',
    'main',
  ],
  [
    'stays on the remote with what others have pushed to it',
    () => {
      commit(shop, 'Round');
      shop.git('push', '--quiet', 'origin', 'fix-till');
      shop.git('reset', '--quiet', '--hard', 'main');
    },
    `${REMOVED} Switched back to main.`,
    '* main',
    'fix-till main',
  ],
  [
    'stays on this machine while nothing is committed',
    () => shop.write('draft.ts', 'half a thought'),
    'No commits on fix-till to publish',
    '* fix-till\n  main',
    'main',
  ],
  [
    'stays with a commit that the base has only here',
    () => {
      commit(shop, 'Round');
      shop.git('branch', '--force', 'main', 'fix-till');
    },
    'Pull request created',
    '* fix-till\n  main',
    'fix-till main',
  ],
  [
    'stays with the commits that the base has as one',
    () => {
      commit(shop, 'Round');
      commit(shop, 'Round up');
      shop.git('checkout', '--quiet', 'main');
      shop.git('merge', '--quiet', '--squash', 'fix-till');
      shop.git('commit', '--quiet', '--message', 'Fix it');
      shop.git('push', '--quiet', 'origin', 'main');
      shop.git('checkout', '--quiet', 'fix-till');
    },
    'Pull request created',
    '* fix-till\n  main',
    'fix-till main',
  ],
])('a branch %s', async (_, arrange, message, here, there) => {
  begin(shop);
  arrange();
  expect(await create()).toMatchObject({ results: [{ message }] });
  expect(shop.git('branch')).toBe(here);
  const published = shop.git('ls-remote', '--heads', 'origin').matchAll(/refs\/heads\/(.*)/g);
  expect([...published].map(([, name]) => name).join(' ')).toBe(there);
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
  expect(await createIn('7')).toBe(`${REMOVED} Switched back to develop.`);

  begin(shop);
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
