/*
 * Switches the review of a timer on or off: the server is told first, and the list is edited only
 * once it has agreed. After a refusal the list stays as it was and a toast says so.
 */
import { useCallback } from 'react';
import type { Timer } from '#core/records/timer.ts';
import { setTimerReviewer } from '#core/services/timerLists.ts';
import { changeRow } from '#core/store/lists.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

type ChangeTimers = (edit: (timers: readonly Timer[]) => readonly Timer[]) => void;

/** Gives what reviews a timer of a list as the signed-in person, or takes its review away. */
export function useTimerReview(changeTimers: ChangeTimers): (timer: Timer) => Promise<void> {
  const me = useAppContext().state.userData?.companyUser.id;
  return useCallback(
    async ({ id, reviewed_by_company_user_id }) => {
      // A timer reviewed by anybody, not just by this person, loses its review. Without a
      // signed-in person the value is null in either case.
      const reviewer = reviewed_by_company_user_id ? null : (me ?? null);
      const answer = await setTimerReviewer({ timer_id: id, reviewed_by_company_user_id: reviewer });
      if (!answer.success) return toastFailure(answer, 'The review could not be saved.');
      changeTimers((timers) => changeRow(timers, id, () => ({ reviewed_by_company_user_id: reviewer })));
    },
    [me, changeTimers],
  );
}
