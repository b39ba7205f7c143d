/*
 * Lists cost lines in a table that stays folded behind a button until the reader opens it. Opening
 * mounts a scrolling box, whose element goes into state and from there to the table as `box`. The
 * columns are built once, outside the component, so they stay the same array from render to
 * render.
 */
import { useState } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import { counted } from '#core/lib/counted.ts';
import type { CostLine } from '#core/records/finances.ts';
import type { Column } from '#ui/lists/column.ts';
import { DataTable } from '#ui/lists/DataTable.tsx';

const COLUMNS: readonly Column<CostLine>[] = [
  { head: 'Date', width: 100, onPhone: 'subtitle', cell: ({ date }) => date },
  {
    head: 'Vendor / Notes',
    width: 200,
    grows: true,
    onPhone: 'title',
    // `||` skips empty strings as well as null, so an empty vendor gives way to the notes.
    cell: ({ vendor, notes }) => (
      <span title={notes ?? undefined} className="block max-w-75 truncate">
        {vendor || notes || '(unlabeled)'}
      </span>
    ),
  },
  {
    head: 'Kind',
    width: 110,
    onPhone: 'end',
    // Replaces the first underscore, so pass_through reads pass-through.
    cell: ({ kind }) => <span className="text-ink-3">{kind?.replace('_', '-')}</span>,
  },
  {
    head: 'Amount',
    width: 110,
    kind: 'number',
    onPhone: 'key',
    cell: ({ amount }) => <Money amount={amount ?? 0} kind="workerRate" format="plain" />,
  },
];

/** The expenses behind the costs, once they are asked for. */
export function CostLines({ rows }: { readonly rows: readonly CostLine[] }) {
  // MonthlyPnlAnswer sets no key, so an open table stays open when other rows arrive.
  const [isOpen, setIsOpen] = useState(false);
  // State rather than a ref object, since filling it must render the table again: in the first
  // open render it is still null.
  const [box, setBox] = useState<HTMLElement | null>(null);
  return (
    <div className="mt-1.5 border-t border-line pt-1">
      <button
        type="button"
        aria-expanded={isOpen}
        className="tlm-target text-12 font-medium text-primary-ink hover:underline"
        onClick={() => setIsOpen(!isOpen)}
      >
        {`${isOpen ? 'Hide' : 'Review'} ${counted(rows.length, 'line item')}`}
      </button>
      {isOpen && (
        <div ref={setBox} className="tlm-scrollbar my-1 max-h-100 overflow-auto">
          <DataTable
            label="Line items"
            columns={COLUMNS}
            rows={rows}
            box={box}
            className="overflow-visible! md:[&_thead]:sticky md:[&_thead]:top-0 md:[&_thead]:z-1 md:[&_thead]:bg-surface"
          />
        </div>
      )}
      <p className="mt-1 text-11 text-ink-3 italic">
        Click Review to scan every expense flowing into this month's cost. Click into /expenses to edit kind, vendor, or
        project attribution.
      </p>
    </div>
  );
}
