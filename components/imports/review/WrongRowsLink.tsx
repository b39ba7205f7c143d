/*
 * Draws a button that moves the focus to the first wrong cell through the table's handle, or
 * nothing if there is no such cell. The handle is read only on a click, since it is not yet set
 * while the table is first drawn.
 */
import type { RefObject } from 'react';
import { counted } from '#core/lib/counted.ts';
import type { ReviewTableHandle } from './ReviewTable.tsx';
import type { WrongRows } from './wrongRows.ts';

interface WrongRowsLinkProps {
  readonly wrong: WrongRows;
  readonly table: RefObject<ReviewTableHandle | null>;
}

/** Counts the rows that hold up an import, and leads to the first. */
export function WrongRowsLink({ wrong: { count, first }, table }: WrongRowsLinkProps) {
  return (
    first && (
      <button
        type="button"
        className="tlm-target font-medium text-danger-ink hover:underline"
        onClick={() => void table.current!.focusCell(first.at, first.field)}
      >
        {counted(count, 'row')} with errors
      </button>
    )
  );
}
