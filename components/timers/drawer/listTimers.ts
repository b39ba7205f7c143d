import type { Timer } from '#core/records/timer.ts';
import { dayOf } from '../dayOf.ts';

/** Whose time an owner of the company looks at; everybody else has their own alone. */
export const OWNERS = { my: 'My', other: 'Other', all: 'All' } as const;
export type Owner = keyof typeof OWNERS;

export function isShown(owner: Owner, isMine: boolean): boolean {
  return owner === 'all' || isMine === (owner === 'my');
}

type Listed = Pick<Timer, 'report_at' | 'status'>;

/** The timers of a day: what runs first, then the latest. What has run since an earlier day is in reach today as well. */
export function listTimers<T extends Listed>(timers: readonly T[], day: string, today: string): T[] {
  const isRunning = ({ status }: T) => status === 'running';
  return timers
    .filter((timer) => dayOf(timer) === day || (day === today && isRunning(timer)))
    .sort(
      (one, other) => Number(isRunning(other)) - Number(isRunning(one)) || other.report_at.localeCompare(one.report_at),
    );
}
