/*
 * Checks how titles become the last part of a branch name, and that git would accept each result.
 */
import { expect, test } from 'vitest';
import { isRefName } from '#core/desktop/isRefName.ts';
import { buildTaskBranchName } from './buildTaskBranchName.ts';

// A slug holds up to 50 characters and ends at a whole word: 50 times x stays, while 51 leave no
// word that fits and give "untitled".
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
});
