/*
 * Checks the merge of two edits of the same list of rows, written as short texts, and that a clash
 * lasts until somebody chooses. Each case merges once, then again with the base that came out of
 * the first merge.
 */
import { expect, test } from 'vitest';
import { mergeChanges, withValueAt } from './mergeChanges.ts';

/**
 * The first character of each word is the key and the rest its text, so "a1 b2" makes rows a and
 * b. An empty text makes no rows.
 */
const rows = (text: string) => text.split(' ').flatMap((row) => (row ? [{ key: row[0]!, text: row.slice(1) }] : []));
const textOf = (list: ReturnType<typeof rows>) => list.map(({ key, text }) => key + text).join(' ');

// In the last row only they have sorted, so their order c b a leads, and x goes behind a, which it
// follows in mine: c b a x.
test.each([
  ['each changes another row', 'a1 b1', 'a2 b1', 'a1 b2', 'a2 b2', 0],
  ['both make the same change', 'a1 b1', 'a2 b1', 'a2 b1', 'a2 b1', 0],
  ['both change the same text', 'a1 b1', 'a2 b1', 'a3 b1', 'a2 b1', 1],
  ['each adds a row', 'a1 b1', 'a1 x1 b1', 'a1 b1 y1', 'a1 x1 b1 y1', 0],
  ['each adds the first row', '', 'x1', 'y1', 'x1 y1', 0],
  ['one removes what nobody has touched', 'a1 b1', 'b1', 'a1 b2', 'b2', 0],
  ['I remove what they have changed', 'a1 b1', 'b1', 'a2 b1', 'a2 b1', 0],
  ['they remove what I have changed', 'a1 b1', 'a2 b1', 'b1', 'a2 b1', 0],
  ['I sort, they add', 'a1 b1 c1', 'c1 a1 b1', 'a1 y1 b1 c1', 'c1 a1 y1 b1', 0],
  ['they sort, I add', 'a1 b1 c1', 'a1 x1 b1 c1', 'c1 b1 a1', 'c1 b1 a1 x1', 0],
])('%s', (_, base, mine, theirs, expected, clashes) => {
  const merge = (before: string, own: string, other: string) =>
    mergeChanges({ steps: rows(before) }, { steps: rows(own) }, { steps: rows(other) });
  const found = merge(base, mine, theirs);
  expect([textOf(found.merged.steps), found.clashes.length]).toEqual([expected, clashes]);
  // Once more with the same: nothing else comes of it, and a clash is still one.
  const again = mergeChanges(found.base, found.merged, { steps: rows(theirs) });
  // The new base keeps the old value where the sides clash, here a1. With their a3 in it, my a2
  // would pass as the only change and the clash would vanish.
  expect([textOf(again.merged.steps), again.clashes.length]).toEqual([expected, clashes]);
});

test('a clash is over once somebody has chosen', () => {
  const [base, mine, theirs] = ['a1 b1', 'a2 b1', 'a3 b1'].map((text) => ({ steps: rows(text) }));
  const found = mergeChanges(base!, mine!, theirs!);
  expect(found.clashes).toEqual([{ path: ['steps', 'a', 'text'], mine: '2', theirs: '3' }]);
  // Writing their value into the base settles the clash in favour of mine: theirs now equals the
  // base, so only my change is left.
  const chosen = mergeChanges(withValueAt(found.base, found.clashes[0]!.path, '3'), found.merged, theirs!);
  expect(chosen).toMatchObject({ merged: mine, clashes: [] });
});
