import { createOnce } from '#core/api/createOnce.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { sameId } from '#core/lib/sameId.ts';
import { now, readInstant } from '#core/lib/time.ts';
import type { Timer } from '#core/records/timer.ts';
import { getTimers, type NewTimer, saveTimer, saveTimerAjax } from '#core/services/timers.ts';

interface Recorded {
  readonly timer: NewTimer;
  /** The latest timer that was known before. */
  readonly latest: Timer['id'];
}

/** Records the work of one form once, though the answer to a try may be lost, and as the form has it at the last try. */
export function recordOnce() {
  return createOnce(
    ({ timer }: Recorded) => saveTimerAjax(timer),
    async ({ timer: sent, latest }, { timer: wanted }) => {
      const reportedAt = readInstant(sent.report_at);
      const { timeZone: timezone } = Intl.DateTimeFormat().resolvedOptions();
      const answer = await getTimers({ date: (reportedAt ?? now()).format('YYYY-MM-DD'), timezone });
      if (!answer.success) return answer;
      const timer = [...answer.timers, ...answer.other_timers].find(
        ({ id, task_id, duration, report_at }) =>
          id > latest &&
          sameId(task_id ?? '', sent.task_id ?? '') &&
          duration === sent.duration &&
          (!reportedAt || reportedAt.isSame(readInstant(report_at))),
      );
      if (!timer || isEqualObject(sent, wanted)) return timer && { success: true, timer };
      return saveTimer({ ...timer, ...wanted });
    },
  );
}
