import type { Call } from '../../call.ts';
import { changeTimers } from './changeTimers.ts';
import { type TimerTerms, timerTerms } from './timerTerms.ts';

interface Link {
  readonly company_user_id: number;
  readonly default_user_rate: number | null;
}

/**
 * Whoever leaves a project or a client loses their rate there, but not what their time has earned with it. `isThere` says
 * whether a timer belongs to the one that they leave.
 */
export function keepEarnedRates(leaving: readonly Link[], isThere: (terms: TimerTerms) => boolean, call: Call): void {
  const { records } = call;
  const rated = leaving.filter(({ default_user_rate }) => default_user_rate !== null);
  const people = new Set(rated.map(({ company_user_id }) => company_user_id));
  const open = records.timers.filter(
    (row) => people.has(row.company_user_id) && row.user_rate === null && !row.is_paid,
  );
  const earned = open.map((row) => [row, timerTerms(row, records)] as const).filter(([, terms]) => isThere(terms));
  changeTimers(
    earned.map(([row, { workerRate }]) => [row, { user_rate: workerRate }]),
    call,
  );
}
