/*
 * Checks that a repository is called by its own name with blanks tidied, or else by the last part
 * of its path that isn't blank.
 */
import { expect, test } from 'vitest';
import { repositoryName } from './repositoryName.ts';

test.each([
  ['shop', '~/sites/web', 'shop'],
  [' my   shop ', '~/sites/web', 'my shop'],
  ['', '~/sites/web', 'web'],
  ['  ', '/srv/web/', 'web'],
  ['', 'web', 'web'],
  ['', 'C:\\Sites\\web\\', 'web'],
  ['', '~/', '~'],
  [undefined, 'web', 'web'],
  ['', '', ''],
])('a repository that is stored as "%s" in "%s" is called "%s"', (name, path, called) =>
  expect(repositoryName({ name, path })).toBe(called),
);
