/*
 * Pins the wording of `describePublished` for pushes, opened pull requests and pushes to the base
 * branch, alone and mixed. Repositories where nothing happened stay unnamed.
 */
import { expect, test } from 'vitest';
import { describePublished } from './describePublished.ts';

/**
 * Leaves out `isBase`, which then counts as not being the base branch.
 */
const result = (repo: string, hasPushed: boolean, hasOpened = false) => ({
  repo,
  success: true,
  message: '',
  hasPushed,
  hasOpened,
});

/**
 * Listed first in the rows below, yet its sentence comes last in the text.
 */
const toBase = { ...result('site', true), isBase: true };

test.each([
  [undefined, [result('site', false)]],
  ['Pushed map of site and opened a pull request.', [result('site', true, true), result('api', false)]],
  ['Pushed map of site and api and opened pull requests.', [result('site', true, true), result('api', true, true)]],
  ['Pushed map of site.', [result('site', true)]],
  ['Opened a pull request for map of site.', [result('site', false, true)]],
  [
    'Pushed map of site and api. Opened a pull request for map of api.',
    [result('site', true), result('api', true, true)],
  ],
  ['Pushed map of site, straight to the base branch.', [toBase, result('api', false)]],
  [
    'Pushed map of api and opened a pull request. Pushed map of site, straight to the base branch.',
    [toBase, result('api', true, true)],
  ],
])('%s', (text, results) => expect(describePublished('map', results)).toBe(text));
