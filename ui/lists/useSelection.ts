import { useCallback, useState } from 'react';
import type { Id } from '#core/lib/sameId.ts';

export interface Selection<RowId> {
  readonly selected: ReadonlySet<RowId>;
  /** Ticks rows, or takes their ticks away. Stays the same function. */
  readonly select: (ids: readonly RowId[], isSelected: boolean) => void;
}

/** The rows of a `DataTable` that are ticked; they stay so while others are in view. */
export function useSelection<RowId extends Id>(): Selection<RowId> {
  const [selected, setSelected] = useState<ReadonlySet<RowId>>(new Set());
  const select = useCallback((ids: readonly RowId[], isSelected: boolean) => {
    setSelected((now) => {
      const next = new Set(now);
      for (const id of ids) next[isSelected ? 'add' : 'delete'](id);
      return next;
    });
  }, []);
  return { selected, select };
}
