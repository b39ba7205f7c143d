/*
 * Goes through what `describeNext` announces for one repository, by the step that comes before,
 * the branch it is on, the file's action and the push target. Each row changes little from its
 * neighbours, so a failing one points to the condition that moved.
 */
import { expect, test } from 'vitest';
import type { PublishTarget } from '#core/desktop/git.ts';
import type { FileAction } from './changedFiles.ts';
import { describeNext, type NextSteps } from './describeNext.ts';

const PULL_REQUEST = 'Then the commits on task are pushed and a pull request is opened.';
/**
 * The same text as in `describeNext.ts` but without its leading space, which the row adds.
 */
const TAKE_ALONG = 'If the changes belong there, stash them now: `git stash pop` brings them back there.';
/**
 * Follows a sentence on the push, since a base branch gets no pull request.
 */
const TO_BASE = 'In site they go straight to the base branch, without a pull request.';

/** A repository on a branch, with a changed file that is to be committed or not, and where the task's branch can go. */
test.each<[NextSteps['before'], string, FileAction, Partial<PublishTarget> | undefined, string | undefined]>([
  ['stop', 'task', 'commit', { service: 'github' }, PULL_REQUEST],
  ['switch', 'main', 'commit', { service: 'github', hasCommits: true }, PULL_REQUEST],
  ['stop', 'main', 'commit', { service: 'github' }, undefined],
  ['stop', 'task', 'ignore', { service: 'github' }, undefined],
  ['stop', 'task', 'commit', undefined, undefined],
  ['stop', 'task', 'ignore', { service: 'bitbucket', hasCommits: true }, 'Then the commits on task are pushed.'],
  ['stop', 'task', 'commit', {}, 'Commits to task are pushed at once.'],
  ['stop', 'task', 'ignore', { hasCommits: true }, undefined],
  ['stop', 'task', 'commit', { service: 'github', isBase: true }, `Then the commits on task are pushed. ${TO_BASE}`],
  ['stop', 'task', 'ignore', { service: 'bitbucket', isBase: true }, undefined],
  [undefined, 'task', 'commit', { isBase: true }, `Commits to task are pushed at once. ${TO_BASE}`],
  [undefined, 'task', 'commit', { service: 'github' }, 'Commits to task are pushed at once.'],
  [undefined, 'main', 'commit', { service: 'github', hasCommits: true }, undefined],
  ['checkout', 'main', 'commit', { service: 'github', hasCommits: true }, 'Then task is checked out.'],
  ['checkout', 'main', 'ignore', undefined, "task can't be checked out in site while files there are set to Ignore."],
  ['checkout', 'task', 'ignore', undefined, 'Then task is checked out.'],
  ['checkout', 'task-0a1b2c3d-map', 'commit', undefined, `Then task is checked out. ${TAKE_ALONG}`],
])('before %s, on %s with a file on %s, pushed to %j: %s', (before, branch, action, target, text) => {
  // The branch here is where the repository stands now, while `task` below is the one to publish.
  // A file committed on main therefore doesn't make task a branch with new commits.
  const repositories = [{ name: 'site', branch, files: [{ path: 'a', status: 'M', action }] }];
  // `hasCommits` is false unless a row says otherwise, so a row with an ignored file and only a
  // service has nothing to push and expects undefined.
  const targets = target ? [{ repo: 'site', hasCommits: false, ...target }] : [];
  expect(describeNext({ before, branch: 'task' }, repositories, targets)).toBe(text);
});
