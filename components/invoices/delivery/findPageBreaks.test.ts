import { expect, test } from 'vitest';
import { findPageBreaks, type PaperPart } from './findPageBreaks.ts';

/** Parts that follow each other without a gap. */
function stack(first: number, heights: readonly (readonly [number, PaperPart['row']?])[]): readonly PaperPart[] {
  let bottom = first;
  return heights.map(([height, row]) => ({ top: bottom, bottom: (bottom += height), row }));
}
const lines = (count: number, height: number) => Array.from({ length: count }, () => [height, 'line'] as const);

test.for<[string, readonly PaperPart[], readonly number[]]>([
  ['530 pixels of rows fit below the header', stack(440, lines(10, 54)), []],
  ['one more begins a page, which has more room', stack(440, lines(60, 54)), [10, 29, 48]],
  ['rows above a group take a little more', stack(440, [[530, 'head']]), [0]],
  ['a tall header leaves less room', stack(700, lines(10, 54)), [6]],
  ['a page that begins with a long line', stack(440, [...lines(1, 540), ...lines(12, 54)]), [0, 10]],
  ['sums that no longer fit go on the next page as a whole', stack(440, [...lines(9, 54), [200], [80]]), [9]],
])('%s', ([, parts, breaks]) => {
  expect(findPageBreaks(parts)).toEqual(breaks);
});
