import { type Id, sameId } from '#core/lib/sameId.ts';
import type { Timer } from '#core/records/timer.ts';

/** The timer that runs for a person: a start pauses their others. */
export const ownRunningTimer = (timers: readonly Timer[], companyUserId: Id | undefined): Timer | undefined =>
  timers.find(({ status, company_user_id }) => status === 'running' && sameId(company_user_id, companyUserId));
