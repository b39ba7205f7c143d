import { type ReactNode, useMemo, useState } from 'react';
import type { ReviewRow } from '#components/imports/review/reviewRows.ts';
import { LongTableBody } from '#ui/lists/LongTableBody.tsx';
import type { ImportRow } from './importRow.ts';
import { listNames, type RawName } from './rowChoices.ts';

interface NameChoicesProps {
  readonly title: string;
  readonly rows: readonly ReviewRow<ImportRow>[];
  readonly field: RawName;
  /** Draws what a name stands for, by the first of its rows. */
  readonly children: (row: ReviewRow<ImportRow>, label: string) => ReactNode;
}

/** The names of a file, each to be chosen for once. */
export function NameChoices({ title, rows, field, children }: NameChoicesProps) {
  const [box, setBox] = useState<HTMLDivElement | null>(null);
  const names = useMemo(() => listNames(rows, field), [rows, field]);
  return (
    names.length > 0 && (
      <div className="min-w-0">
        <h3 className="mb-1 text-12 font-medium text-ink-3">{title}</h3>
        <div ref={setBox} className="tlm-scrollbar max-h-38 overflow-y-auto">
          <table aria-label={title} aria-rowcount={names.length} className="w-full table-fixed text-12">
            <LongTableBody box={box} rowHeight={34} lines={names}>
              {({ rawName, row, count }, place) => (
                <tr {...place} className="*:py-0.75">
                  <td className="truncate" title={rawName}>
                    “{rawName}”
                  </td>
                  <td className="w-6 text-center text-ink-3">→</td>
                  <td className="w-[45%]">{children(row, `${title}: ${rawName}`)}</td>
                  <td className="tlm-num w-24 truncate pl-2 text-ink-3">({count} rows)</td>
                </tr>
              )}
            </LongTableBody>
          </table>
        </div>
      </div>
    )
  );
}
