import type { Timer } from '../records/timer.ts';

/** What a worker earns an hour: 0 is a rate, too. */
export const workerRate = ({ user_rate, user }: Pick<Timer, 'user_rate' | 'user'>): number =>
  user_rate ?? user.default_user_rate ?? 0;
