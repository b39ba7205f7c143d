/*
 * Draws a column's head as a button that asks for sorting by that column, with an arrow while the
 * rows are sorted by it. A click hands over the key alone; the direction is up to `onSort`.
 */
import { ArrowDown, ArrowUp } from 'lucide-react';
import type { ReactNode } from 'react';
import type { HeadSorting } from './headSorting.ts';

interface SortButtonProps {
  readonly sortKey: string;
  readonly sorting: HeadSorting;
  readonly children: ReactNode;
}

/**
 * Keyed by the values of `direction`; `SortChoice` draws from it too, so both show the same arrow.
 */
export const ARROWS = { asc: ArrowUp, desc: ArrowDown } as const;

/** The head of a column by which rows can be sorted. */
export function SortButton({ sortKey, sorting: { key, direction, onSort }, children }: SortButtonProps) {
  const Arrow = ARROWS[direction];
  const isSorted = key === sortKey;
  return (
    <button
      type="button"
      className={`tlm-target inline-flex items-center gap-1 font-medium hover:text-ink ${isSorted ? 'text-primary-ink' : ''}`}
      onClick={() => onSort(sortKey)}
    >
      {children}
      {isSorted && <Arrow className="tlm-i tlm-i-14" />}
    </button>
  );
}
