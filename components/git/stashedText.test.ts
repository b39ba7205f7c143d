/*
 * Checks the wording for one and several repositories, and for repositories with more than one
 * stash.
 */
import { expect, test } from 'vitest';
import { stashedText } from './stashedText.ts';

test.each<[Record<string, number>, string]>([
  [{ 'trail-site': 1 }, 'Stashed in trail-site. `git stash pop` brings them back.'],
  [{ site: 1, api: 1 }, 'Stashed in site and api. `git stash pop` in each brings them back.'],
  [{ site: 2 }, 'Stashed in site. Each `git stash pop` there brings back one stash, the latest first.'],
  [
    { site: 1, api: 3, app: 1 },
    'Stashed in site, api, and app. Each `git stash pop` there brings back one stash, the latest first.',
  ],
])('%j', (stashes, text) => {
  // The entries become a Map in the order written above, which is the order the names must have in
  // the text.
  expect(stashedText(new Map(Object.entries(stashes)))).toBe(text);
});
