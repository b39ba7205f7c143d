/**
 * How far each card of a grid moves up, so that it begins right below the card above it and not below the longest one
 * of that row. All in pixels.
 */
export function stackCards(heights: readonly number[], columns: number, gap: number): readonly number[] {
  /** Where the next card of each column begins. */
  const ends = Array.from({ length: columns }, () => 0);
  let rowTop = 0;
  return heights.map((height, at) => {
    const column = at % columns;
    if (column === 0) rowTop = Math.max(...ends);
    const move = rowTop - ends[column]!;
    ends[column]! += height + gap;
    return move;
  });
}
