import { useMemo, useState } from 'react';
import type { ReviewRow } from '#components/imports/review/reviewRows.ts';
import { longJob } from '#core/api/longJob.ts';
import { readDay } from '#core/lib/time.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import { getPayableTimers } from '#core/services/timerLists.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import type { ImportRow } from './importRow.ts';
import { presentFinder } from './presentFinder.ts';

type Row = Pick<ReviewRow<ImportRow>, 'id' | 'data'>;

const NONE: readonly Timer[] = [];

/** Which rows of a file the company has already, such as after an import of the same file. */
export function usePresentRows(rows: readonly Row[]) {
  const company = useSelect('companySettings', ({ timezone }) => timezone);
  const own = useSelect('userData', (session) => session?.companyUser?.timezone);
  const zone = company || own || ''; // in which the server reads the file
  const [timers, setTimers] = useState(NONE);
  const find = useMemo(() => presentFinder(timers, zone), [timers, zone]);
  return {
    present: useMemo(() => find(rows), [find, rows]),
    /** Looks once more what is there on the days of a file. */
    async load(days: readonly string[]): Promise<ServiceResult<{ readonly present: ReadonlySet<Row['id']> }>> {
      const answer = await loadTime(days);
      if (!answer.success) return answer;
      setTimers(answer.timers);
      return { success: true, present: presentFinder(answer.timers, zone)(rows) };
    },
  };
}

async function loadTime(days: readonly string[]): Promise<ServiceResult<{ readonly timers: readonly Timer[] }>> {
  const sorted = days.toSorted();
  const [first, last] = [sorted[0], sorted.at(-1)];
  if (!first || !last) return { success: true, timers: NONE };
  // The server may count the days of this list in another zone.
  const near = (day: string, distance: number) => readDay(day)!.add(distance, 'day').format('YYYY-MM-DD');
  const period = { start: near(first, -1), end: near(last, 1) };
  // A file of several years asks for all of their time.
  const answer = await getPayableTimers({ is_invoiced: true, show_paid: true, ...period }, longJob());
  if (answer.success || answer.signedOut) return answer;
  // Nothing was imported yet, which a missing answer would leave open.
  return { success: false, status: 409, message: "Couldn't look up what is there already. Try again." };
}
