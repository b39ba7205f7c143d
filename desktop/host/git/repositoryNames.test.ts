/*
 * Runs the work tree, checkout and pull request answers on real repositories, two of which lie in
 * folders called "site", to see which one a name reaches and when it is refused. Each test stores
 * the list of project p1 in the settings of `shop` and then asks. README.md starts out changed in
 * all three, so a discard or a stash shows in its text.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { testRepository, type TestRepository } from '#testing/testRepository.ts';
import { workTreeAnswers } from './changes/workTree.ts';
import { checkoutAnswers } from './checkout/checkout.ts';
import { pullRequestAnswers } from './pullRequests/pullRequests.ts';

let shop: TestRepository;
let site: TestRepository;
let oldSite: TestRepository;
beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  shop = testRepository();
  site = testRepository('site', shop);
  oldSite = testRepository('old/site', shop);
  for (const { write } of [shop, site, oldSite]) write('README.md', 'changed');
});

const answers = () => ({
  ...workTreeAnswers(shop.settings),
  ...checkoutAnswers(shop.settings),
  ...pullRequestAnswers(shop.settings),
});
const store = (...repos: readonly { readonly name: string; readonly path: string }[]) =>
  shop.settings.set('git.projectConfigs', { p1: { repos } });
const texts = () => [shop, site, oldSite].map(({ read }) => read('README.md'));

test('of two repositories without a name, each is found by its folder', async () => {
  // Blank names give way to the folder's name, and the slash at the end does not count: "shop" and
  // "site".
  store({ name: '', path: `${shop.folder}/` }, { name: ' ', path: '~/projects/site' });
  const ask = answers();
  const { repos } = await ask['git-check-uncommitted-changes']('p1');
  expect(repos.map(({ name }) => name)).toEqual(['shop', 'site']);
  expect(await ask['git-discard-files']('site', ['README.md'], 'p1')).toMatchObject({ success: true });
  expect(texts()).toEqual(['changed', '# site\n', 'changed']);
  // The list names files to leave out: the change in shop is still there, yet nothing remains to
  // commit.
  expect(await ask['git-commit-changes']('Work', 'p1', [{ repo: 'shop', path: 'README.md' }])).toMatchObject({
    results: [{ repo: 'shop', message: 'No changes to commit' }, { repo: 'site' }],
  });
});

// Names are compared as repositoryName gives them: two empty ones both become "site", from the
// folders, and runs of blanks count as one.
test.each([
  ['typed twice', 'site', 'site'],
  ['that of both folders', '', ''],
  ['typed for one, and the folder of the other', 'site', ''],
  ['the same but for blanks', 'my site', 'my  site '],
])('nothing is changed under a name that two have: %s', async (_, one, other) => {
  store({ name: 'shop', path: 'shop' }, { name: one, path: site.folder }, { name: other, path: oldSite.folder });
  const name = one || 'site';
  // Both get a branch "task" with a commit of its own, so that a checkout of main or a pull
  // request would have something to do.
  for (const { git, commit } of [site, oldSite]) {
    git('switch', '--quiet', '--create', 'task');
    commit('work.txt');
  }
  // Different branches here make the two distinguishable in an answer that is keyed by name.
  oldSite.git('switch', '--quiet', '--create', 'other');
  // Commits, the branch and open changes, and the file's text: a commit, switch, stash or discard
  // would alter at least one of them.
  const state = () =>
    [site, oldSite].map(({ git, read }) => [
      git('log', '--all', '--oneline'),
      git('status', '-b', '-s'),
      read('README.md'),
    ]);
  const before = state();
  const ask = answers();

  // All that is read goes on.
  const listed = await ask['git-check-uncommitted-changes']('p1');
  expect(listed.repos.map((repo) => [repo.name, repo.fileCount])).toEqual([
    ['shop', 1],
    [name, 1],
    [name, 1],
  ]);
  // Both share one key, so their branches are joined in one text instead of one hiding the other.
  expect((await ask['git-get-current-branches']('p1')).branches).toEqual({ shop: 'main', [name]: 'task, other' });

  const why = expect.stringContaining(`two repositories of the project are called "${name}"`);
  const refused = { success: false, message: why };
  const alone = await Promise.all([
    ask['git-discard-files'](name, ['README.md'], 'p1'),
    ask['git-stash-files'](name, ['README.md'], 'p1'),
  ]);
  for (const answer of alone) expect(answer).toMatchObject(refused);
  // The refusal is given for each repository by itself, so shop is still stashed.
  const { repos } = await ask['git-stash-changes']('p1');
  expect(repos).toMatchObject([{ success: true }, refused, refused]);
  // Kept as functions so that each starts only after the one before has ended, as they work on the
  // same folders.
  for (const step of [
    () => ask['git-commit-changes']('Work', 'p1'),
    () => ask['git-checkout-branch']('main', 'p1'),
    () => ask['git-force-checkout']('main', 'p1'),
    () => ask['git-create-pr']('task', 'Work', 'p1'),
  ]) {
    expect((await step()).results.slice(1)).toMatchObject([refused, refused]);
  }
  expect(state()).toEqual(before);
  // A push leaves the local commits as they are, so the remote is asked itself: it must not know
  // "task".
  expect([site, oldSite].map(({ git }) => git('ls-remote', '--heads', 'origin', 'task'))).toEqual(['', '']);
});

test('who has stored a repository twice goes on with it, and nobody is told of a shared name before there is a change', async () => {
  // Both paths lead to one folder, and a name is shared only when the real folders differ.
  store({ name: 'site', path: 'site' }, { name: 'site', path: `${site.folder}/` });
  expect(await answers()['git-stash-changes']('p1')).toMatchObject({ success: true });
  store({ name: 'site', path: 'site' }, { name: 'site', path: 'old/site' });
  // The stash above has already put away the change in site. With this one gone too, neither has
  // anything to commit, and that is answered in place of the refusal.
  oldSite.git('restore', '.');
  expect(await answers()['git-commit-changes']('Work', 'p1')).toMatchObject({
    results: [{ message: 'No changes to commit' }, { message: 'No changes to commit' }],
  });
});
