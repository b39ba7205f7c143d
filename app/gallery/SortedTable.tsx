/*
 * Shows a table whose heads sort it and whose rows come in pages. Page and order are state; each
 * render sorts all the boats first and then cuts out one page, so the order runs across the pages
 * and not just within the visible one.
 */
import { useState } from 'react';
import type { Column } from '#ui/lists/column.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';
import type { HeadSorting } from '#ui/lists/headSorting.ts';
import { nextDirection } from '#ui/lists/nextDirection.ts';
import { PageFoot } from '#ui/lists/PageFoot.tsx';

interface Boat {
  readonly id: number;
  readonly berth: number;
}

/**
 * As 37 and 60 share no factor, the 60 boats get the berths 0 to 59 once each, in a scattered
 * order: boats 1, 2 and 3 lie at 0, 37 and 14.
 */
const BOATS: readonly Boat[] = Array.from({ length: 60 }, (_, at) => ({ id: at + 1, berth: (at * 37) % 60 }));
const PAGE_SIZE = 5;

const COLUMNS: readonly Column<Boat>[] = [
  { head: 'Boat', sortKey: 'id', onPhone: 'title', cell: ({ id }) => `Boat ${id}` },
  { head: 'Berth', sortKey: 'berth', kind: 'number', onPhone: 'key', cell: ({ berth }) => berth },
];

/** A list that its heads sort, and that comes in pages. */
export function SortedTable() {
  const [page, setPage] = useState(0);
  const [{ key, direction }, setOrder] = useState<Omit<HeadSorting, 'onSort'>>({ key: 'id', direction: 'asc' });
  const sign = direction === 'asc' ? 1 : -1;
  // Sorts a copy, so the constant keeps its order. Descending only flips the sign; a key other
  // than berth sorts by id.
  const sorted = BOATS.toSorted((a, b) => sign * (key === 'berth' ? a.berth - b.berth : a.id - b.id));
  return (
    <>
      <DataTable
        label="Boats"
        columns={COLUMNS}
        rows={sorted.slice(page * PAGE_SIZE, (page + 1) * PAGE_SIZE)}
        sorting={{
          key,
          direction,
          onSort: (chosen) => setOrder({ key: chosen, direction: nextDirection(chosen, { key, direction }) }),
        }}
      />
      <PageFoot page={page} pageSize={PAGE_SIZE} total={BOATS.length} onChoose={setPage} />
    </>
  );
}
