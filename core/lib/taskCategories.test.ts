/*
 * Checks that a known value finds its category and anything else the general one.
 */
import { expect, test } from 'vitest';
import { getTaskCategory } from './taskCategories.ts';

test('an unknown category is the general one', () => {
  expect(['bug', '', undefined, 'other'].map((value) => getTaskCategory(value).label)).toEqual([
    'Bug',
    'General',
    'General',
    'General',
  ]);
});
