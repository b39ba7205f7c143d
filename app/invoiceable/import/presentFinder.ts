import type { ReviewRow } from '#components/imports/review/reviewRows.ts';
import { instantAt } from '#core/lib/zones.ts';
import type { ImportedTimer } from '#core/services/timers.ts';
import type { ImportRow } from './importRow.ts';
import { toImportedTimers } from './toImportedTimers.ts';

type Work = Pick<ImportedTimer, 'company_user_id' | 'duration' | 'project_id' | 'report_at'>;
type Row = Pick<ReviewRow<ImportRow>, 'id' | 'data'>;

/**
 * Gives what finds the rows that the company has already among its `timers`. Of equal rows it finds as many as there are such
 * timers. Files are read on the clocks of the `zone`.
 */
export function presentFinder(timers: readonly Work[], zone: string): (rows: readonly Row[]) => ReadonlySet<Row['id']> {
  const instants = new Map<string, string>(); // it takes long to work them out, so only rows of such work need one
  const timeOf = (shown: string) => {
    const [day, time] = shown.split(' ') as [string, string];
    const instant = instants.get(shown) ?? instantAt(zone, day, time);
    instants.set(shown, instant);
    return instant;
  };
  const known = new Set(timers.map(workOf));
  return (rows) => {
    const counts = new Map<string, number>();
    for (const timer of timers) {
      const key = `${workOf(timer)} ${timer.report_at}`;
      counts.set(key, (counts.get(key) ?? 0) + 1);
    }
    const isPresent = (row: Row) => {
      const [work] = toImportedTimers([row], []);
      if (!work || !known.has(workOf(work))) return false;
      const key = `${workOf(work)} ${timeOf(work.report_at)}`;
      const count = counts.get(key) ?? 0;
      counts.set(key, count - 1);
      return count > 0;
    };
    return new Set(rows.filter(isPresent).map(({ id }) => id));
  };
}

const workOf = ({ company_user_id, duration, project_id }: Work) =>
  `${company_user_id} ${duration} ${project_id ?? ''}`;
