import { createOnce, keptAsText } from '#core/api/createOnce.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { sameId } from '#core/lib/sameId.ts';
import { readInstant } from '#core/lib/time.ts';
import type { Timer } from '#core/records/timer.ts';
import { getTimers, type NewTimer, saveTimer, saveTimerAjax } from '#core/services/timers.ts';
import type { FormDraft } from '#ui/forms/useFormDraft.ts';

interface Recorded {
  readonly timer: NewTimer;
  /** The latest timer that was known before. */
  readonly latest: Timer['id'];
  /** When it was sent, as the server writes it. */
  readonly at: string;
}

/** Milliseconds that a request may have been on its way. */
const LONGEST_WAY = 5 * 60_000;

/**
 * Records the work of one form once, though the answer to a try may be lost or the page end before it comes, and as the
 * form has it at the last try.
 */
export function recordOnce({ sent }: Pick<FormDraft, 'sent'>) {
  return createOnce(
    ({ timer }: Recorded) => saveTimerAjax(timer),
    async ({ timer: tried, latest, at }, { timer: wanted }) => {
      const reportedAt = readInstant(tried.report_at || at)!;
      const mostApart = tried.report_at ? 0 : LONGEST_WAY; // without a time, the server takes that of the arrival
      const { timeZone: timezone } = Intl.DateTimeFormat().resolvedOptions();
      const answer = await getTimers({ date: reportedAt.format('YYYY-MM-DD'), timezone });
      if (!answer.success) return answer;
      const timer = [...answer.timers, ...answer.other_timers, ...(answer.next_day_timers ?? [])].find(
        ({ id, task_id, duration, report_at }) =>
          id > latest &&
          sameId(task_id ?? '', tried.task_id ?? '') &&
          duration === tried.duration &&
          Math.abs(reportedAt.diff(readInstant(report_at) ?? NaN)) <= mostApart,
      );
      if (!timer || isEqualObject(tried, wanted)) return timer && { success: true, timer };
      return saveTimer({ ...timer, ...wanted });
    },
    keptAsText<Recorded>(sent),
  );
}

/** What was sent of a form without an answer, perhaps before the page was loaded. */
export const lastTry = ({ sent }: Pick<FormDraft, 'sent'>) => keptAsText<Recorded>(sent).now();
