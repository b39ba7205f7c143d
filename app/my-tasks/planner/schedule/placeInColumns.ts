export interface Span {
  /** Minutes after midnight. */
  readonly startMin: number;
  readonly endMin: number;
}

export interface Placed {
  /** What overlaps, directly or through others, stands in columns side by side. */
  readonly column: number;
  readonly columns: number;
  /** From the first start to the last end of all that stand side by side. */
  readonly around: Span;
}

/** Gives each span its column, sorted by time. */
export function placeInColumns<Each extends Span>(spans: readonly Each[]): readonly (Each & Placed)[] {
  const clusters: { readonly members: Each[]; endMin: number }[] = [];
  for (const each of spans.toSorted((a, b) => a.startMin - b.startMin || a.endMin - b.endMin)) {
    const last = clusters.at(-1);
    if (last && each.startMin < last.endMin) {
      last.members.push(each);
      last.endMin = Math.max(last.endMin, each.endMin);
    } else clusters.push({ members: [each], endMin: each.endMin });
  }
  return clusters.flatMap(({ members, endMin }) => {
    const around = { startMin: members[0]!.startMin, endMin };
    const ends: number[] = [];
    const placed = members.map((each) => {
      const free = ends.findIndex((end) => end <= each.startMin);
      const column = free < 0 ? ends.length : free;
      ends[column] = each.endMin;
      return { ...each, column };
    });
    return placed.map((each) => ({ ...each, columns: ends.length, around }));
  });
}

const overlap = (a: Span, b: Span) => a.startMin < b.endMin && b.startMin < a.endMin;

/** How much of the width blocks keep where events take place at the same time. */
const BLOCKS = 0.6;

/** The place across the day: blocks at the left of the events that they would hide. */
export function acrossDay({ column, columns, around }: Placed, kind: 'block' | 'event', others: readonly Placed[]) {
  const isShared = others.some((other) => overlap(around, other.around));
  const [from, to] = !isShared ? [0, 1] : kind === 'block' ? [0, BLOCKS] : [BLOCKS, 1];
  const share = (to - from) / columns;
  const gap = kind === 'event' || share < 1 ? 2 : 0;
  return {
    left: `calc(40px + (100% - 48px) * ${from + share * column})`,
    width: `calc((100% - 48px) * ${share} - ${gap}px)`,
  };
}
