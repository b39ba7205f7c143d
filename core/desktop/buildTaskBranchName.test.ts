/*
 * Checks the names built from task titles, and that each one is both a valid ref name and
 * recognised as a task's branch.
 */
import { expect, test } from 'vitest';
import { buildTaskBranchName } from './buildTaskBranchName.ts';
import { isRefName } from './isRefName.ts';
import { isTaskBranchName } from './isTaskBranchName.ts';

// The long title stops at 49 characters, since "-sync" would make 54. A first word of 51 leaves
// nothing, hence "untitled".
test.each([
  ['Fix the login page for', 'fix-the-login-page'],
  ['', 'untitled'],
  ['!!!', 'untitled'],
  ['Список', 'untitled'],
  ['The', 'the'],
  ['Update to', 'update'],
  ['Café au lait: déjà vu', 'caf-au-lait-d-j-vu'],
  [
    'Implement the new invoice export with spreadsheet sync and retry logic for failures',
    'implement-the-new-invoice-export-with-spreadsheet',
  ],
  [`Add a ${'long'.repeat(13)} one`, 'add'],
  ['x'.repeat(50), 'x'.repeat(50)],
  ['x'.repeat(51), 'untitled'],
])('a task called "%s" is worked on in …-%s', (title, slug) => {
  const name = buildTaskBranchName('3f9c2a1b-77aa-4c1e-9d55-0c2f1e6a9b10', title);
  expect(name).toBe(`task-3f9c2a1b-${slug}`);
  expect(isRefName(name)).toBe(true);
  expect(isTaskBranchName(name)).toBe(true);
});

// These lack eight lower-case hex digits right after a leading "task-", or the dash behind them.
test.each(['production', 'task-123-fix-login', 'task-3f9c2a1b', 'my/task-3f9c2a1b-fix', 'task-3F9C2A1B-fix'])(
  'somebody has typed "%s"',
  (name) => expect(isTaskBranchName(name)).toBe(false),
);
