type Point = readonly [x: number, y: number];

/**
 * An SVG path through points that stand in the order of x. The curve never leaves the range between two neighbours, so that
 * nothing is drawn below zero beside a peak.
 */
export function monotonePath(points: readonly Point[]): string {
  const rises = points.slice(1).map(([x, y], at) => (y - points[at]![1]) / (x - points[at]![0] || 1));
  const slopes = points.map((_, at) => slopeBetween(rises[at - 1] ?? rises[at] ?? 0, rises[at] ?? rises[at - 1] ?? 0));
  return points
    .map(([x, y], at) => {
      const before = points[at - 1];
      if (!before) return `M${round(x)} ${round(y)}`;
      const third = (x - before[0]) / 3;
      const handles = [before[0] + third, before[1] + slopes[at - 1]! * third, x - third, y - slopes[at]! * third];
      return `C${[...handles, x, y].map(round).join(' ')}`;
    })
    .join('');
}

/** Flat at a peak and in a valley; else no steeper than three times the gentler side. */
function slopeBetween(before: number, after: number): number {
  if (before * after <= 0) return 0;
  const steepest = 3 * Math.min(Math.abs(before), Math.abs(after));
  return Math.sign(after) * Math.min(Math.abs(before + after) / 2, steepest);
}

const round = (value: number) => Math.round(value * 100) / 100;
