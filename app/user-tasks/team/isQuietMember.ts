import { type Dayjs, now, readInstant } from '#core/lib/time.ts';
import type { CompanyUser } from '#core/records/person.ts';

const DAYS = 30;

type Member = Pick<CompanyUser, 'task_stats' | 'last_task_assigned_at' | 'created_at'>;

/** Whether somebody has no tasks, got none lately, and has not just joined. */
export function isQuietMember({ task_stats, last_task_assigned_at, created_at }: Member, at: Dayjs = now()): boolean {
  const isRecent = (time: string | null) => {
    const instant = readInstant(time);
    return instant !== undefined && at.diff(instant, 'hour', true) < DAYS * 24;
  };
  return !task_stats?.total && !isRecent(last_task_assigned_at) && !isRecent(created_at);
}
