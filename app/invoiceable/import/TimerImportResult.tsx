/*
 * Sums up a finished import: the number of timers created and, if there were errors, their number
 * above a scrolling list of messages by row.
 */
import { CircleCheck, TriangleAlert } from 'lucide-react';
import { counted } from '#core/lib/counted.ts';
import type { TimerImport } from '#core/services/timers.ts';

interface TimerImportResultProps {
  readonly importResult: TimerImport;
}

/** How many entries an import has made, and what went wrong with the others. */
export function TimerImportResult({ importResult }: TimerImportResultProps) {
  // The answer may come without a list of errors. The heading counts by `error_count` and not by
  // the list, so it can name more errors than there are lines below it.
  const { created_count: created, error_count: failed, errors = [] } = importResult;
  // Goes by the errors alone: 5 created and 1 failed gives the warning, as does 0 created and 1
  // failed.
  const [Icon, color] = failed === 0 ? [CircleCheck, 'text-success-ink'] : [TriangleAlert, 'text-warning-ink'];
  return (
    <div className="grid justify-items-center gap-4 py-4 text-center">
      <Icon className={`size-12 stroke-1 ${color}`} />
      <p role="status" className="text-16 font-semibold">
        {counted(created, 'timer')} imported
      </p>
      {failed > 0 && (
        <div className="w-full text-left">
          <p className="mb-1.5 font-medium text-danger-ink">{counted(failed, 'error')}:</p>
          <ul className="tlm-scrollbar max-h-50 overflow-y-auto rounded-control bg-canvas px-4 py-2.5 text-12 text-ink-2">
            {errors.map(({ row, message }, at) => (
              <li key={at} className="py-0.5 wrap-anywhere">
                Row {row}: {message}
              </li>
            ))}
          </ul>
        </div>
      )}
    </div>
  );
}
