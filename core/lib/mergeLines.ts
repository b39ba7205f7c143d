/** What one side has made of a line, and added behind it. */
interface Edit {
  readonly isKept: boolean;
  /** None where the line was removed. */
  line?: string;
  readonly added: string[];
}

/** Stands before the first line of each, so that something can be added there as well. */
const START = '';

/**
 * What two sides have made of the same lines, with the changes of both: a line that both have changed stays in both ways,
 * that of `first` before that of `second`. Blanks at the end of a line don't count.
 */
export function mergeLines(base: readonly string[], first: readonly string[], second: readonly string[]): string[] {
  const [ofFirst, ofSecond] = [first, second].map((side) => editsOf([START, ...base], [START, ...side]));
  const merged = ofFirst!.flatMap((one, at) => {
    const other = ofSecond![at]!;
    const changed = [one, other].filter(({ isKept }) => !isKept);
    const lines = (changed.length > 0 ? changed : [other]).flatMap(({ line = [] }) => line);
    return [...new Set(lines), ...joined(one.added, other.added)];
  });
  return merged.slice(1);
}

/** How many lines were added or removed between two texts. */
export function countChanges(before: readonly string[], after: readonly string[]): number {
  const kept = positionsOf(before, after).filter((position) => position !== undefined).length;
  return before.length + after.length - 2 * kept;
}

function editsOf(base: readonly string[], side: readonly string[]): readonly Edit[] {
  const positions = positionsOf(base, side);
  const edits = positions.map((at): Edit => {
    return at === undefined ? { isKept: false, added: [] } : { isKept: true, line: side[at], added: [] };
  });
  let current = 0;
  for (const [at, line] of side.entries()) {
    const kept = positions.indexOf(at);
    const next = edits[current + 1];
    if (kept >= 0) current = kept;
    else if (next && !next.isKept) {
      next.line = line;
      current++;
    } else edits[current]!.added.push(line);
  }
  return edits;
}

function joined(first: readonly string[], second: readonly string[]): readonly string[] {
  return [...first, ...second.filter((line) => !first.some((other) => isSame(line, other)))];
}

/** Where the lines of `base` stand in `side`, as many as possible in their order. */
function positionsOf(base: readonly string[], side: readonly string[]): readonly (number | undefined)[] {
  // How many lines the rests of the two have in common, from each pair of lines on.
  const common = Array.from({ length: base.length + 1 }, () => new Array<number>(side.length + 1).fill(0));
  for (let i = base.length - 1; i >= 0; i--) {
    for (let j = side.length - 1; j >= 0; j--) {
      common[i]![j] = isSame(base[i], side[j])
        ? common[i + 1]![j + 1]! + 1
        : Math.max(common[i + 1]![j]!, common[i]![j + 1]!);
    }
  }
  let j = 0;
  return base.map((line, i) => {
    while (j < side.length && !isSame(line, side[j]) && common[i]![j + 1]! > common[i + 1]![j]!) j++;
    return j < side.length && isSame(line, side[j]) ? j++ : undefined;
  });
}

const isSame = (a: string | undefined, b: string | undefined) => a?.trimEnd() === b?.trimEnd();
