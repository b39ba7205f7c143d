import { useRef, useState } from 'react';
import { type Id, sameId } from '#core/lib/sameId.ts';

/** An empty place in a row of people, in place of somebody who was just taken away. */
interface Gap {
  readonly formerId: Id;
  readonly at: number;
}

/** Milliseconds for who is taken away without an offer to undo it. */
const A_MOMENT = 2000;

/** The row with its gaps: everybody else stays where they were. */
export const withGaps = <Person>(people: readonly Person[], gaps: readonly Gap[]): readonly (Person | Gap)[] =>
  gaps
    .toSorted((one, other) => one.at - other.at)
    .reduce<readonly (Person | Gap)[]>((row, gap) => row.toSpliced(gap.at, 0, gap), people);

/** Keeps the places of people who were taken away with a press, so that a second press takes away nobody else. */
export function useGaps(people: readonly { readonly id: Id }[]) {
  const [gaps, setGaps] = useState<readonly Gap[]>([]);
  const underWay = useRef(0);
  return {
    gaps: gaps.filter(({ formerId }) => !people.some(({ id }) => sameId(id, formerId))),
    /** `removal` is what takes the person away. The row closes up when that has ended, and any that began meanwhile. */
    async keepPlace(formerId: Id, at: number, removal: unknown): Promise<void> {
      underWay.current++;
      setGaps((now) => [...now.filter((other) => !sameId(other.formerId, formerId)), { formerId, at }]);
      await (removal instanceof Promise ? removal : new Promise((resolve) => setTimeout(resolve, A_MOMENT)));
      if (--underWay.current === 0) setGaps([]);
    },
  };
}
