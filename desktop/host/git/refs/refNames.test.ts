/*
 * Holds both checks against git's own verdict, so that a name which they judge differently from
 * git fails the test.
 */
import { execFileSync } from 'node:child_process';
import { expect, it } from 'vitest';
import { checkBranchName, checkRemoteName } from './refNames.ts';

it.each(['main', 'feature/12-größer', 'a@b', '@/a', 'a/-b', 'a.LOCK', "#1,{2}|'$x"])('takes "%s"', (name) => {
  expect(gitTakes(name)).toBe(true);
  checkBranchName(name);
  checkRemoteName(name);
});

it.each([
  ...[
    '',
    '-f',
    '--upload-pack=touch x',
    'HEAD',
    'a b',
    'a\nb',
    'a\x7f',
    'a~1',
    'a^',
    'a:b',
    'a?',
    'a*',
    'a[b]',
    'a\\b',
  ],
  ...['a..b', '@{-1}', '/a', 'a/', 'a//b', '.a', 'a/.b', 'a.', 'a.lock', 'a.lock/b'],
])('refuses "%s", as git does', (name) => {
  expect(gitTakes(name)).toBe(false);
  expect(() => checkBranchName(name)).toThrow(`"${name}" is not a valid branch name`);
  expect(() => checkRemoteName(name)).toThrow(`"${name}" is not a valid remote name`);
});

// Stands apart from the lists above, since gitTakes is not asked about it.
it('refuses "@", which git reads as the current commit', () => {
  expect(() => checkBranchName('@')).toThrow();
});

/**
 * Turns git's exit status into an answer, since execFileSync throws when it is not zero. No shell
 * lies between, so "$x" and "|" reach git as written. A git that cannot be started counts as a
 * refusal too.
 */
function gitTakes(name: string): boolean {
  try {
    // Outside of a repository "@{-1}" is no branch's short name.
    execFileSync('git', ['check-ref-format', '--branch', name], { stdio: 'ignore', cwd: '/' });
    return true;
  } catch {
    return false;
  }
}
