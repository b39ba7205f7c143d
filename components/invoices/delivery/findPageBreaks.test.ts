/*
 * Checks page breaks on made-up stacks of parts, whose pixel heights add up from 440, the room a
 * header takes on the first page.
 */
import { expect, test } from 'vitest';
import { findPageBreaks, type PaperPart } from './findPageBreaks.ts';

/** Parts that follow each other without a gap. */
function stack(first: number, heights: readonly (readonly [number, 'kept'?])[]): readonly PaperPart[] {
  let bottom = first;
  return heights.map(([height, kept]) => ({ top: bottom, bottom: (bottom += height), isKept: kept === 'kept' }));
}
const lines = (count: number, height: number) => Array.from({ length: count }, () => [height] as const);

// A page holds 979 pixels. Of 50-pixel lines from 440 on, ten end at 940 and an eleventh would
// reach 990; later pages count from their own first part and take 19, hence 10, 29, 48.
test.for<[string, readonly PaperPart[], readonly number[]]>([
  ['lines that fit below the header', stack(440, lines(10, 53)), []],
  ['later pages have more room', stack(440, lines(60, 50)), [10, 29, 48]],
  ['heads go with their first line', stack(440, [...lines(9, 50), [40, 'kept'], [20, 'kept'], [50]]), [9]],
  ['a head that begins a page isn’t moved again', stack(440, [[500], [40, 'kept'], [960], [50]]), [1, 2, 3]],
  ['sums and what follows them stay together', stack(440, [...lines(7, 50), [150, 'kept'], [60]]), [7]],
])('%s', ([, parts, breaks]) => {
  expect(findPageBreaks(parts)).toEqual(breaks);
});
