import type { Timer } from '../records/timer.ts';

type RatedTime = Pick<Timer, 'user_rate' | 'user'>;

/** What a worker earns an hour: 0 is a rate, too. */
export const workerRate = ({ user_rate, user }: RatedTime): number => user_rate ?? user.default_user_rate ?? 0;

/** Whether nobody has said yet what some work earns. */
export const lacksRate = ({ duration, user_rate, user }: RatedTime & Pick<Timer, 'duration'>): boolean =>
  duration > 0 && (user_rate ?? user.default_user_rate ?? null) === null;
