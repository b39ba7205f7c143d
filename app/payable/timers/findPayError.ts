import type { Timer } from '#core/records/timer.ts';

/** Why some timers can't be paid together now; nothing when they can. */
export function findPayError(
  timers: readonly Pick<Timer, 'is_paid' | 'reviewed_by_company_user_id'>[],
): string | undefined {
  if (timers.some(({ reviewed_by_company_user_id }) => !reviewed_by_company_user_id)) {
    return 'You are attempting to pay timers that have not been reviewed.';
  }
  if (timers.some(({ is_paid }) => is_paid)) return 'You are attempting to pay timers that are paid already.';
  return undefined;
}
