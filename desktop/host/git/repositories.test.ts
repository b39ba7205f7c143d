/*
 * Checks how stored settings become folders on disk and which repositories a project ends up with.
 * The settings are a plain map in memory, and HOME is fixed, so that "~/" and the fallbacks give
 * the same paths on each machine. Each test stores its values first and then asks, since the
 * functions read the settings anew at each call.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { Settings } from '../settings.ts';
import { findRepositoryPath } from './findRepositoryPath.ts';
import { gitSettingsAnswers } from './gitSettings.ts';
import { getGitBaseDir, repositoriesOf, resolveRepoPath } from './repositories.ts';

let settings: Settings;
beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue();
  const values = new Map<string, unknown>();
  settings = { get: (key) => values.get(key), set: (key, value) => void values.set(key, value) } as Settings;
  vi.stubEnv('HOME', '/home/ada');
  // Vitest runs a function that beforeEach returns after the test, so the made-up HOME does not
  // outlive it.
  return () => vi.unstubAllEnvs();
});

// An empty stored value counts as none, and the working folder decides. The path is cut after the
// first folder whose whole name matches, so the second match further down is not reached, and a
// name that merely begins alike falls back to the built-in folder.
test.each([
  { workingFolder: '/', stored: undefined, expected: '/home/ada/projects' },
  { workingFolder: '/', stored: '/srv', expected: '/srv' },
  { workingFolder: '/', stored: '~/code', expected: '/home/ada/code' },
  { workingFolder: '/code/tlmr-desktop', stored: '', expected: '/code' },
  { workingFolder: '/code/tallowmere/web/tallowmere', stored: '', expected: '/code/tallowmere' },
  { workingFolder: '/code/tallowmere-web', stored: '', expected: '/home/ada/projects' },
])('repositories lie below $expected', ({ workingFolder, stored, expected }) => {
  vi.spyOn(process, 'cwd').mockReturnValue(workingFolder);
  if (stored !== undefined) settings.set('git.baseDir', stored);
  expect(getGitBaseDir(settings)).toBe(expected);
  expect(gitSettingsAnswers(settings)['git-get-base-dir']()).toEqual({ success: true, dir: expected });
});

// Only "~/" stands for the home folder: "~shop" is an ordinary relative name and goes below the
// base folder.
test.each([
  ['~/shop', '/home/ada/shop'],
  ['/srv/shop', '/srv/shop'],
  ['shop', '/code/shop'],
  ['~shop', '/code/~shop'],
])('the folder of %s is %s', (path, expected) => {
  settings.set('git.baseDir', '/code');
  expect(resolveRepoPath(settings, path)).toBe(expected);
});

test('a project has its own repositories, or those that are the same for all', () => {
  const { 'git-set-project-config': save, 'git-get-project-config': load } = gitSettingsAnswers(settings);
  settings.set('git.baseDir', '/code');
  settings.set('git.globalRepos', ['site', 'api']);
  const config = { repos: [{ name: 'shop', path: '~/shop', baseBranch: 'develop', remote: '' }], remote: 'kept' };
  save('8', config);
  // Saved after "8", but a plain object lists whole-number keys in rising order, so "7" comes
  // first there.
  save('7', { repos: [{ name: 'shop', path: 'seven' }] });
  save('9', { repos: [] });
  expect([load('8'), load('none')]).toEqual([
    { success: true, config },
    { success: true, config: null },
  ]);

  const forAll = [
    { name: 'site', path: '/code/site' },
    { name: 'api', path: '/code/api' },
  ];
  // The empty remote has become undefined, which toEqual takes as absent. The remote of the
  // project itself stays in its configuration and does not reach the repository.
  expect(repositoriesOf(settings, '8')).toEqual([{ name: 'shop', path: '/home/ada/shop', baseBranch: 'develop' }]);
  // An emptied list, a project that was never stored and no project at all lead to the same
  // repositories.
  for (const project of ['9', 'none', '', null, undefined]) expect(repositoriesOf(settings, project)).toEqual(forAll);

  const find = (name: string, project?: string) => findRepositoryPath(settings, name, project);
  // Project 9 has no "shop" of its own, and neither have the global ones, so the one of project 7
  // is expected, as without a project. "api" is found among the global ones although project 8 has
  // its own list.
  expect([find('shop', '8'), find('shop', '9'), find('shop'), find('api', '8'), find('nobody')]).toEqual([
    '/home/ada/shop',
    '/code/seven',
    '/code/seven',
    '/code/api',
    null,
  ]);
});

test('what was never set, or was emptied, has its usual value', () => {
  const answers = gitSettingsAnswers(settings);
  const usual = [{ remote: 'origin' }, { behavior: 'prompt' }];
  const read = () => [answers['git-get-default-remote'](), answers['git-get-timer-stop-behavior']()];
  expect(read()).toMatchObject(usual);
  answers['git-set-default-remote']('fork');
  answers['git-set-timer-stop-behavior']('auto-commit');
  expect(read()).toMatchObject([{ remote: 'fork' }, { behavior: 'auto-commit' }]);
  answers['git-set-default-remote']('');
  // An empty object matches whatever the second answer holds, so only the remote is compared here.
  expect(read()).toMatchObject([{ remote: 'origin' }, {}]);
  expect(repositoriesOf(settings, null)).toHaveLength(5);
});
