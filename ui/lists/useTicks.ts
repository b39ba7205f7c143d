import { type ReactNode, useMemo, useRef } from 'react';
import type { Id } from '#core/lib/sameId.ts';
import { useSteadyCallback } from '../hooks/useSteadyCallback.ts';
import type { Selection } from './useSelection.ts';

/** The selection of a `DataTable`: what `useSelection` gives, and how the tick boxes are. */
export interface TickedRows<Row extends { readonly id: Id }> extends Selection<Row['id']> {
  /** "timer 5" makes the box "Select timer 5". Keep the same function. */
  readonly nameOf: (row: Row) => string;
  /** What a row has that can only be selected together with all others. Keep the same function. */
  readonly inPlaceOfBox?: (row: Row) => ReactNode;
  /** Whether one box selects all: yes unless told. */
  readonly hasAll?: boolean;
  /** What that box is called: "Select all" unless told. */
  readonly allLabel?: string;
  /** What that box does, where it doesn't tick them all. */
  readonly selectAll?: (isSelected: boolean) => void;
  /** Follows the box of each selected row for the keyboard, such as the way to what can be done with them. */
  readonly next?: ReactNode;
}

type Click = Pick<MouseEvent, 'shiftKey' | 'detail'>;

/** What the boxes of all rows have in common. */
export interface Ticks<Row> {
  readonly nameOf: (row: Row) => string;
  readonly inPlaceOfBox: ((row: Row) => ReactNode) | undefined;
  /** With Shift, also the rows between this one and the last one ticked. */
  readonly onTick: (row: Row, isTicked: boolean, click: Click) => void;
}

/** Stays the same while rows come, go and are selected. */
export function useTicks<Row extends { readonly id: Id }>(
  rows: readonly Row[],
  selection: TickedRows<Row> | undefined,
): Ticks<Row> | undefined {
  const last = useRef<Row['id']>(undefined);
  const onTick = useSteadyCallback(({ id }: Row, isTicked: boolean, { shiftKey, detail }: Click) => {
    if (detail > 1 && id !== last.current) return; // the second click of a double one may find another row there
    const ids = rows.map((row) => row.id);
    const ends = [id, shiftKey ? last.current : id].map((end) => ids.indexOf(end!)).filter((at) => at >= 0);
    selection?.select(ids.slice(Math.min(...ends), Math.max(...ends) + 1), isTicked);
    last.current = id;
  });
  const { nameOf, inPlaceOfBox } = selection ?? {};
  return useMemo(() => nameOf && { nameOf, inPlaceOfBox, onTick }, [nameOf, inPlaceOfBox, onTick]);
}
